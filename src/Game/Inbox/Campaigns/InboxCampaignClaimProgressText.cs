using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{next.remaining} more after the next". Hides it after the last milestone.</summary>
public sealed class InboxCampaignClaimProgressText : InboxCampaignMilestone
{
    private CardText? _text;

    protected override void Show(InboxCampaign campaign, Player player, int milestone)
    {
        _text ??= new(Object.Need<Label>(), "next.remaining", "claim.remaining");
        Object.Active = milestone > 0;
        if (milestone > 0) _text.Show(milestone - campaign.GetNextClaimIndex(player), milestone - campaign.GetClaimIndex(player));
    }
}
