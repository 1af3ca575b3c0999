using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the time until a balance changes in the label beside it: "Next in {recharge}". Empty if no change is
/// expected.
/// </summary>
public sealed class TemplateAssetCurrencyRechargeText : TemplateAssetElement, IUpdate
{
    private CardText? _text;

    /// <summary>What the label contained before it was hidden.</summary>
    private string? _template;

    private string _literalCurrencyId = "";
    private long _shown = -1;

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set] public CurrencyType CurrencyType { get; set; }

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        (_literalCurrencyId, _shown) = (view.Value(CurrencyId), -1);
        Clear();
    }

    public void Update()
    {
        if (_text is null || _literalCurrencyId == "") return;
        var left = TemplateCurrency.SecondsToChange(TemplateCurrency.Find(_literalCurrencyId, CurrencyType));
        if (left == _shown) return;
        _shown = left;
        if (left < 0) Clear();
        else _text.Show(GamerHudBar.TimeText(left));
    }

    protected override void OnCopied(Component original) => _template = ((TemplateAssetCurrencyRechargeText)original)._template;

    protected override void OnEnabled()
    {
        if (_text is null) Clear();
    }

    /// <summary>Hides the text, after its placeholders were read.</summary>
    private void Clear()
    {
        var label = Object.Need<Label>();
        if (_text is null)
        {
            label.Text = _template ??= label.SceneText;
            _text = new(label, "recharge");
        }
        label.Text = "";
    }
}
