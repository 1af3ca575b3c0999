using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the recharge progress of the currency that a gambit's skill costs.</summary>
public sealed class RelicCardSkillRecharge : RelicCardElement
{
    private Routine? _filling;

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        Reset();
        if (relic?.ConfigRelic.ActiveSkill?.GetTriggerCurrencyId() is { Length: > 0 } currencyId) _filling = StartRoutineFast(Fill(currencyId));
    }

    public override void Reset()
    {
        _filling?.Stop();
        _filling = null;
        Object.Need<Image>().FillAmount = 0;
    }

    private IEnumerator Fill(string currencyId)
    {
        while (ProfileManager.Player?.GetCurrency(currencyId) is { } currency)
        {
            Object.Need<Image>().FillAmount = currency.GetPercentProgressToNextRecharge(currency.Max);
            yield return Wait.Real(1);
        }
    }
}
