using Vantorial.Engine;

namespace QV;

/// <summary>Fills the image beside it, from the left unless the image has another mode.</summary>
public sealed class InboxCampaignNextClaimFill : InboxCampaignNextClaimProgress
{
    protected override void OnCreated()
    {
        var image = Object.Need<Image>();
        if (image.FillMode == FillMode.All) image.FillMode = FillMode.FromLeft;
    }

    protected override void Show(float part) => Object.Need<Image>().FillAmount = part;
}
