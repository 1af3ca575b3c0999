using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Inserts the price and the draws of a loot box in the label beside it: "{lootbox.draws} for {lootbox.cost}". For other
/// packs both are empty.
/// </summary>
public sealed class TemplateBoxGachaText : TemplateAssetElement
{
    private string? _format;

    [Set, TemplateSymbol(TemplateSymbolType.GachaOffer)] public string GachaOfferId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        var label = Object.Need<Label>();
        _format ??= label.Text.Replace("{lootbox.cost", "{0").Replace("{lootbox.draws", "{1");
        var offer = Data.GachaOffers[view.Value(GachaOfferId)];
        label.Text = WordedText.Fill(_format, "", offer.IsLootBox() ? $"{offer.CurrencyCost}" : "", offer.IsLootBox() ? $"{offer.TotalLootBoxDraws}" : "");
    }
}
