using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a currency balance as the fill of the image beside it.</summary>
public sealed class TemplateAssetCurrencyBar : TemplateAssetElement, IUpdate
{
    private string _id = "";
    private float _max;

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set, TemplateSymbol(TemplateSymbolType.Number)] public string MaxValue { get; set; } = "";
    [Set] public TemplateCurrencyOwner Owner { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _id = view.Value(CurrencyId);
        _ = float.TryParse(view.Value(MaxValue), NumberStyles.Float, CultureInfo.InvariantCulture, out _max);
        Update();
    }

    public void Update()
    {
        if (_id != "") Object.Need<Image>().FillAmount = _max <= 0 ? 0 : Math.Clamp(TemplateCurrency.AmountOf(TemplateCurrency.Find(_id, Owner)) / _max, 0, 1);
    }
}
