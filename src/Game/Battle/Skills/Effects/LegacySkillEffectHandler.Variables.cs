using System.Collections;
using QV.Config;
using QV.Protocol.BC;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles variables of formulas, the skills that observe them, and the currencies of battles.</summary>
public sealed partial class LegacySkillEffectHandler
{
    private const string Knockout = "knockout";

    /// <summary>Seconds until the loading message appears.</summary>
    private const float SpendSpinnerDelay = 2;

    private SharedExpressionContext Formulas => _battle.Formulas;

    /// <summary>
    /// Returns the live list of skills that observe a variable of its current owner. Skills that are no longer activated are removed
    /// permanently.
    /// </summary>
    private List<AbstractSkill> GetWatchers(string exprVarId)
    {
        var owner = Formulas.GetContext(exprVarId).Source!;
        if (!_battle.ExprVarWatchers.TryGetValue(owner, out var ofOwner)) _battle.ExprVarWatchers[owner] = ofOwner = [];
        if (!ofOwner.TryGetValue(exprVarId, out var watchers)) ofOwner[exprVarId] = watchers = [];
        watchers.RemoveAll(static skill => !skill.Activated);
        return watchers;
    }

    internal IEnumerator? WatchVar(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (!IsDeclared(skill, effect)) return null;
        var watchers = GetWatchers(effect.ExprVar!);
        if (!watchers.Contains(skill)) watchers.Add(skill);
        return null;
    }

    internal IEnumerator? ManipulateVar(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        if (!IsDeclared(skill, effect)) return null;
        var id = effect.ExprVar!;
        var context = Formulas.GetContext(id);
        var owner = context.Source!;
        var value = effect.ExValue.Evaluated;
        switch (effect.Type)
        {
            case SkillEffectType.SetVar: context.SetVariable(id, value); break;
            case SkillEffectType.ResetVar: context.ResetVariable(id); break;
            case SkillEffectType.AddVar: context.AddVariable(id, value == 0 ? 1 : value); break;
            case SkillEffectType.SubVar: context.SubVariable(id, value == 0 ? 1 : value); break;
            case SkillEffectType.ScaleVar: context.ScaleVariable(id, value); break;
            case SkillEffectType.ClampVar: context.ClampVariable(id, value); break;
        }
        var watchers = GetWatchers(id);
        return watchers.Count > 0 || id == Knockout ? NotifyOfChange(effect, id, owner, [.. watchers]) : null;
    }

    private IEnumerator NotifyOfChange(SkillEffect effect, string id, IExpressionContextProvider owner, List<AbstractSkill> watchers)
    {
        var info = new Dictionary<string, object?> { [id] = owner.GetVar(id) };
        // The counter is already set. Notify the views and the tap queue.
        if (id == Knockout) yield return _controller.SkillActions.SkillKnockoutHero(owner as BattleTeamHero, 0);
        foreach (var watcher in watchers) yield return _controller.SkillEvents.ProxyEvent(watcher, effect, info);
    }

    private bool IsDeclared(AbstractSkill skill, SkillEffect effect)
    {
        if (effect.ExprVar is { } id && Formulas.ExpressionVars.ContainsKey(id)) return true;
        _controller.World.Log.Error($"{skill} names the variable \"{effect.ExprVar}\" in {effect.Type}, which the configuration doesn't declare");
        return false;
    }

    /// <summary>The battle continues after the server's response.</summary>
    internal IEnumerator Spend(Component component, AbstractSkill skill, SkillEffect effect, List<AbstractSkill> resolveThese)
    {
        int amount = effect.ExAmount;
        var payment = new BCSpendRequest(effect.Currency ?? "") { Amount = amount == 0 ? 1 : amount };
        var response = _controller.SpendCurrency(ThriftServer.Request.For(payment) with { MuteError = true });
        var spinner = TransportScreens.Current.RequestSpinner(SpendSpinnerDelay, "");
        try
        {
            while (!response.Done) yield return null;
        }
        finally { TransportScreens.Current.SpinnerDone(spinner); }
        if (response.Payload is not { } payload || response.Error is not null)
        {
            _controller.World.Log.Error($"BattleCurrency.Spend Error {response.Error?.ErrorReason}:{response.Error?.ErrorDetails}");
            skill.Dispel();
            yield break;
        }
        _battle.UpdateBattleCurrency(payload.BattleCurrencyToken);
        yield return _controller.SkillTurns.RetriggerSkillEvent(
            new(SkillTriggerType.CurrencySpent, Formulas) { CurrencyId = payload.BattleCurrencyToken.CurrencyId });
    }
}
