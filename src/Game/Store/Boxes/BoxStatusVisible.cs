using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object while a loot box has a certain state.</summary>
public sealed class BoxStatusVisible : TemplateVisibility
{
    [Set, TemplateSymbol(TemplateSymbolType.LootBox)] public string BoxId { get; set; } = "";
    [Set] public LootBoxStatus Status { get; set; }
    [Set] public bool Invert { get; set; }

    protected override bool IsShown(ITemplateSource view) => ProfileManager.Player.LootBoxes![view.Value(BoxId)].Status == Status != Invert;
}
