using Vantorial.Engine;

namespace QV;

/// <summary>
/// A card for an item that players can own. The elements in its template each draw one aspect of it.
/// </summary>
public abstract class ItemCard : PoolableObject
{
    /// <summary>Darkens cards that can't be selected.</summary>
    protected static readonly Color Grey = new(0.5f, 0.5f, 0.5f);

    private SceneObject? _buttonAnchor;
    private DarkenButton? _button;

    /// <summary>
    /// The object that receives presses: the part of the card that keeps its aspect ratio, or else the whole card.
    /// </summary>
    public SceneObject ButtonAnchor =>
        _buttonAnchor.Live() ?? (_buttonAnchor = Object.GetBelow<VntAspectRatioFitter>()?.Object ?? Object.GetBelow<AspectFitter>()?.Object ?? Object);

    public DarkenButton Button => _button.Live() ?? (_button = ButtonAnchor.GetOrAdd<DarkenButton>());

    /// <summary>The parent of overlays that a screen adds. They are removed when the card returns to its pool.</summary>
    public SceneObject? Overlays => Object.GetBelow<HeroCardOverlays>(inactiveToo: true)?.Object;

    /// <summary>Shows an overlay, or hides it.</summary>
    /// <param name="name">Identifies the overlay on the card.</param>
    public void ShowOverlay(string name, string template, bool isShown)
    {
        if (Overlays.Live() is not { } overlays) return;
        var overlay = overlays.Children.FirstOrDefault(child => child.Name == name);
        if (overlay is not null) overlay.Active = isShown;
        else if (isShown) overlays.Make(template).Name = name;
    }

    /// <summary>
    /// Fades the card and shows why it can't be selected, such as "In Use". Without a text, the card returns to
    /// normal.
    /// </summary>
    /// <param name="icon">Shown above the text, such as a lock.</param>
    /// <param name="number">If above 0, the card is selected and shows this number.</param>
    /// <param name="canSelect">Whether the card can be pressed all the same. Otherwise its name fades too.</param>
    public void Mark(string? text, Picture? icon = null, int number = 0, bool canSelect = true) =>
        Object.GetBelow<CardMark>(inactiveToo: true)?.Show(text, icon, number, canSelect);

    /// <inheritdoc cref="CardMark.AnimateNumber"/>
    public void AnimateNumber(bool isNew) => Object.GetBelow<CardMark>()?.AnimateNumber(isNew);

    /// <summary>Shows the selling price instead of the name.</summary>
    /// <param name="currency">Null shows the name.</param>
    public void Price(Config.Currency? currency, long amount = 0) => Object.GetBelow<CardPrice>(inactiveToo: true)?.Show(currency, amount);

    /// <summary>All screens share the pool, so it must not keep cards that were destroyed with one, and their pictures.</summary>
    protected override void OnDestroyed() => Pool?.Forget(Object);

    public override void ResetForPool()
    {
        if (ButtonAnchor.Get<DarkenButton>() is { } button)
        {
            button.Reset();
            // Screens switch it off on cards that lead nowhere.
            button.Enabled = true;
        }
        Mark(null);
        Price(null);
        foreach (var overlay in Overlays.Live()?.Children ?? []) overlay.Destroy();
    }
}
