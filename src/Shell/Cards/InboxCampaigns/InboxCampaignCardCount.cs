using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The badge with the amount. Hidden for a single item.</summary>
public sealed class InboxCampaignCardCount : InboxCampaignCardElement
{
    public override void Setup(InboxCampaign? campaign, Component source, double amount, Color scrimColor)
    {
        Object.Active = amount > 1;
        TintImage(scrimColor);
    }
}
