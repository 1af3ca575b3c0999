using Vantorial.Engine;

namespace QV;

/// <summary>Fills the image beside it like a clock, as far as its provider says.</summary>
public sealed class PercentClockWipe : Component, ILateUpdate
{
    private Image _img = null!;

    [Set] public bool Invert { get; init; }

    /// <summary>Without one the fill stays as it is.</summary>
    public IPercentageProvider? ValueProvider { get; set; }

    public void LateUpdate()
    {
        if (ValueProvider is { } provider) _img.FillAmount = Invert ? 1 - provider.Percent : provider.Percent;
    }

    protected override void OnCreated() => _img = Object.Need<Image>();
}
