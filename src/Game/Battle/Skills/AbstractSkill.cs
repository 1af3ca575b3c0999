using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A skill in a running battle: its definition and its live state. It is idle or activated; while activated, its effects
/// are queued for the controller to resolve. Skills that it creates are its children, except for instances, which are independent.
/// </summary>
public abstract partial class AbstractSkill : IExpressionContextProvider, IBoardEffectSource
{
    /// <summary>Stands for the configured power, when creating a skill.</summary>
    public const double OwnPower = double.MinValue;

    /// <summary>The lifetime of skills that stay for the whole battle.</summary>
    public const int EndlessLife = int.MaxValue;

    /// <summary>Whether the skill's triggers are being evaluated. Prevents endless recursion, since they may refer to the skill itself.</summary>
    protected bool IsEval { get; set; }

    /// <summary>Null for skills on cards, outside of battles.</summary>
    public Battle Battle { get; private set; } = null!;

    protected Data Data { get; }
    protected SharedExpressionContext Formulas => Data.SharedExpressionContext;

    /// <summary>Whether the skill was killed, and has to be removed from all lists.</summary>
    public virtual bool NeedsKill { get; set; }

    // The gear that it belongs to, or null.
    public Profile.Relic? Relic { get; set; }
    public Scroll? Scroll { get; set; }

    /// <summary>The card of the scroll on the battle's screen.</summary>
    public Component? ScrollUI { get; set; }

    public double Power { get; set; }

    /// <summary>The text that a FlyOff effect shows with the damage, or empty.</summary>
    public string Flyoff { get; set; } = "";

    /// <summary>Turns until it may trigger again.</summary>
    public long Cooldown { get; set; }

    /// <summary>Whether the skill was activated and not resolved by the controller yet.</summary>
    public bool ActivationResponse { get; set; }

    public bool ActivatedThisTurn { get; set; }

    /// <summary>Whether the player or an event can activate the skill. Others are always active.</summary>
    public bool Activatable { get; protected set; }

    /// <summary>Whether it can trigger again while it is activated.</summary>
    public bool MultiProc { get; private set; }

    // --- Turns

    /// <summary>The turn of its life in which it was activated.</summary>
    public int TurnActivated { get; protected set; }

    /// <summary>The turns since it was created or reset.</summary>
    public int TurnCount { get; protected set; }

    /// <summary>The duration of an activation in turns.</summary>
    public int EffectiveTurns { get; set; }

    /// <summary>The number of idle turns after which it is killed.</summary>
    public int LifeTurns { get; protected set; }

    public int ActiveTurns => Activated ? TurnCount - TurnActivated : 0;
    public int TurnsRemaining => Activated ? EffectiveTurns + TurnActivated - TurnCount : 0;

    // --- Targets

    public BattleTeamHero? HeroTarget { get; private set; }
    public BattleEnemy? EnemyTarget { get; private set; }

    /// <summary>Whether the skill is bound to a hero.</summary>
    public bool HasHeroTarget { get; set; }

    /// <summary>Whether the skill is bound to an enemy.</summary>
    public bool HasEnemyTarget { get; set; }

    /// <summary>The hero or enemy that it is bound to, or else its owner.</summary>
    public ISkillTarget Target =>
        HasHeroTarget && HeroTarget is not null ? HeroTarget : HasEnemyTarget && EnemyTarget is not null ? EnemyTarget : OwnerTarget;

    /// <summary>The enemy that it attacked last.</summary>
    public BattleEnemy? LastTarget { get; private set; }

    // The damage of the event that activated it.
    public double LastDamage { get; protected set; }
    public double LastAttack { get; protected set; }
    public IExpressionContextProvider? VsTarget { get; set; }

    // The skills to whose activation it has last reacted.
    public BattleHeroSkill? LastSkillTarget { get; private set; }
    public BattleEnemySkill? LastEnemySkillTarget { get; private set; }

