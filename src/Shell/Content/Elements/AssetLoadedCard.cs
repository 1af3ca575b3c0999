using Vantorial.Engine;

namespace QV;

/// <summary>A card that fills its rectangle. It is created once and reused by every set-up.</summary>
public abstract class AssetLoadedCard<T> : AssetLoadedElement where T : ItemCard
{
    protected T? Card { get; private set; }

    public override void Setup(Component source)
    {
        if (!Card.IsAlive())
        {
            Card = Make(ChromeManager.Instance.Cards);
            Card.Object.SetParent(Object);
            Card.Object.Active = true;
            var rect = Card.Object.Rect;
            rect.AnchorMin = default;
            rect.AnchorMax = new(1, 1);
            rect.OffsetMin = default;
            rect.OffsetMax = default;
        }
        Fill(Card);
    }

    protected virtual T Make(ChromeCardManager cards) => cards.MakeCard<T>();

    protected abstract void Fill(T card);
}
