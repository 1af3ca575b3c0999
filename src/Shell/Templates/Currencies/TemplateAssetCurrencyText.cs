using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a balance in the label beside it: "{amount:N0}/{max} {display}". The <see
/// cref="TemplateAssetCurrencyTextMath"/> components beside it provide further placeholders. It can periodically show
/// the time until the next change.
/// </summary>
public sealed class TemplateAssetCurrencyText : TemplateAssetElement, IUpdate
{
    private const float FadeSeconds = 0.3f;

    private CardText? _text;
    private TemplateAssetCurrencyTextMath[] _maths = [];
    private string _id = "";
    private Routine? _telling;
    private bool _tellsTime, _hasAmount;

    [Set, TemplateSymbol(TemplateSymbolType.CurrencyText)] public string CurrencyId { get; set; } = "";
    [Set] public TemplateCurrencyOwner Owner { get; set; }

    private Label Label => Object.Need<Label>();

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        _id = view.Value(CurrencyId);
        _maths = [.. Object.Components.OfType<TemplateAssetCurrencyTextMath>().OrderBy(static math => math.Symbol, StringComparer.Ordinal)];
        foreach (var math in _maths) math.Setup(assetLoader, view, source);
        _hasAmount = Label.SceneText.Contains("{amount", StringComparison.Ordinal) || _text is not null && _hasAmount;
        _text ??= new(Label, ["amount", "max", "display", .. _maths.Select(static math => math.Symbol)]);
        _telling?.Stop();
        (_telling, _tellsTime) = (null, false);
        Label.Color = Label.Color.WithAlpha(1);
    }

    public void Update()
    {
        if (_text is null || _id == "" || ProfileManager.Player is null || _tellsTime) return;
        if (Data.Currencies.GetValueOrDefault(_id) is not { } kind)
        {
            Label.Text = "";
            return;
        }
        var currency = TemplateCurrency.Find(_id, Owner);
        _text.Show(index => index switch
        {
            0 => TemplateCurrency.AmountOf(currency),
            1 => (long)(currency?.Max ?? 0),
            2 => kind.Display,
            _ => _maths[index - 3].GetComputedValue(),
        });
        if (_hasAmount && _telling is not { Ended: false } && TemplateCurrency.SecondsToChange(currency) >= 0) _telling = StartRoutineFast(TellTime());
    }

    private IEnumerator TellTime()
    {
        yield return Wait.Seconds(Math.Max(1, Data.Settings.StaminaRechargeValueSeconds));
        var left = TemplateCurrency.SecondsToChange(TemplateCurrency.Find(_id, Owner));
        if (left < 0) yield break;
        yield return Fade(0);
        _tellsTime = true;
        Label.Text = GamerHudBar.TimeText(left);
        yield return Fade(1);
        for (var i = 1; i < Data.Settings.StaminaRechargeTimerSeconds; i++)
        {
            yield return Wait.Seconds(1);
            Label.Text = GamerHudBar.TimeText(Math.Max(0, left - i));
        }
        yield return Fade(0);
        _tellsTime = false;
        yield return Fade(1);
    }

    private IEnumerator Fade(float alpha)
    {
        var from = Label.Color.A;
        for (var time = 0f; time < FadeSeconds; time += Clock.Delta)
        {
            Label.Color = Label.Color.WithAlpha(from + (alpha - from) * time / FadeSeconds);
            yield return null;
        }
        Label.Color = Label.Color.WithAlpha(alpha);
    }
}
