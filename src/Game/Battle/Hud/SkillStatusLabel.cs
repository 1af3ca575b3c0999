using Vantorial.Engine;

namespace QV;

/// <summary>Shows a value of a skill, updated every frame.</summary>
public sealed class SkillStatusLabel : SkillStatus, ILateUpdate
{
    private Config.ExprVar? _exprVar;
    private AbstractSkill? _skill;
    private string? _exprVarId;
    private double _textVal = double.MinValue;

    [Set] public required Label Label { get; init; }
    [Set] public string FormatString { get; init; } = "{0}";

    /// <summary>Whether to show negative values as 0.</summary>
    [Set] public bool ClampZero { get; init; } = true;

    [Set]
    public override string? ExprVarId
    {
        get => _exprVarId;
        // Before there is a skill, the configuration may not be loaded yet.
        set => (_exprVarId, _exprVar) = (value, _skill is null ? null : Find(value));
    }

    public override AbstractSkill? Skill
    {
        get => _skill;
        set
        {
            if (_skill != value) (_skill, _exprVar) = (value, Find(_exprVarId));
        }
    }

    public void LateUpdate()
    {
        if (_skill is null || _exprVar is null) return;
        var value = Read(_skill, _exprVar, ClampZero);
        if (value == _textVal) return;
        _textVal = value;
        Label.Text = Util.Format(FormatString, value);
    }

    public void Kill() => Object.Destroy();
}
