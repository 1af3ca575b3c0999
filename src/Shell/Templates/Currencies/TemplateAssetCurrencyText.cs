using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a balance in the label beside it: "{amount:N0}/{max} {display}". The <see cref="TemplateAssetCurrencyTextMath"/>
/// components beside it provide further placeholders. While the balance changes over time, the text alternates with the time
/// until the next change.
/// </summary>
public sealed class TemplateAssetCurrencyText : TemplateAssetElement, IUpdate
{
    private CardText? _text;

    /// <summary>What the label contained before it was hidden.</summary>
    private string? _template;

    private TemplateAssetCurrencyTextMath[] _mathLookups = [];
    private string _literalCurrencyId = "";
    private bool _containsAmountSymbol;
    private long? _amountLast;
    private Label? _rechargeText;
    private Routine? _crossFadeRoutine;

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set] public CurrencyType CurrencyType { get; set; }

    private Label Label => Object.Need<Label>();

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        (_literalCurrencyId, _amountLast) = (view.Value(CurrencyId), null);
        ReadLabel();
        foreach (var math in _mathLookups) math.Setup(assetLoader, view, source);
        ShowAmount();
    }

    /// <summary>Shows one of the player's currencies, with its limit if it has one, in place of what the label contained.</summary>
    public void ShowBalance(Config.Currency currency)
    {
        (_literalCurrencyId, _amountLast, _text, _template) = (currency.CurrencyId, null, null, null);
        CurrencyType = currency.IsGlobal ? CurrencyType.Global
            : currency.IsGuild && ProfileManager.Player is { InGuild: true } ? CurrencyType.Guild : CurrencyType.Default;
        Label.Text = currency.MaxValue is < 1 or int.MaxValue ? "{amount:+}" : "{amount:+}/{max:+}";
        ReadLabel();
        ShowAmount();
    }

    public void Update()
    {
        if (_text is null || _literalCurrencyId == "" || ProfileManager.Player is null) return;
        if (Data.Currencies.GetValueOrDefault(_literalCurrencyId) is not { } kind)
        {
            ShowAmount();
            Label.Text = "";
            return;
        }
        var currency = TemplateCurrency.Find(_literalCurrencyId, CurrencyType);
        var amount = TemplateCurrency.AmountOf(currency);
        if (_amountLast is not { } last || !ChromeController.HoldsCounter(last, amount)) _amountLast = amount;
        _text.Show(index => index switch
        {
            0 => _amountLast,
            1 => (long)(currency?.Max ?? 0),
            2 => kind.Display,
            _ => _mathLookups[index - 3].GetComputedValue(),
        });
        if (_containsAmountSymbol && _crossFadeRoutine is not { Ended: false } && TemplateCurrency.SecondsToChange(currency) is >= 0 and var seconds)
            _crossFadeRoutine = StartRoutineFast(ShowTimer(seconds));
    }

    protected override void OnCopied(Component original) => _template = ((TemplateAssetCurrencyText)original)._template;

    protected override void OnEnabled() => ReadLabel();

    protected override void OnDisabled() => ShowAmount();

    /// <summary>Fades from the amount to the time until its next change, and back.</summary>
    private IEnumerator ShowTimer(long seconds)
    {
        if (!_rechargeText.IsAlive()) _rechargeText = CreateRechargeText();
        // The layout makes room for it before it is visible.
        _rechargeText.Text = GamerHudBar.TimeText(seconds);
        yield return Wait.Seconds(Math.Max(1, Data.Settings.StaminaRechargeValueSeconds));
        yield return GamerHudBar.ShowTimer(
            Label, _rechargeText, () => TemplateCurrency.SecondsToChange(TemplateCurrency.Find(_literalCurrencyId, CurrencyType)));
    }

    /// <summary>Creates a label of the same style on top. The layout leaves room for the longer one of both texts.</summary>
    private Label CreateRechargeText()
    {
        var copy = Object.Copy(Object);
        foreach (var element in copy.Components.OfType<TemplateAssetElement>().ToList()) element.Destroy();
        copy.Rect.Fill();
        Object.GetOrAdd<CoalescedLayoutElement>().Elements = [Object, copy];
        var text = copy.Need<Label>();
        text.Color = text.Color.WithAlpha(0);
        return text;
    }

    /// <summary>Reads the placeholders once, and hides them until the first update.</summary>
    private void ReadLabel()
    {
        if (_text is not null) return;
        Label.Text = _template ??= Label.SceneText;
        _mathLookups = [.. Object.Components.OfType<TemplateAssetCurrencyTextMath>().OrderBy(static math => math.Symbol, StringComparer.Ordinal)];
        _containsAmountSymbol = Label.SceneText.Contains("{amount", StringComparison.Ordinal);
        _text = new(Label, ["amount", "max", "display", .. _mathLookups.Select(static math => math.Symbol)]);
        Label.Text = "";
    }

    private void ShowAmount()
    {
        _crossFadeRoutine?.Stop();
        _crossFadeRoutine = null;
        Show(Label, 1);
        if (_rechargeText.IsAlive())
        {
            _rechargeText.Text = "";
            Show(_rechargeText, 0);
        }

        static void Show(Label label, float alpha)
        {
            label.CancelTweens();
            label.Color = label.Color.WithAlpha(alpha);
        }
    }
}
