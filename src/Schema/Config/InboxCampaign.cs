using QV.Profile;

namespace QV.Config;

/// <summary>
/// A series of gifts that the player claims one after another. The server stores the claims; players without such a
/// record don't take part.
/// </summary>
public partial class InboxCampaign : IConfigSetup
{
    private const int Unlimited = -1;

    /// <summary>The delay in seconds before a gift counts as available, so that the server doesn't reject an early claim.</summary>
    public const double ConservativeSeconds = 3;

    /// <summary>The picture on reward cards, or null.</summary>
    public Asset? IconAsset { get; private set; }

    public void Setup(Data data) => IconAsset = Data.Link(data.Assets, IconAssetId);

    public bool IsAvailable(Data data, Player player) => ClaimOf(player) is not null && new GateContext(player, data).Allows(Gate2);

    /// <summary>Whether there are gifts left, now or later.</summary>
    public bool IsActive(Data data, Player player) => !IsUsedUp(ClaimOf(player)) && IsAvailable(data, player);

    /// <summary>Whether a gift can be claimed now. The first one is always available.</summary>
    public bool CanClaim(Data data, Player player) =>
        IsActive(data, player) && ClaimOf(player) is { } claim
        && (claim.ClaimIndex == 0 || GetNextClaimTime(player) <= data.Context.Now);

    /// <summary>Returns when the next gift becomes available, if it isn't the first one. The maximum date means never.</summary>
    public DateTime GetNextClaimTime(Player player) =>
        ClaimOf(player)?.NextClaimTime is { } due ? due.ToDateTime().AddSeconds(ConservativeSeconds) : DateTime.MaxValue;

    public bool IsFinished(Player player) => ClaimOf(player) is { } claim && IsUsedUp(claim);

    /// <summary>Whether all gifts were claimed and the campaign is still shown.</summary>
    public bool IsInRecap(Data data, Player player) => IsFinished(player) && ClaimOf(player)!.NextClaimTime is { } end && end.ToDateTime() >= data.Context.Now;

    /// <summary>Whether the inbox shows it, unless <see cref="HideFromInbox"/> is set.</summary>
    public bool IsVisible(Data data, Player player) => IsAvailable(data, player) && (!IsFinished(player) || IsInRecap(data, player));

    /// <summary>
    /// Returns when the last gift becomes available. The minimum date means that the player doesn't take part, and the
    /// maximum date that it never ends.
    /// </summary>
    public DateTime GetEndTime(Player player) => ClaimOf(player) is not { } claim ? DateTime.MinValue
        : IsUnlimited ? DateTime.MaxValue : claim.BeginTime.ToDateTime().AddMinutes((double)TotalClaims * ClaimIntervalMinutes);

    /// <summary>Returns the number on a badge: the campaigns that count there and have a gift to claim.</summary>
    public static int CountClaimable(Data data, Player player, BadgeType badge) =>
        data.InboxCampaigns.Values.Count(campaign => campaign.BadgeType == badge && campaign.CanClaim(data, player));

    public bool IsUnlimited => TotalClaims == Unlimited;

    /// <summary>Returns how often the player has claimed a gift.</summary>
    public int GetClaimIndex(Player player) => ClaimOf(player)?.GetClaimIndex() ?? 0;

    /// <summary>Returns the number of the next gift, from 1.</summary>
    public int GetNextClaimIndex(Player player) => ClaimOf(player)?.GetNextClaimIndex() ?? 1;

    /// <summary>Returns the campaigns that the inbox lists, in their order.</summary>
    public static IEnumerable<InboxCampaign> FindVisibleCampaigns(Data data, Player player) =>
        data.InboxCampaigns.Values.Where(campaign => !campaign.HideFromInbox && campaign.IsVisible(data, player))
            .OrderBy(static campaign => campaign.DisplayOrder);

    private InboxCampaignClaimInfo? ClaimOf(Player player) => player.InboxCampaignClaims?.GetValueOrDefault(InboxCampaignId);

    /// <summary>Not an equality test, since the campaign may have been shortened after the player started.</summary>
    private bool IsUsedUp(InboxCampaignClaimInfo? claim) => !IsUnlimited && TotalClaims <= (claim?.GetClaimIndex() ?? 0);
}
