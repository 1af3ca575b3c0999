using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Hidden for items without a name.</summary>
public sealed class InboxCampaignCardFrame : InboxCampaignCardElement
{
    public override void Setup(InboxCampaign? campaign, Component source, double amount, Color scrimColor)
    {
        Object.Active = $"{campaign?.Display}" != "";
        TintImage(scrimColor);
    }
}
