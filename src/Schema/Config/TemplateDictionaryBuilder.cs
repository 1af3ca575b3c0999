using System.Collections;
using QV.Wire;

namespace QV.Config;

/// <summary>
/// Converts a record to a dictionary of values for its text templates: "display", "skillEffects[0].turns". Integers
/// become doubles, formulas stay formulas; affinities, hero types and skill types are replaced by their names.
/// </summary>
public sealed class TemplateDictionaryBuilder
{
    private readonly Data _data;
    private readonly Dictionary<string, object> _dictionary = [];

    private TemplateDictionaryBuilder(Data data) => _data = data;

    public static Dictionary<string, object> BuildDictionary(Data data, Record record)
    {
        var builder = new TemplateDictionaryBuilder(data);
        builder.AddMembers("", record);
        return builder._dictionary;
    }

    private void AddMembers(string path, Record record)
    {
        foreach (var field in record.Shape.Fields)
        {
            if (!record.IsSet(field.Member)) continue;
            var value = record[field.Member]!;
            Add(path.Length == 0 ? field.Wire : $"{path}.{field.Wire}", record is SkillEffect ? NameOf(field.Wire, value) : value);
        }
    }

    private void Add(string path, object? value)
    {
        switch (value)
        {
            case string or bool or sbyte or double or LocalizedString:
                _dictionary[path] = value;
                break;
            case short or int or long or Enum:
                _dictionary[path] = Convert.ToDouble(value);
                break;
            case Expression formula:
                _dictionary[path] = formula.Compile(_data.SharedExpressionContext);
                // All terms share their entries, such as "value.constant"; the last one remains.
                foreach (var term in formula.Terms) AddMembers(path, term);
                break;
            case Record record:
                AddMembers(path, record);
                break;
            case IDictionary map:
                foreach (DictionaryEntry entry in map) Add($"{path}[{entry.Key}]", entry.Value);
                break;
            case IList list and not byte[]:
                for (var i = 0; i < list.Count; i++) Add($"{path}[{i}]", list[i]);
                break;
        }
    }

    /// <summary>Returns the displayed name, or null for "any affinity".</summary>
    private object? NameOf(string field, object value) => (field, value) switch
    {
        ("source" or "affinity", AffinityID.Any) => null,
        ("source" or "affinity", AffinityID id) => _data.Affinities.GetValueOrDefault(id)?.Display ?? (object)id.ToString(),
        ("hero", int id) => _data.HeroTypes.GetValueOrDefault(id)?.Display ?? (object)$"{id}",
        ("skill", string id) => _data.SkillTypes.GetValueOrDefault(id)?.Display ?? (object)id,
        _ => value,
    };
}
