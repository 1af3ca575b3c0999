using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a currency balance as the fill of the image beside it.</summary>
public sealed class TemplateAssetCurrencyBar : TemplateAssetElement, IUpdate
{
    private string _literalCurrencyId = "";
    private float _literalMaxValue;

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string MaxValue { get; set; } = "";
    [Set] public CurrencyType CurrencyType { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _literalCurrencyId = view.Value(CurrencyId);
        _ = float.TryParse(view.Value(MaxValue), NumberStyles.Float, CultureInfo.InvariantCulture, out _literalMaxValue);
        Update();
    }

    public void Update()
    {
        if (_literalCurrencyId != "")
            Object.Need<Image>().FillAmount = _literalMaxValue <= 0
                ? 0
                : Math.Clamp(TemplateCurrency.AmountOf(TemplateCurrency.Find(_literalCurrencyId, CurrencyType)) / _literalMaxValue, 0, 1);
    }
}
