using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Compares the claims with the next milestone, the claims on the left.</summary>
public sealed class InboxCampaignClaimProgressVisibility : InboxCampaignMilestone
{
    public enum CurrentValue { ClaimCount, NextClaimCount }

    [Set] public CurrentValue LeftOperand { get; set; }
    [Set(Name = "operation")] public ComparisonOperation Comparison { get; set; } = ComparisonOperation.Equal;

    protected override void Show(InboxCampaign campaign, Player player, int milestone)
    {
        var hasClaim = player.InboxCampaignClaims?.ContainsKey(campaign.InboxCampaignId) == true;
        var next = hasClaim ? campaign.GetNextClaimIndex(player) : 0;
        Object.Active = Comparison.Holds(LeftOperand == CurrentValue.NextClaimCount ? next : campaign.GetClaimIndex(player), milestone);
    }
}
