using System.Numerics;
using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>
/// An opponent in a battle. Proxies are invisible: one owns the skills without a living owner, others show on
/// cards the skills of a raid boss or a defending hero.
/// </summary>
public sealed partial class BattleEnemy : IExpressionContextProvider, ISkillTarget
{
    private readonly VariableStore _exprVars;

    internal Data Data { get; }

    public Enemy Enemy { get; set; } = null!;

    /// <summary>Null for proxies.</summary>
    public MissionWaveEnemy? WaveEnemy { get; set; }

    public double MaxHealthPoints { get; set; }

    /// <summary>The predicted health, with which the controller plans the team's attack.</summary>
    public double AttackHealthPoints { get; set; }

    /// <summary>The current health. At 0 the enemy is dead.</summary>
    public double CurrentHealthPoints { get; set; }

    public int TurnsUntilAttack { get; set; }
    public bool DiedThisTurn { get; set; }

    /// <summary>Null for proxies on cards.</summary>
    public Battle? Battle { get; set; }

    public bool IsProxy { get; set; }

    public int Level => WaveEnemy?.Level ?? 0;
    public double PercentHealth => CurrentHealthPoints / MaxHealthPoints;
    public bool IsSelected => Battle?.SelectedEnemy == this;
    public AffinityID AffinityId => Enemy.AffinityId;

    /// <summary>Creates an enemy without stats or skills, for the mission proxy.</summary>
    public BattleEnemy(Data data)
    {
        Data = data;
        _exprVars = new(data.SharedExpressionContext);
    }

    /// <summary>An enemy of a wave.</summary>
    /// <param name="defenderRelics">The relics that apply to the battle. Each one that affects this enemy adds all its skills.</param>
    public BattleEnemy(Data data, Enemy newEnemy, MissionWaveEnemy newWaveEnemy, List<Profile.Relic>? defenderRelics) : this(data)
    {
        (Enemy, WaveEnemy) = (newEnemy, newWaveEnemy);
        (MaxHealthPoints, CurrentHealthPoints) = (newWaveEnemy.MaxHealth, newWaveEnemy.Health);
        (_atk, _def, TurnsUntilAttack) = (newWaveEnemy.Attack, newWaveEnemy.Defense, newWaveEnemy.InitialTurn);
        foreach (var id in newEnemy.SkillIds) AddSkill(Data.EnemySkills[id], AbstractSkill.OwnPower);
        AddDefenderSkills(defenderRelics);
    }

    public BattleEnemy(Data data, Profile.RaidBoss boss)
        : this(data, boss.ConfigRaidBoss ?? throw new KeyNotFoundException($"the configuration has no raid boss {boss.ConfigId}")) { }

    public BattleEnemy(Data data, RaidBoss boss) : this(data) => BecomeProxy(Data.Heroes[boss.HeroAssetId], boss.SkillIds);

    public BattleEnemy(Data data, Profile.Hero hero, List<Profile.Relic> defenderRelics) : this(data, hero.ConfigHero, defenderRelics) { }

    public BattleEnemy(Data data, Hero hero, List<Profile.Relic> defenderRelics) : this(data)
    {
        BecomeProxy(hero, hero.DefenderSkillIds);
        AddDefenderSkills(defenderRelics);
    }

    public static BattleEnemy GetMissionProxy(Battle battle) => new(battle.Data)
    {
        Battle = battle, IsProxy = true, Enemy = Enemy.CreateProxy("MissionProxy", hero: null, skillIds: []), MaxHealthPoints = 1, CurrentHealthPoints = 1,
    };

    public void SetBattle(Battle battle)
    {
        Battle = battle;
        foreach (var skill in Skills) skill.SetBattle(battle);
    }

    public bool HasDrop() => WaveEnemy?.Rewards.Count > 0;

    /// <summary>Sets the format of the number for resisted damage: that of the oldest skill that causes the resistance.</summary>
    public void GetResistanceFlyoff(GamerAttackData data)
    {
        foreach (var mod in _mods)
        {
            if (mod.Stat != EnemyStat.RES || !mod.Owner.Activated) continue;
            if (mod.Owner.SkillDesc.SkillEffects!.Find(effect => effect.Type == SkillEffectType.FlyOff) is not { } flyoff) continue;
            if (!string.IsNullOrEmpty(flyoff.FlyoffId)) data.FlyoffStyle = flyoff.FlyoffId;
            else (data.FlyoffStyle, data.Flyoff) = (GamerAttackData.OldFlyoff, string.IsNullOrEmpty(flyoff.Event) ? mod.Owner.Description : flyoff.Event);
            return;
        }
    }

    /// <summary>Converts the camera's focal point from the configuration. By default, it is the middle of the enemy.</summary>
    public static Vector3 FocalConfigToVector(List<double>? focalParams) =>
        focalParams is [var x, var y, var z, ..] ? new((float)x, (float)y, (float)z) : new(0.5f, 0.5f, 1);

    public override string ToString()
    {
        var text = $"BattleEnemy: enemy={Enemy} attackPoints={AttackPoints} currentHp={CurrentHealthPoints}";
        return WaveEnemy is null ? text : $"{text} lootRewards:\n{string.Concat(WaveEnemy.Rewards.Select((reward, i) => $"  {i}. {reward}\n"))}";
    }

    private void BecomeProxy(Hero hero, List<string> skillIds)
    {
        (IsProxy, Enemy) = (true, Enemy.CreateProxy("ProfileProxy", hero, skillIds));
        MaxHealthPoints = CurrentHealthPoints = 1;
        foreach (var id in skillIds)
        {
            var skill = Data.EnemySkills[id];
            AddSkill(skill, AbstractSkill.OwnPower);
            if (!skill.HideInUi) IntelUiSkills.Add(skill);
        }
    }

    // --- For formulas

    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Enemy;

    public bool TryGetValue(ExprOp key, out double value)
    {
        double? result = key switch
        {
            ExprOp.HP => CurrentHealthPoints,
            ExprOp.ATK => AttackPoints,
            ExprOp.LVL => Level,
            ExprOp.DEF => Defense,
            _ => null,
        };
        value = result ?? 0;
        return result is not null;
    }

    public double GetVar(string exprVarId) => _exprVars.Get(exprVarId);

    public void SetVar(string exprVarId, double value) => _exprVars.Set(exprVarId, value);
}

/// <summary>The team's health after an attack by an enemy.</summary>
public readonly record struct HealthChange(double Amount);
