using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while the player may leave the rest of a loot box.</summary>
public sealed class BoxSkipAvailableVisible : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.LootBox)] public string BoxId { get; set; } = "";
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) => ProfileManager.Player.LootBoxes![view.Value(BoxId)].SkipAvailable != Invert;
}
