using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a currency balance on the slider beside it, or else as the fill of the image.</summary>
public sealed class TemplateAssetCurrencyBar : TemplateAssetElement, IUpdate
{
    private string _literalCurrencyId = "";
    private float _literalMaxValue;

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string MaxValue { get; set; } = "";
    [Set] public CurrencyType CurrencyType { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        // Without a slider or an image, the bar has no currency, and is not updated.
        _literalCurrencyId = "";
        var id = view.Value(CurrencyId);
        _ = float.TryParse(view.Value(MaxValue), NumberStyles.Float, CultureInfo.InvariantCulture, out _literalMaxValue);
        Show(id);
        _literalCurrencyId = id;
    }

    public void Update()
    {
        if (_literalCurrencyId != "") Show(_literalCurrencyId);
    }

    private void Show(string currencyId)
    {
        var part = _literalMaxValue <= 0 ? 0 : Math.Clamp(TemplateCurrency.AmountOf(TemplateCurrency.Find(currencyId, CurrencyType)) / _literalMaxValue, 0, 1);
        if (Object.Get<Slider>() is { } slider) slider.Value = part;
        else Object.Need<Image>().FillAmount = part;
    }
}
