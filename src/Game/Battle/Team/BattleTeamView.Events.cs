using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Handles the events of the battle.</summary>
public sealed partial class BattleTeamView
{
    /// <summary>Seconds for which the health bar shakes when the team is hit.</summary>
    private const float HitShakeTime = 0.25f;

    public IEnumerator? TurnBegin()
    {
        foreach (var view in Cards())
        {
            view.ResetForNewTurn();
            view.EnableUserInteraction();
            view.UpdateSkillBar();
        }
        if (!UsesTapAndHold) _showSkillInfo.Live()?.ShowUse();
        return null;
    }

    public IEnumerator? GamerTapHero(BattleTeamHero hero)
    {
        BattleAudio.Play(BoardSoundEffects.ExecuteSkill);
        return null;
    }

    /// <summary>Closes the box with a hero's description, since it covers the enemies.</summary>
    public IEnumerator? NewMatch(BoardMove matchMove)
    {
        DismissHeroSkillInfo();
        return null;
    }

    public IEnumerator? HaltUserInteraction()
    {
        DismissHeroSkillInfo();
        return null;
    }

    // --- Attacks

    /// <inheritdoc cref="NewMatch"/>
    public IEnumerator? GamerAttackStart()
    {
        DismissHeroSkillInfo();
        return null;
    }

    public IEnumerator? GamerAttack(GamerAttackData data) => GetTeamHeroView(data.Hero)?.Attack(data, ViewOf(data.Enemy));

    /// <summary>Shows an attack on several enemies. Without a hero, the attacker is another player who fights a raid boss.</summary>
    public IEnumerator GamerMultiAttack(List<GamerAttackData> data)
    {
        var card = data[0].Hero is { } hero ? GetTeamHeroView(hero) : ChooseProxyHero(data[0]);
        if (card is null) yield break;
        if (data[0].Hero is null) card.BoostAttackType(data[0].AttackType);
        var (attacks, targets) = FindTargets(data);
        if (targets.Count > 0) yield return card.Attack(attacks, targets);
        card.ResetAttackType();
    }

    public IEnumerator? GamerSkillAttack(BattleHeroSkill skill, GamerAttackData data) =>
        GetTeamHeroView(skill.Owner) is null ? null : GetTeamHeroView(data.Hero)?.SkillAttack(skill, data, ViewOf(data.Enemy));

    public IEnumerator? GamerSkillMultiAttack(BattleHeroSkill skill, List<GamerAttackData> data)
    {
        if (GetTeamHeroView(skill.Owner) is null) return null;
        var (attacks, targets) = FindTargets(data);
        return targets.Count == 0 ? null : GetTeamHeroView(data[0].Hero)?.SkillAttack(skill, attacks, targets);
    }

    /// <summary>Shows the name of another player who attacks the raid boss, in the colour of the attack.</summary>
    public IEnumerator? OtherAttack(string name, AffinityID affinity)
    {
        if (!ProxyHeroName.IsAlive()) return null;
        ProxyHeroName.Text = name;
        ProxyHeroName.Color = ProxyHeroName.Color.HueShift(affinity == AffinityID.Clear ? Color.White : affinity.GetBaseColor());
        return null;
    }

    public IEnumerator? GamerAttackEnd()
    {
        foreach (var view in Cards()) view.ResetForNewTurn();
        return null;
    }

    /// <summary>Shows the attack by the current matches on the hero's card.</summary>
    public IEnumerator DisplayHeroMultiplierChange(BattleTeamHero hero) => GetTeamHeroView(hero)?.DisplayNumberChange(
        hero.GetBaseTurnAttackPoints(), points => BattleTeamHeroView.FormatPoints(points, hero.AffinityId, AffinityID.Any),
        0.3f, 0.2f, hide: false, fade: 1) ?? RoutineUtil.Nothing();

    private BattleTeamHeroView? ChooseProxyHero(GamerAttackData attack) => _proxyHeroViews.Count == 0 ? null
        : _proxyHeroViews[attack.RandomizeHeroAttackSource && _proxyHeroViews.Count > 1 ? World.Random.Next(1, _proxyHeroViews.Count) : 0];

    /// <summary>Leaves out attacks on enemies who are not on the stage.</summary>
    private static (List<GamerAttackData> Attacks, List<BattleEnemyView> Targets) FindTargets(List<GamerAttackData> data)
    {
        var (attacks, targets) = (new List<GamerAttackData>(), new List<BattleEnemyView>());
        foreach (var attack in data)
        {
            if (ViewOf(attack.Enemy) is not { } view) continue;
            attacks.Add(attack);
            targets.Add(view);
        }
        return (attacks, targets);
    }

