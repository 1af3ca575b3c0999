using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{name}", "{owned}/{needed:N0}", "{rarity}", "{missing} missing".</summary>
public sealed class CraftingRecipeItemText : CraftingRecipeItemElement
{
    private CardText? _text;

    /// <summary>The colour of the text while the player has too few. By default, it doesn't change.</summary>
    [Set] public Color? MissingColor { get; init; }

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        var label = Object.Need<Label>();
        _text ??= new(label, "name", "needed", "owned", "rarity", "missing");
        _text.Show(NameOf(item), item.ItemAmount, item.Balance, RarityOf(item.ItemType, item.ItemId), item.Missing);
        if (MissingColor is not { } color) return;
        _text.Tint(Color.White);
        if (!item.Satisfied) DarkenButton.Recolor(label, color);
    }

    private static string NameOf(Item item) => LootUtils.NameOf(new(item.ItemId, item.ItemType, item.ItemAmount));

    private static string RarityOf(LootItemType type, string id) => type switch
    {
        LootItemType.Catalyst => Stars(Data.Catalysts[id].RarityId),
        LootItemType.Hero => Stars(Data.Heroes[id].RarityId, Data.Heroes[id].SuperRarity),
        LootItemType.Relic => Stars(Data.Relics[id].RarityId, Data.Relics[id].SuperRarity),
        LootItemType.Scroll => Stars(Data.Scrolls[id].RarityId),
        LootItemType.Crate when Data.Crates[id].RarityId >= 1 => Stars(Data.Crates[id].RarityId),
        _ => "",
    };

    private static string Stars(int rarity, int superRarity = 0) => superRarity < 1 ? $"{rarity}<sprite=1f31f-1f31f>" : $"{superRarity}<sprite=1f31f-1f9e1>";
}
