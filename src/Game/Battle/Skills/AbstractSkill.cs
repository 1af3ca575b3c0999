using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A skill in a running battle: its definition and its live state. It is idle or activated; while activated, its effects
/// queue up for the controller to resolve. Skills that it makes are its children, except instances, which live by themselves.
/// </summary>
public abstract partial class AbstractSkill : IExpressionContextProvider, IBoardEffectSource
{
    /// <summary>As the power of a new skill: the one that the configuration gives it.</summary>
    public const double OwnPower = double.MinValue;

    /// <summary>As the life of a new skill, for those that stay for the whole battle.</summary>
    public const int EndlessLife = int.MaxValue;

    /// <summary>While the triggers of the skill are tested, which may ask about the skill itself.</summary>
    protected bool IsEval { get; set; }

    /// <summary>Null for skills on cards, outside of battles.</summary>
    public Battle Battle { get; private set; } = null!;

    protected Data Data { get; } = ConfigManager.Data;
    protected SharedExpressionContext Formulas => Data.SharedExpressionContext;

    /// <summary>It was killed, and leaves all lists.</summary>
    public virtual bool NeedsKill { get; set; }

    // The gear that carries it, or null.
    public Profile.Relic? Relic { get; set; }
    public Scroll? Scroll { get; set; }

    /// <summary>The card of the scroll on the battle's screen.</summary>
    public Component? ScrollUI { get; set; }

    public double Power { get; set; }

    /// <summary>The text that a FlyOff effect wants beside its damage, or empty.</summary>
    public string Flyoff { get; set; } = "";

    /// <summary>Turns until it may trigger again.</summary>
    public long Cooldown { get; set; }

    /// <summary>It has been activated, and the controller hasn't answered yet.</summary>
    public bool ActivationResponse { get; set; }

    public bool ActivatedThisTurn { get; set; }

    /// <summary>The player, or an event, can activate it; others just are.</summary>
    public bool Activatable { get; protected set; }

    /// <summary>It may trigger again while it is activated.</summary>
    public bool MultiProc { get; private set; }

    // --- Turns

    /// <summary>The turn of its life in which it was activated.</summary>
    public int TurnActivated { get; protected set; }

    /// <summary>Turns since it was made or reset.</summary>
    public int TurnCount { get; protected set; }

    /// <summary>How many turns an activation lasts.</summary>
    public int EffectiveTurns { get; set; }

    /// <summary>How many turns it may be idle before it is killed.</summary>
    public int LifeTurns { get; protected set; }

    public int ActiveTurns => Activated ? TurnCount - TurnActivated : 0;
    public int TurnsRemaining => Activated ? EffectiveTurns + TurnActivated - TurnCount : 0;

    // --- Whom it is about

    public BattleTeamHero? HeroTarget { get; private set; }
    public BattleEnemy? EnemyTarget { get; private set; }

    /// <summary>It is bound to that hero.</summary>
    public bool HasHeroTarget { get; set; }

    /// <summary>It is bound to that enemy.</summary>
    public bool HasEnemyTarget { get; set; }

    /// <summary>Whom it is bound to, or else its owner.</summary>
    public ISkillTarget Target =>
        HasHeroTarget && HeroTarget is not null ? HeroTarget : HasEnemyTarget && EnemyTarget is not null ? EnemyTarget : OwnerTarget;

    /// <summary>The enemy that it attacked last.</summary>
    public BattleEnemy? LastTarget { get; private set; }

    // Of the event that activated it.
    public double LastDamage { get; protected set; }
    public double LastAttack { get; protected set; }
    public IExpressionContextProvider? VsTarget { get; set; }

    // Skills to whose activation it has last reacted.
    public BattleHeroSkill? LastSkillTarget { get; private set; }
    public BattleEnemySkill? LastEnemySkillTarget { get; private set; }

    public void SetHeroTarget(BattleTeamHero? hero) => HeroTarget = hero;
    public void SetEnemyTarget(BattleEnemy? enemy) => EnemyTarget = enemy;
    public void SetTarget(BattleEnemy? enemy) => LastTarget = enemy;
    public void SetTargetHeroSkill(BattleHeroSkill? skill) => LastSkillTarget = skill;
    public void SetTargetEnemySkill(BattleEnemySkill? skill) => LastEnemySkillTarget = skill;
    public void SetMultiProc(bool value) => MultiProc = value;

    // --- What its kind knows

    public abstract ISkillDescriptor SkillDesc { get; }
    public abstract string SkillId { get; }
    public abstract string OwnerDisplay { get; }
    public abstract AffinityID OwnerAffinity { get; }

    /// <summary>The owner doesn't list it any more.</summary>
    public abstract bool IsDetached { get; }

    protected abstract ISkillTarget OwnerTarget { get; }
    protected abstract IExpressionContextProvider OwnerSource { get; }

    public BitSet<string> TypeSet => SkillDesc.TypeSet;

    public abstract Asset? GetIcon();

    /// <summary>Fails if something that it can make is not in the configuration.</summary>
    public abstract void LoadSkillData();

    public abstract bool CanTrigger(Battle battle, SkillTriggerContext tc);

    /// <summary>Offers it an event, which may activate it.</summary>
    public abstract bool TryTrigger(SkillTriggerContext tc);

    /// <summary>Whether a choice by weight among the skills that wait for an event includes this one.</summary>
    public abstract bool RespondsToEventTrigger(string eventname, out float value);

    /// <summary>Whether another skill waits for the activation of this one.</summary>
    public abstract bool EmitsActivationTrigger(AbstractSkill triggeringSkill, string? skillType, bool limitToTarget);

    public abstract bool CanApplyToHero(BattleTeamHero? hero);
    public abstract bool CanApplyToEnemy(BattleEnemy? enemy);

    /// <summary>Lets it age.</summary>
    /// <returns>Whether something has ended.</returns>
    public abstract bool TurnEnd();

    /// <summary>Makes the skills that one of its effects names.</summary>
    public List<AbstractSkill> CreateSubSkills(SkillEffect effect) => CreateSubSkills(effect, menu: false);

    /// <inheritdoc cref="CreateSubSkills(SkillEffect)"/>
    /// <param name="menu">Outside of battles, where there is nobody to aim at.</param>
    public abstract List<AbstractSkill> CreateSubSkills(SkillEffect effect, bool menu);

    protected abstract void Kill();

    /// <summary>One of the same kind and owner, to look at what it would do.</summary>
    protected abstract AbstractSkill CreateProbe(string skillId, double power, int life);

    protected abstract IReadOnlyDictionary<SkillEffectType, SkillEffectImp> GetEffectMap();

    bool IBoardEffectSource.IsOfAnyType(IReadOnlyCollection<string> skillTypes) => skillTypes.Any(TypeSet.Intersects);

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