    private static BattleEnemyView? ViewOf(BattleEnemy? enemy) => enemy is null ? null : Stage.Live()?.GetBattleEnemyView(enemy).Live();

    // --- Health

    /// <summary>Shows the health without an animation.</summary>
    public void SetTeamHealth(double newHealth)
    {
        _health = newHealth;
        HealthBar.SetHealth(_battle!.MaxTeamHealthPoints, newHealth, immediate: true);
    }

    public IEnumerator? TeamHealthChanged(double newHealth, long order)
    {
        if (order < _healthChangeOrder) return null;
        _healthChangeOrder = order;
        // The bar still shows health that was lost before.
        if (newHealth < _health) HealthBar.Object.Get<ObjectShake>()?.Shake(HitShakeTime);
        _health = newHealth;
        HealthBar.SetHealth(_battle!.MaxTeamHealthPoints, newHealth, immediate: false);
        return null;
    }

    /// <summary>Shows how much of a hit the shield has absorbed.</summary>
    public IEnumerator? ShieldBlock(double damageMitigated)
    {
        if (BlockTemplate?.Make(HealthBar.Object.Parent!).GetBelow<Label>() is { } number) number.Text = Util.Format("{0:N0}", damageMitigated);
        return null;
    }

    public IEnumerator? EnemyAttacksComplete()
    {
        HealthBar.UnlockDelay();
        return null;
    }

    /// <param name="hero">Null after changes that may affect all heroes.</param>
    public IEnumerator? TeamHeroKO(BattleTeamHero? hero)
    {
        if (hero is not null) return GetTeamHeroView(hero) is { } view ? KnockOut(view) : null;
        foreach (var card in Cards()) KO(card, card.Hero.IsKOd);
        return null;
    }

    /// <returns>Whether the card has changed.</returns>
    public static bool KO(BattleTeamHeroView view, bool isKO)
    {
        if (view.KOd == isKO) return false;
        view.KOd = isKO;
        view.SetupBattleCard();
        return true;
    }

    private static IEnumerator KnockOut(BattleTeamHeroView view)
    {
        if (KO(view, view.Hero.IsKOd) && view.KOd) view.DizzyTemplate?.Make(view.Object);
        foreach (var skill in view.Hero.Skills.ToList()) yield return view.HeroSkillChargeChanged(skill);
    }

    // --- Skills

    public IEnumerator? TeamHeroAffinityAdvantageChanged(BattleTeamHero hero) => null;

    public IEnumerator? GamerSkillActivated(BattleHeroSkill skill)
    {
        World.Log.Info($"GamerActivateSkill skill: {skill.Skill.SkillId}");
        return GetTeamHeroView(skill.Owner)?.ActivateSkill(skill);
    }

    public IEnumerator? TeamHeroSkillChargeChanged(BattleHeroSkill skill) => GetTeamHeroView(skill.Owner)?.HeroSkillChargeChanged(skill);

    public IEnumerator? TeamHeroSkillsCharged(BattleHeroSkill skill) => GetTeamHeroView(skill.Owner)?.HeroSkillCharged(skill);

    public IEnumerator? FXSkillEvent(BattleHeroSkill skill, Dictionary<string, object?> info) =>
        GetTeamHeroView(skill is { HasHeroTarget: true, HeroTarget: { } target } ? target : skill.Owner) is { } view ? PlaySkillEvent(view, skill, info) : null;

    public IEnumerator? CleanUpSkillView(BattleHeroSkill skill)
    {
        foreach (var view in Cards()) view.CleanUpSkillView(skill);
        return null;
    }

    private IEnumerator PlaySkillEvent(BattleTeamHeroView view, BattleHeroSkill skill, Dictionary<string, object?> info)
    {
        var shown = ConfigManager.Data.Settings.RootSkillEventDispatch && info.ContainsKey("proxy") ? skill.GetRoot() : skill;
        yield return view.SkillFXEvent(shown, info, Stage.Live()?.GetBattleEnemyViews() ?? []);
        if (info.GetValueOrDefault("eventname") is not ("Deactivate" or "Dispel")) yield break;
        foreach (var child in skill.Children.OfType<BattleHeroSkill>().ToList())
        {
            if (FXSkillEvent(child, info) is { } steps) yield return steps;
            yield return Controller.Live()?.SkillEvents.CleanUpSkillView(child) ?? RoutineUtil.Nothing();
        }
        skill.Children.Clear();
        yield return Controller.Live()?.SkillEvents.CleanUpSkillView(skill) ?? RoutineUtil.Nothing();
    }

    private IEnumerable<BattleTeamHeroView> Cards() => _heroViews.Values.Where(static view => view.IsAlive());
}
