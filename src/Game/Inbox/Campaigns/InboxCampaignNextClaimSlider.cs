namespace QV;

/// <summary>Moves the slider beside it.</summary>
public sealed class InboxCampaignNextClaimSlider : InboxCampaignNextClaimProgress
{
    protected override void Show(float part) => Object.Need<Slider>().Value = part;
}
