using Vantorial.Engine;

namespace QV;

/// <summary>Shows the recharge progress of the currency that a gambit's skill costs. Hides its object for other skills.</summary>
public sealed class RelicCardSkillRecharge : RelicCardElement
{
    [Set] public required PercentClockWipe Dial { get; init; }
    [Set] public required AsyncImage Icon { get; init; }

    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor)
    {
        var currencyId = relic?.ConfigRelic.ActiveSkill?.GetTriggerCurrencyId();
        Object.Active = !string.IsNullOrEmpty(currencyId);
        if (!Object.Active) return;
        Dial.ValueProvider = new CurrencyRechargeProvider(currencyId!);
        Icon.SetStartingColor(scrimColor);
        Icon.Setup(ConfigManager.Data.Currencies[currencyId!].Asset);
    }

    public override void Reset()
    {
        Dial.ValueProvider = null;
        Icon.Reset();
    }
}
