using Vantorial.Engine;

namespace QV;

/// <summary>Shows the reward as a large card.</summary>
public sealed class QuestRewardCard : QuestRewardElement
{
    private ItemCard? _card;

    public override void Setup(AssetLoader? loader, Item item, Component source)
    {
        _card.Live()?.Destroy();
        _card = CardUtil.CardFor(GenericCardId.Parse(item.CardId), isLarge: true);
        if (!_card.IsAlive()) return;
        _card.Object.SetParent(Object);
        _card.Rect.Fill();
        _card.Object.Active = true;
    }
}
