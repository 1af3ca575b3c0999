using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class InboxCampaignCardElement : CardElement
{
    public abstract void Setup(InboxCampaign? campaign, Component source, double amount, Color scrimColor);
}
