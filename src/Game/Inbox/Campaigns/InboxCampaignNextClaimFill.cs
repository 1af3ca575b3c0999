using Vantorial.Engine;

namespace QV;

/// <summary>Fills the image beside it.</summary>
public sealed class InboxCampaignNextClaimFill : InboxCampaignNextClaimProgress
{
    protected override void Show(float part) => Object.Need<Image>().FillAmount = part;
}
