using System.Collections;
using System.Globalization;
using System.Text.RegularExpressions;
using QV.Config;
using QV.Wire;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>
/// Parses triggers and effects such as "TurnEnd, HealthPercentLess(0.33)" and "Damage(ATK * 2, count=3)". The main
/// argument has no name, all others are named. Numbers may be formulas.
/// </summary>
public static partial class Shorthand
{
    /// <exception cref="FormatException">The text is invalid.</exception>
    public static List<SkillTrigger> Triggers(string text) =>
        [.. Split(text).Select(word =>
            Read(word, (SkillTriggerType type) => new SkillTrigger(type), ConfigConstants.SkillTriggerType_Defaults.GetValueOrDefault))];

    /// <inheritdoc cref="Triggers"/>
    public static List<EnemySkillTrigger> EnemyTriggers(string text) =>
        [.. Split(text).Select(word =>
            Read(word, (EnemySkillTriggerType type) => new EnemySkillTrigger(type), ConfigConstants.EnemySkillTriggerType_Defaults.GetValueOrDefault))];

    /// <inheritdoc cref="Triggers"/>
    public static SkillEffect Effect(string text) => Read(text, (SkillEffectType type) => new SkillEffect(type), type =>
        ConfigConstants.SkillEffectType_Defaults.GetValueOrDefault(type)
        // Some types have their main field only in the other table.
        ?? ConfigConstants.SkillEffect_Constraints.GetValueOrDefault(type)?.SelectMany(constraint => constraint.Fields!)
            .FirstOrDefault(field => field.IsDefault)?.Field.ToString());

    private static T Read<T, TWord>(string text, Func<TWord, T> make, Func<TWord, string?> mainFieldOf) where T : Record where TWord : struct, Enum
    {
        if (Word().Match(text) is not { Success: true } parts) throw new FormatException($"\"{text}\" is not a word with its brackets");
        var name = parts.Groups["name"].Value;
        if (!Enum.TryParse(name, out TWord word)) throw new FormatException($"there is no {name}{Guess.For(name, Enum.GetNames<TWord>())}");
        var record = make(word);
        var assigned = new HashSet<string>();
        foreach (var value in Split(parts.Groups["values"].Value))
        {
            if (Named().Match(value) is { Success: true } named) Set(named.Groups["name"].Value, named.Groups["value"].Value);
            else Set(mainFieldOf(word) ?? throw new FormatException($"{name} has to be told what {value} is"), value);
        }
        return record;

        void Set(string wire, string value)
        {
            var field = record.Shape.Fields.FirstOrDefault(field => field.Wire.Equals(wire, StringComparison.OrdinalIgnoreCase))
                ?? throw new FormatException($"{name} can't take {wire}{Guess.For(wire, record.Shape.Fields.Select(field => field.Wire))}");
            var type = record.GetType().GetProperty(field.Member)!.PropertyType;
            if (type.IsAssignableTo(typeof(IList)))
                ((IList)(record[field.Member] ??= Activator.CreateInstance(type)!)).Add(ValueOf(value, type.GenericTypeArguments[0]));
            else record[field.Member] = assigned.Add(field.Wire) ? ValueOf(value, type) : throw new FormatException($"{name} takes one {field.Wire} alone");
        }
    }

    private static object ValueOf(string text, Type type) =>
        type == typeof(Expression) ? Formula.Parse(text)
        : type == typeof(LocalizedString) ? LocalizedString.CreateString(text)
        : !type.IsEnum ? Convert.ChangeType(text, type, CultureInfo.InvariantCulture)
        : Enum.TryParse(type, text, out var value) ? value
        : throw new FormatException($"there is no {type.Name} {text}{Guess.For(text, Enum.GetNames(type))}");

    /// <summary>Splits a text at commas outside of brackets.</summary>
    private static IEnumerable<string> Split(string text)
    {
        var (from, open) = (0, 0);
        for (var at = 0; at < text.Length; at++)
        {
            open += text[at] switch { '(' => 1, ')' => -1, _ => 0 };
            if (text[at] != ',' || open > 0) continue;
            yield return text[from..at].Trim();
            from = at + 1;
        }
        if (from < text.Length) yield return text[from..].Trim();
    }

    [GeneratedRegex(@"^(?<name>\w+)(\((?<values>.*)\))?$")]
    private static partial Regex Word();

    [GeneratedRegex(@"^(?<name>\w+)\s*=\s*(?<value>.*)$")]
    private static partial Regex Named();
}
