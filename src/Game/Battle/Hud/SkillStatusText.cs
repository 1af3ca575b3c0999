using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a value of a skill. It can count up or down to a new value.</summary>
public sealed class SkillStatusText : SkillStatus, ILateUpdate
{
    private Config.ExprVar? _exprVar;
    private AbstractSkill? _skill;
    private string? _exprVarId;
    private double _targetVal, _displayVal, _textVal = double.MinValue;
    private Routine? _roll;

    [Set] public required Label Label { get; init; }
    [Set] public string FormatString { get; init; } = "{0}";

    /// <summary>Whether to show negative values as 0.</summary>
    [Set] public bool ClampZero { get; init; } = true;

    [Set] public bool Round { get; init; } = true;

    /// <summary>Seconds. Above 0 the value changes only by <see cref="Roll"/>.</summary>
    [Set] public float RollDuration { get; set; }

    [Set(Name = "rollAnimation")] public PennerEasingFunctionType RollEase { get; init; } = PennerEasingFunctionType.QuadEaseOut;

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
            if (_skill == value) return;
            (_skill, _exprVar) = (value, Find(_exprVarId));
            RefreshTarget();
            _displayVal = _targetVal;
            ShowText(ShownValue);
        }
    }

    private double ShownValue => Round ? Math.Round(_displayVal) : _displayVal;

    public void LateUpdate()
    {
        if (RollDuration != 0) return;
        RefreshTarget();
        _displayVal = _targetVal;
        if (ShownValue != _textVal) ShowText(ShownValue);
    }

    public void Roll() => RollAnimation(RollDuration);

    /// <summary>Counts from the displayed value to the current one.</summary>
    public void RollAnimation(float duration)
    {
        RollDuration = duration;
        _roll?.Stop();
        _roll = StartRoutine(RunRoll(duration));
    }

    public void Kill()
    {
        _roll?.Stop();
        Object.Destroy();
    }

    private IEnumerator RunRoll(float duration)
    {
        var ease = PennerEasingFunctions.GetFunction(RollEase);
        RefreshTarget();
        var start = _displayVal;
        for (var part = 0f; part < 1 && duration > 0;)
        {
            part = Math.Clamp(part + Clock.Delta / duration, 0, 1);
            _displayVal = double.Lerp(start, _targetVal, ease(part, 0, 1, 1));
            ShowText(ShownValue);
            yield return null;
        }
        _displayVal = _targetVal;
        ShowText(ShownValue);
    }

    private void RefreshTarget()
    {
        if (_skill is not null && _exprVar is not null) _targetVal = Read(_skill, _exprVar, ClampZero);
    }

    private void ShowText(double value)
    {
        _textVal = value;
        Label.Text = Util.Format(FormatString, value);
    }
}
