using Vantorial.Engine;

namespace QV;

/// <summary>Shows the small card of the item.</summary>
public sealed class CraftingRecipeItemCardSmall : CraftingRecipeItemElement
{
    private GenericCardSmall? _card;

    /// <summary>Whether a press opens the page of the item.</summary>
    [Set] public bool Tappable { get; init; }

    /// <summary>Whether the frame clips the portrait of a hero.</summary>
    [Set] public bool ClipHero { get; init; }

    /// <summary>Whether to show how many there are, unless it is a single one.</summary>
    [Set] public bool ShowAmount { get; init; } = true;

    public override void Setup(AssetLoader? loader, Item item, ITemplateSource view, Component source)
    {
        if (!_card.IsAlive())
        {
            _card = ChromeManager.Instance.Cards.MakeCard<GenericCardSmall>();
            _card.Object.SetParent(Object);
            _card.Object.SiblingIndex = 0;
            _card.Object.Active = true;
            _card.Rect.Fill();
        }
        _card.Setup(CardUtil.KeyForLoot(item.ItemType, item.ItemId, item.ItemAmount), Tappable, ClipHero, ShowAmount && item.ItemAmount > 1,
            item.SatisfiedProfileId);
    }
}
