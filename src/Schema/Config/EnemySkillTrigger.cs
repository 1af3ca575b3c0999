namespace QV.Config;

public partial class EnemySkillTrigger : IConfigSetup, ISkillTrigger
{
    private SharedExpressionContext? _context;
    private Expression? _constant;

    SkillTriggerType ISkillTrigger.Kind => (SkillTriggerType)Type;

    /// <summary>Whether the name had a minus sign, which inverts the comparison: the trigger needs fewer instead of more.</summary>
    public bool ConditionIsNegative { get; private set; }

    public Expression ExThreshold => Threshold?.Compile(_context) ?? (IsSetValue ? _constant ??= new(Value) : Expression.Zero);

    public IReadOnlyList<Expression> ExOperands => Expression.CompileAll(Operands, _context);

    public void Setup(Data data)
    {
        _context = data.SharedExpressionContext;
        if (Type == EnemySkillTriggerType.IfStatus && Condition is ['-', .. var status]) (Condition, ConditionIsNegative) = (status, true);
        if (Type is EnemySkillTriggerType.IfEnemySkill or EnemySkillTriggerType.IfHeroSkill && Skill is ['-', .. var type])
            (Skill, ConditionIsNegative) = (type, true);
    }

    public bool IsInverted(bool someResult) => someResult == Toggle;
}
