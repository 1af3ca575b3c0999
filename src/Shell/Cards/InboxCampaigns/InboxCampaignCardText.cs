using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}", "{amount:N0}".</summary>
public sealed class InboxCampaignCardText : InboxCampaignCardElement
{
    private CardText? _text;

    public override void Setup(InboxCampaign? campaign, Component source, double amount, Color scrimColor)
    {
        _text ??= new(Object.Need<Label>(), "name", "amount");
        _text.Tint(scrimColor);
        if (campaign is null) Object.Need<Label>().Text = "";
        else _text.Show(campaign.Display, amount);
    }
}
