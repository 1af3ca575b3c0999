using QV.Profile;

namespace QV.Config;

/// <summary>Presents that wait for the player one after another. The server keeps what was claimed; a player without such a record has no part in it.</summary>
public partial class InboxCampaign
{
    private const int Unlimited = -1;

    /// <summary>So late a present counts as due, lest the server should find it too early.</summary>
    public const double ConservativeSeconds = 3;

    public bool IsAvailable(Data data, Player player) => ClaimOf(player) is not null && new GateContext(player, data).Allows(Gate2);

    /// <summary>There is something left to claim, now or later.</summary>
    public bool IsActive(Data data, Player player) => !IsUsedUp(ClaimOf(player)) && IsAvailable(data, player);

    /// <summary>The first present is due at once.</summary>
    public bool CanClaim(Data data, Player player) =>
        IsActive(data, player) && ClaimOf(player) is { } claim
        && (claim.ClaimIndex == 0 || (claim.NextClaimTime is { } due && due.ToDateTime().AddSeconds(ConservativeSeconds) <= data.Circumstances.Now));

    public bool IsFinished(Player player) => ClaimOf(player) is { } claim && IsUsedUp(claim);

    /// <summary>Everything was claimed, and it still shows for a while.</summary>
    public bool IsInRecap(Data data, Player player) => IsFinished(player) && ClaimOf(player)!.NextClaimTime is { } end && end.ToDateTime() >= data.Circumstances.Now;

    private InboxCampaignClaimInfo? ClaimOf(Player player) => player.InboxCampaignClaims?.GetValueOrDefault(InboxCampaignId);

    /// <summary>It may have become shorter since the player began.</summary>
    private bool IsUsedUp(InboxCampaignClaimInfo? claim) => TotalClaims != Unlimited && TotalClaims <= (claim?.GetClaimIndex() ?? 0);
}
