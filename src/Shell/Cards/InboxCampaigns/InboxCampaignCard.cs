using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class InboxCampaignCard : ItemCard<InboxCampaignCardElement>
{
    public void Setup(InboxCampaign? campaign, Component source, double amount, bool showScrim)
    {
        foreach (var element in Elements) element.Setup(campaign, source, amount, showScrim ? Grey : Color.White);
    }
}
