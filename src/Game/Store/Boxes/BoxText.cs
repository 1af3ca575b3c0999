using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the name of a loot box: "{lootbox.display}".</summary>
public sealed class BoxText : TemplateAssetElement
{
    private CardText? _text;

    [Set, TemplateSymbol(TemplateSymbolType.LootBox)] public string BoxId { get; set; } = "";

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        (_text ??= new(Object.Need<Label>(), "lootbox.display")).Show($"{Data.LootBoxes[view.Value(BoxId)].Display}");
}
