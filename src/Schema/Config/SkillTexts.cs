using System.Text.RegularExpressions;

namespace QV.Config;

/// <summary>
/// Fills the placeholders of a skill's texts: {power} is a member, {0} the value of the first effect, {1.turns:roman}
/// the turns of the second effect in Roman numerals. In formulas, POW is the power passed by the caller.
/// </summary>
public sealed partial class SkillTexts(Data data, ISkillDescriptor skill) : IExpressionContextProvider
{
    public const double OwnPower = -1;

    /// <summary>The percent sign, with a space before it in languages that want one.</summary>
    public static readonly LocalizedString PERCENT_SIGN = LocalizedString.Create("PERCENT_SIGN", "%");

    private const string Value = ".value";

    /// <summary>Abbreviates thousands, and shows zero as a number.</summary>
    private const string FormulaPercent = "+M#,##0.##";

    private readonly VariableStore _variables = new(data.SharedExpressionContext);
    private Dictionary<string, object>? _templateValues;
    private double _power;

    IExpressionContextProvider? IExpressionContextProvider.ParentSource => null;
    ExprVarType IExpressionContextProvider.ProviderType => ExprVarType.Skill;

    public string GetFormattedString(string? formatString, double power)
    {
        if (formatString is null || !formatString.Contains('{')) return formatString ?? "";
        _templateValues ??= TemplateDictionaryBuilder.BuildDictionary(data, (Wire.Record)skill);
        _power = power == OwnPower ? skill.Power : power;
        using (data.SharedExpressionContext.Push(this)) return Place().Replace(formatString, place => Fill(place.Groups[1].Value));
    }

    public double GetVar(string exprVarId) => _variables.Get(exprVarId);

    public void SetVar(string exprVarId, double value) => _variables.Set(exprVarId, value);

    bool IExpressionContextProvider.TryGetValue(ExprOp key, out double value)
    {
        value = key == ExprOp.POW ? _power : 0;
        return key == ExprOp.POW;
    }

    private string Fill(string place)
    {
        if (place.StartsWith('\\')) return $"{{{place[1..]}}}";
        var parts = place.Split(':');
        var key = EffectShorthand().Replace(parts[0], "skillEffects[$1]");
        if (key.EndsWith(']') && key != parts[0]) key += Value;
        if (!_templateValues!.TryGetValue(key, out var value))
        {
            data.Context.Error($"Unknown skill format field:{place}");
            return $"{{{place}}}";
        }
        return DebugSymbol(Write(value, parts.ElementAtOrDefault(1)));
    }

    private string Write(object value, string? format)
    {
        var formula = value as Expression;
        if (formula is not null) value = formula.Evaluated;
        return (format, formula) switch
        {
            (null, _) => value is LocalizedString text ? text.LocalizedValue ?? "" : data.Context.Write(value, ""),
            // Halves have to be rounded as in battle.
            ("0", not null) => data.Context.Write((int)formula, format),
            ("%", not null) => data.Context.Write((double)value * 100, FormulaPercent) + PERCENT_SIGN,
            ([.. var digits, '%'], not null) => data.Context.Write((double)value * 100, digits) + PERCENT_SIGN,
            _ => data.Context.Write(value, format),
        };
    }

    /// <summary>Highlights the results of formulas, for developers.</summary>
    private string DebugSymbol(string input) => data.Context.MarksValues ? $"<u><color=#ff00ff>{input}</color></u>" : input;

    [GeneratedRegex(@"\{([^{}]*)\}")]
    private static partial Regex Place();

    [GeneratedRegex(@"^(\d+)")]
    private static partial Regex EffectShorthand();
}
