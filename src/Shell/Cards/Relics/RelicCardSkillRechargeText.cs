using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Counts down to the recharge of the currency that a gambit's skill costs. The label contains {recharge}.
/// </summary>
public sealed class RelicCardSkillRechargeText : RelicCardElement
{
    private CardText? _text;
    private Routine? _counting;

    /// <summary>Formats as "1:02:03:04" with days, or "45" for seconds only. Empty for negative times.</summary>
    public static string Write(TimeSpan left) => left switch
    {
        { Ticks: <= 0 } => "",
        { Days: > 0 } => Util.Format("{0}:{1:D2}:{2:D2}:{3:D2}", left.Days, left.Hours, left.Minutes, left.Seconds),
        { Hours: > 0 } => Util.Format("{0:D2}:{1:D2}:{2:D2}", left.Hours, left.Minutes, left.Seconds),
        { Minutes: > 0 } => Util.Format("{0:D2}:{1:D2}", left.Minutes, left.Seconds),
        _ => Util.Format("{0:D2}", left.Seconds),
    };

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        _text ??= new(Object.Need<Label>(), "recharge");
        Reset();
        if (relic?.ConfigRelic.ActiveSkill?.GetTriggerCurrencyId() is { Length: > 0 } currencyId) _counting = StartRoutineFast(Count(currencyId));
        else Object.Need<Label>().Text = "";
    }

    public override void Reset()
    {
        _counting?.Stop();
        _counting = null;
    }

    private IEnumerator Count(string currencyId)
    {
        while (ProfileManager.Player?.GetCurrency(currencyId) is { } currency)
        {
            _text!.Show(Write(currency.GetEstimatedTimeSpanToNextRecharge()));
            yield return Wait.Real(1);
        }
    }
}
