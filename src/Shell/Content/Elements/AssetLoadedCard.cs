using Vantorial.Engine;

namespace QV;

/// <summary>A card that fills its rectangle. Unless the scene contains it, the first set-up creates it. Later ones reuse it.</summary>
public abstract class AssetLoadedCard<T> : AssetLoadedElement where T : ItemCard
{
    /// <summary>The card from the scene, or the created one.</summary>
    protected abstract T? Card { get; set; }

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
