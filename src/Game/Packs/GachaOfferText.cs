using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Inserts values of the pack in the label beside it: "{name} for {currencyCost:N0}, you have {player.currency.amount:N0}".</summary>
public sealed class GachaOfferText : TemplateAssetElement<GachaOffer>
{
    private CardText? _text;

    public override void Setup(GachaOffer? model, AssetLoader? loader, ITemplateSource view)
    {
        var label = Object.Need<Label>();
        _text ??= new(label, "name", "currencyCost", "description", "player.currency.amount");
        if (model is null) label.Text = "";
        else _text.Show($"{model.Name}", model.CurrencyCost, $"{model.Description}", ProfileManager.Player.GetCurrency(model.CurrencyId)?.AmountNow ?? 0);
    }
}
