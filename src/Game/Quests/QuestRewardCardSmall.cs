using Vantorial.Engine;

namespace QV;

/// <summary>Shows the reward as a small card.</summary>
public sealed class QuestRewardCardSmall : QuestRewardElement
{
    private GenericCardSmall? _card;

    /// <summary>Whether a tap opens its details.</summary>
    [Set] public bool Tappable { get; set; }

    /// <summary>Whether the frame clips the portrait of a hero.</summary>
    [Set] public bool ClipHero { get; set; } = true;

    public override void Setup(AssetLoader? loader, Item item, Component source)
    {
        if (!_card.IsAlive()) _card = Object.Make("cards/small").Need<GenericCardSmall>();
        _card.Rect.Fill();
        _card.Setup(item.CardId, Tappable, ClipHero);
    }
}
