using Vantorial.Engine;

namespace QV;

/// <summary>A card of something that players can own. The elements in its template draw it, each one aspect.</summary>
public abstract class ItemCard : PoolableObject
{
    /// <summary>Darkens the card of what can't be chosen.</summary>
    protected static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    private SceneObject? _buttonAnchor;
    private DarkenButton? _button;

    /// <summary>What is pressed: the part of the card that keeps its proportions, else the whole card.</summary>
    public SceneObject ButtonAnchor => _buttonAnchor.Live() ?? (_buttonAnchor = Object.GetBelow<VntAspectRatioFitter>()?.Object ?? Object.GetBelow<AspectFitter>()?.Object ?? Object);

    public DarkenButton Button => _button.Live() ?? (_button = ButtonAnchor.GetOrAdd<DarkenButton>());

    /// <summary>Fades the card and writes over it why it can't be chosen: "In Use". Without words it is as before.</summary>
    /// <param name="icon">Shown above the words, such as a lock.</param>
    /// <param name="number">Above 0, the card is chosen as this one.</param>
    public void Mark(string? words, Picture? icon = null, int number = 0) => Object.GetBelow<CardMark>(inactiveToo: true)?.Show(words, icon, number);

    /// <summary>Shows in place of the name what the card brings when it is sold.</summary>
    /// <param name="currency">Null shows the name.</param>
    public void Price(Config.Currency? currency, long amount = 0) => Object.GetBelow<CardPrice>(inactiveToo: true)?.Show(currency, amount);

    public override void ResetForPool()
    {
        _button.Live()?.Reset();
        Mark(null);
        Price(null);
    }
}
