using QV.Config;

namespace QV;

/// <summary>
/// A member of the player's side in a battle: a hero, or, as the mission proxy, the invisible owner of skills that belong
/// to no hero. Formulas read its stats and variables while it is on their stack.
/// </summary>
public partial class BattleTeamHero : IExpressionContextProvider, ISkillTarget
{
    private readonly VariableStore _exprVars;

    /// <summary>Null for the mission proxy and for gambits.</summary>
    public Profile.Hero? ProfileHero { get; set; }

    public Hero? ConfigHero => ProfileHero?.ConfigHero;

    /// <summary>Null for heroes on cards, outside of battles.</summary>
    public Battle? Battle { get; set; }

    public bool IsLeader { get; set; }
    public bool IsHelper { get; set; }
    public bool IsProxy { get; set; }

    /// <summary>The remaining turns of a knockout.</summary>
    public long TurnKnockout
    {
        get;
        set
        {
            if (value > 0 != IsKOd) Battle?.InvalidateTeamRCV();
            field = value;
        }
    }

    public bool IsKOd => TurnKnockout > 0;

    internal Data Data { get; }

    /// <summary>Creates a member of the team with the stats of its level.</summary>
    public BattleTeamHero(Data data, Profile.Hero profileHero, bool isLeader, bool isHelper) : this(data)
    {
        ProfileHero = profileHero;
        IsLeader = isLeader;
        IsHelper = isHelper;
        IsProxy = false;
        ResetStats();
    }

    /// <summary>The mission proxy.</summary>
    public BattleTeamHero(Data data)
    {
        Data = data;
        IsProxy = true;
        _exprVars = new(Data.SharedExpressionContext);
    }

    public virtual string Display => $"{ConfigHero?.Display}";

    /// <summary>The mission proxy has the affinity of the leader.</summary>
    public AffinityID AffinityId => IsProxy ? LeaderAffinity : ConfigHero?.AffinityId ?? AffinityID.Clear;

    /// <summary>The affinity of its shots and their numbers.</summary>
    public virtual AffinityID AttackAffinity => AffinityId;

    protected AffinityID LeaderAffinity =>
        Battle?.GetTeamHeroes(ignoreKOd: false, includeProxy: false).FirstOrDefault(Battle.IsLeader)?.ConfigHero?.AffinityId ?? AffinityID.Fire;

    public void SetBattle(Battle battle)
    {
        Battle = battle;
        foreach (var skill in Skills) skill.SetBattle(battle);
    }

    public void DecrementKO()
    {
        if (TurnKnockout > 0) TurnKnockout--;
    }

    public override string ToString() => $"<BattleTeamHero: hero={ProfileHero?.HeroId}/{ConfigHero?.HeroId}, attackPoints={AttackPoints}>";

    // --- For formulas

    public IExpressionContextProvider? ParentSource => null;
    public ExprVarType ProviderType => ExprVarType.Hero;

    public virtual bool TryGetValue(ExprOp key, out double value)
    {
        double? result = key switch
        {
            ExprOp.HP => HealthPoints,
            ExprOp.RCV => HealthRecoveryPoints,
            ExprOp.ATK => AttackPoints,
            ExprOp.bHP => _hp,
            ExprOp.bRCV => _rcv,
            ExprOp.bATK => _atk,
            ExprOp.LVL => ProfileHero?.Level ?? 0,
            ExprOp.AWK => ProfileHero?.AwakeningLevel ?? 0,
            _ => null,
        };
        value = result ?? 0;
        return result is not null;
    }

    /// <summary>"charge" and "cooldown" are those of the active skill, "knockout" the remaining turns of a knockout.</summary>
    public virtual double GetVar(string exprVarId) => (exprVarId, ActiveSkill) switch
    {
        ("charge", { } skill) => skill.CurrentCharge,
        ("cooldown", { } skill) => skill.Cooldown,
        ("knockout", not null) => TurnKnockout,
        _ => _exprVars.Get(exprVarId),
    };

    /// <inheritdoc cref="GetVar"/>
    public virtual void SetVar(string exprVarId, double value)
    {
        switch (exprVarId)
        {
            case "charge" when ActiveSkill is { } skill:
                if (value == skill.CurrentCharge) return;
                skill.SetCharge(value);
                Battle?.ReportCharge(this);
                break;
            case "cooldown" when ActiveSkill is { } skill:
                skill.Cooldown = Util.Round(value);
                Battle?.ReportCharge(this);
                break;
            case "knockout" when ActiveSkill is not null:
                TurnKnockout = Util.Round(value);
                break;
            default:
                _exprVars.Set(exprVarId, value);
                break;
        }
    }
}
