using Vantorial.Engine;

namespace QV;

/// <summary>Fills the image beside it radially, by the percentage of its provider.</summary>
public sealed class PercentClockWipe : Component, ILateUpdate
{
    private Image _img = null!;

    [Set] public bool Invert { get; init; }

    /// <summary>A currency whose recharge is shown, unless code sets another provider.</summary>
    [Set] public string CurrencyId { get; init; } = "";

    /// <summary>The provider. If null, the fill doesn't change.</summary>
    public IPercentageProvider? ValueProvider { get; set; }

    public void LateUpdate()
    {
        if (ValueProvider is { } provider) _img.FillAmount = Invert ? 1 - provider.Percent : provider.Percent;
    }

    protected override void OnCreated()
    {
        _img = Object.Need<Image>();
        if (CurrencyId != "") ValueProvider = new CurrencyRechargeProvider(CurrencyId);
    }
}
