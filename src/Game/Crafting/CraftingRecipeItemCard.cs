using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the large card of the item. Owned ingredients are shown with their current state.</summary>
public sealed class CraftingRecipeItemCard : CraftingRecipeItemElement
{
    /// <inheritdoc cref="CraftingRecipeItemButton.ShowSkin"/>
    [Set] public bool ShowSkin { get; set; } = true;
    [Set] public string InheritedSkinId { get; set; } = ProfileConstants.NoSkin;

    public ItemCard? Card { get; private set; }

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        Card.Live()?.Destroy();
        var cards = ChromeManager.Instance.Cards;
        Card = item.ItemType switch
        {
            LootItemType.Hero => cards.CardForHero(item.GetHero(InheritedSkinId), showSkin: ShowSkin),
            LootItemType.Relic => cards.CardForRelic(item.GetRelic()),
            LootItemType.Catalyst => cards.CardForCatalyst(Data.Catalysts[item.ItemId], item.Balance, item.ItemAmount),
            LootItemType.Skin => cards.CardForSkin(Data.Skins[item.ItemId]),
            _ => LootUtils.CardForReward(new Reward(item.ItemId, item.ItemType, item.ItemAmount)),
        };
        if (!Card.IsAlive()) return;
        Card.Button.Enabled = false;
        Card.Object.SetParent(Object);
        Card.Object.Active = true;
        Card.Rect.Fill();
    }

    protected override void OnDestroyed() => Card.Live()?.Destroy();
}
