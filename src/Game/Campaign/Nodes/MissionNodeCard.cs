using Vantorial.Engine;

namespace QV;

/// <summary>Shows one item on a card that fills the element.</summary>
public abstract class MissionNodeCard : MissionNodeElement
{
    private PoolableObject? _card;

    protected void Show(PoolableObject card)
    {
        GiveBack();
        _card = card;
        card.Rect.SetParentAndFill(Object);
    }

    protected void GiveBack()
    {
        _card.Live()?.Destroy();
        _card = null;
    }

    protected override void OnDestroyed() => GiveBack();
}