    public void SetHeroTarget(BattleTeamHero? hero) => HeroTarget = hero;
    public void SetEnemyTarget(BattleEnemy? enemy) => EnemyTarget = enemy;
    public void SetTarget(BattleEnemy? enemy) => LastTarget = enemy;
    public void SetTargetHeroSkill(BattleHeroSkill? skill) => LastSkillTarget = skill;
    public void SetTargetEnemySkill(BattleEnemySkill? skill) => LastEnemySkillTarget = skill;
    public void SetMultiProc(bool value) => MultiProc = value;

    protected AbstractSkill(Data data) => Data = data;

    // --- Implemented by subclasses

    public abstract ISkillDescriptor SkillDesc { get; }
    public abstract string SkillId { get; }
    public abstract string OwnerDisplay { get; }
    public abstract AffinityID OwnerAffinity { get; }

    /// <summary>Whether the owner no longer lists the skill.</summary>
    public abstract bool IsDetached { get; }

    protected abstract ISkillTarget OwnerTarget { get; }
    protected abstract IExpressionContextProvider OwnerSource { get; }

    public BitSet<string> TypeSet => SkillDesc.TypeSet;

    public abstract Asset? GetIcon();

    /// <summary>Throws if a skill that it can create is not in the configuration.</summary>
    public abstract void LoadSkillData();

    /// <summary>Offers an event to the skill, which may activate it.</summary>
    public abstract bool TryTrigger(SkillTriggerContext tc);

    /// <summary>Whether the skill takes part in the weighted selection for an event.</summary>
    public abstract bool RespondsToEventTrigger(string eventname, out float value);

    /// <summary>Whether another skill can trigger by the activation of this one.</summary>
    public abstract bool EmitsActivationTrigger(AbstractSkill triggeringSkill, string? skillType, bool limitToTarget);

    public abstract bool CanApplyToHero(BattleTeamHero? hero);
    public abstract bool CanApplyToEnemy(BattleEnemy? enemy);

    /// <summary>Whether the skill is meant for the enemy's affinity and type.</summary>
    protected bool PassesFilters(BattleEnemy enemy)
    {
        var (affinities, types, hero) = (SkillDesc.ApplyEnemyAffinitySet, SkillDesc.ApplyEnemyTypeSet, enemy.Enemy.ConfigHero);
        return (affinities.Count == 0 || affinities.Contains(hero.AffinityId))
            && (types.Count == 0 || types.Overlaps(hero.HeroTypeIdsSet) || types.Overlaps(enemy.Enemy.HeroTypeIdsSet));
    }

    /// <summary>Advances the skill's durations by a turn.</summary>
    /// <returns>Whether something has ended.</returns>
    public abstract bool TurnEnd();

    /// <summary>Creates the skills that one of its effects refers to.</summary>
    public List<AbstractSkill> CreateSubSkills(SkillEffect effect) => CreateSubSkills(effect, menu: false);

    /// <inheritdoc cref="CreateSubSkills(SkillEffect)"/>
    /// <param name="menu">Whether the skill is outside of a battle, where there are no targets.</param>
    public abstract List<AbstractSkill> CreateSubSkills(SkillEffect effect, bool menu);

    protected abstract void Kill();

    /// <summary>Creates a skill of the same kind and owner, to inspect its effects.</summary>
    protected abstract AbstractSkill CreateProbe(string skillId, double power, int life);

    protected abstract IReadOnlyDictionary<SkillEffectType, SkillEffectImp> GetEffectMap();

    bool IBoardEffectSource.IsOfAnyType(IReadOnlyCollection<string> skillTypes) => skillTypes.Any(TypeSet.Intersects);

    double IBoardEffectSource.ValueOf(SkillEffect effect)
    {
        using (Formulas.Push(this)) return effect.ExValue;
    }

    // --- Texts

    public string Display
    {
        get { using (Formulas.Push(this)) return SkillDesc.GetFormattedDisplay(Power); }
    }

    public string Description
    {
        get { using (Formulas.Push(this)) return SkillDesc.GetFormattedDescription(Power); }
    }

    public override string ToString() => $"<{GetType().Name} {SkillId}>";
}
