using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Text;

namespace Quorvik.Ostrim;

/// <summary>
/// Writes records as compact JSON, whose keys are sorted without regard to case, and reads them again. Thread-safe.
/// </summary>
/// <param name="target">Members that are hidden from this target are not written.</param>
/// <param name="log">Gets a warning for each key that a record doesn't know.</param>
internal sealed class JsonSerializer(string target, IJsonConverter? converter = null, OstrimLog? log = null)
{
    public const string Wire = "tallix", Persistence = "persistence", LogText = "log";

    private const string TypeInfoPropertyName = "@type";

    private readonly ConcurrentDictionary<Type, Member[]> _members = new();

    /// <summary>Whether records begin with the name of their type, and leave out what is null.</summary>
    public bool UseTypeInfo { get; init; }

    private sealed record Member(string Name, PropertyInfo Property, bool IsWritten);

    public string Serialize(object? value)
    {
        using var writer = new StringWriter(CultureInfo.InvariantCulture);
        Write(writer, value);
        return writer.ToString();
    }

    /// <summary>Returns the JSON text in UTF-8, after a byte-order mark.</summary>
    public byte[] SerializeBytes(object? value) => [.. Encoding.UTF8.Preamble, .. Encoding.UTF8.GetBytes(Serialize(value))];

    public T? Deserialize<T>(string text) => (T?)Deserialize(JsonParser.Parse(text), typeof(T));

    /// <summary>Maps parsed JSON onto a type. Keys without a member are skipped.</summary>
    public object? Deserialize(object? value, Type type)
    {
        if (value is null) return null;
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type.IsInstanceOfType(value)) return value;
        switch (value)
        {
            case Dictionary<string, object?> members when converter?.CanConvert(type) == true: return converter.ConvertToObject(members, this);
            case Dictionary<string, object?> members:
                return ReadRecord(members, type);
            case List<object?> items when (type.GetElementType() ?? type.GenericTypeArguments.FirstOrDefault()) is { } element:
                var all = Array.CreateInstance(element, items.Count);
                for (var i = 0; i < items.Count; i++) all.SetValue(Deserialize(items[i], element), i);
                return type.IsArray ? all : Activator.CreateInstance(type, all);
            case var single when type.IsArray || (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>)):
                return Deserialize(new List<object?> { single }, type);
            case var name when type.IsEnum: return Enum.Parse(type, string.Create(CultureInfo.InvariantCulture, $"{name}"), ignoreCase: true);
            default: return Convert.ChangeType(value, type, CultureInfo.InvariantCulture);
        }
    }

    private object ReadRecord(Dictionary<string, object?> values, Type type)
    {
        var record = Activator.CreateInstance(type, nonPublic: true)!;
        var members = MembersOf(type);
        foreach (var (key, value) in values)
        {
            if (Array.Find(members, member => member.Name == key && member.Property.CanWrite)?.Property is { } property)
                property.SetValue(record, Deserialize(value, property.PropertyType));
            else log?.Warn("Could not map key: '{0}' to a member of type: {1}", key, type.Name);
        }
        return record;
    }

    public void Write(TextWriter writer, object? value)
    {
        switch (value)
        {
            case null: writer.Write("null"); break;
            case var special when converter?.CanConvert(special.GetType()) == true: converter.ConvertToJson(writer, special, this); break;
            case string text: WriteText(writer, text); break;
            case bool flag: writer.Write(flag ? "true" : "false"); break;
            case float number: Write(writer, double.Parse(number.ToString(CultureInfo.InvariantCulture), CultureInfo.InvariantCulture)); break;
            case double number: writer.Write(double.IsFinite(number) ? Shortest(number) : "null"); break;
            case DateTime time:
                writer.Write(string.Create(CultureInfo.InvariantCulture, $"\"\\/Date({new DateTimeOffset(time).ToUnixTimeMilliseconds()})\\/\""));
                break;
            case Enum or char or Guid or Uri: WriteText(writer, $"{value}"); break;
            case IDictionary map:
                WriteMembers(writer, map.Keys.Cast<object>().Select(key => ($"{key}", map[key])).OrderBy(static entry => entry.Item1,
                    StringComparer.OrdinalIgnoreCase));
                break;
            case IEnumerable items: WriteItems(writer, items); break;
            case IFormattable number when value is decimal || value.GetType().IsPrimitive:
                writer.Write(number.ToString(null, CultureInfo.InvariantCulture));
                break;
            default:
                var members = MembersOf(value.GetType()).Where(static member => member.IsWritten)
                    .Select(member => (member.Name, member.Property.GetValue(value)));
                WriteMembers(writer, UseTypeInfo
                    ? members.Where(static member => member.Item2 is not null).Prepend((TypeInfoPropertyName, value.GetType().Name)) : members);
                break;
        }
    }

    private void WriteItems(TextWriter writer, IEnumerable items)
    {
        var separator = "[";
        foreach (var item in items)
        {
            writer.Write(separator);
            Write(writer, item);
            separator = ",";
        }
        writer.Write(separator == "[" ? "[]" : "]");
    }

    private void WriteMembers(TextWriter writer, IEnumerable<(string Name, object? Value)> members)
    {
        var separator = "{";
        foreach (var (name, value) in members)
        {
            writer.Write(separator);
            WriteText(writer, name);
            writer.Write(':');
            Write(writer, value);
            separator = ",";
        }
        writer.Write(separator == "{" ? "{}" : "}");
    }

    private static void WriteText(TextWriter writer, string text)
    {
        writer.Write('"');
        foreach (var character in text)
        {
            if (character is >= ' ' and not ('"' or '\\')) writer.Write(character);
            else writer.Write(Escape(character));
        }
        writer.Write('"');
    }

    private static string Escape(char character) => character switch
    {
        '\b' => "\\b",
        '\t' => "\\t",
        '\n' => "\\n",
        '\f' => "\\f",
        '\r' => "\\r",
        < ' ' => string.Create(CultureInfo.InvariantCulture, $"\\u{(int)character:X4}"),
        _ => $"\\{character}",
    };

    /// <summary>
    /// Returns 15 digits if they suffice, else 17. There is always a point before an exponent, since <see cref="JsonParser"/> reads numbers without
    /// one as whole numbers.
    /// </summary>
    private static string Shortest(double number)
    {
        var text = number.ToString("G15", CultureInfo.InvariantCulture);
        if (!double.Parse(text, CultureInfo.InvariantCulture).Equals(number)) text = number.ToString("G17", CultureInfo.InvariantCulture);
        return text.Contains('.') ? text : text.Replace("E", ".0E", StringComparison.Ordinal);
    }

    private Member[] MembersOf(Type type) => _members.GetOrAdd(type, record =>
        [.. record.GetProperties(BindingFlags.Instance | BindingFlags.Public).Where(static property => property.GetIndexParameters().Length == 0)
            .Select(property => new Member(
                property.GetCustomAttribute<JsonPropertyAttribute>()?.Name ?? $"{char.ToLowerInvariant(property.Name[0])}{property.Name[1..]}", property,
                !property.GetCustomAttributes<JsonIgnoreAttribute>().Any(hidden => hidden.Target == target)))
            .OrderBy(static member => member.Name, StringComparer.OrdinalIgnoreCase)]);
}
