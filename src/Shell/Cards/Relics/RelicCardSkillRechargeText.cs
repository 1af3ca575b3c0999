using Vantorial.Engine;

namespace QV;

/// <summary>Counts down to the recharge of the currency that a gambit's skill costs. The label contains {recharge}.</summary>
public sealed class RelicCardSkillRechargeText : RelicCardElement, IUpdate
{
    private CardText? _text;
    private string _currencyId = "";
    private long? _shownSeconds;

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
        (_currencyId, _shownSeconds) = (relic?.ConfigRelic.ActiveSkill?.GetTriggerCurrencyId() ?? "", null);
        Object.Need<Label>().Text = "";
        Update();
    }

    public override void Reset() => _currencyId = "";

    public void Update()
    {
        if (ProfileManager.Player?.GetCurrency(_currencyId) is not { } currency) return;
        var left = currency.GetEstimatedTimeSpanToNextRecharge();
        var seconds = left.Ticks <= 0 ? -1 : (long)left.TotalSeconds;
        if (seconds == _shownSeconds) return;
        _shownSeconds = seconds;
        _text!.Show(Write(left));
    }
}
