using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Numerics;
using System.Reflection;

namespace Vantorial.Engine;

/// <summary>Converts the text of an attribute to any type that a member can have.</summary>
internal static class ValueReader
{
    private delegate object? Reader(string text);

    private static readonly ConcurrentDictionary<Type, Reader?> Readers = new()
    {
        [typeof(string)] = static text => text,
        [typeof(bool)] = static text => text switch { "true" => true, "false" => false, _ => throw new FormatException("write true or false") },
        [typeof(Color)] = static text => Color.Parse(text),
        [typeof(Vector2)] = static text => Numbers(text, 2) is var n ? new Vector2(n[0], n[^1]) : default,
        [typeof(Vector3)] = static text => Numbers(text, 2, 3) is var n ? new Vector3(n[0], n[1], n.Length > 2 ? n[2] : 0) : default,
        [typeof(Vector4)] = static text => Numbers(text, 4) is var n ? new Vector4(n[0], n[1], n[2], n[3]) : default,
        [typeof(Box)] = static text => Numbers(text, 4) is var n ? new Box(n[0], n[1], n[2], n[3]) : default,
        [typeof(Insets)] = static text => ReadInsets(text),
        [typeof(Quaternion)] = static text => Numbers(text, 1, 3) is var n ? Turn(n) : default,
        [typeof(Gradient)] = static text => ReadGradient(text),
    };

    /// <summary>Whether text can be converted to that type.</summary>
    public static bool Reads(Type type) => Find(type) is not null;

    /// <exception cref="FormatException">The text is invalid. The message describes the expected format.</exception>
    public static object? Read(Type type, string text) => Find(type)!(text);

    /// <summary>Reads one number for all four sides, or left, top, right and bottom.</summary>
    public static Insets ReadInsets(string text)
    {
        var n = Numbers(text, 1, 4);
        return n.Length == 1 ? new(n[0], n[0], n[0], n[0]) : new(Left: n[0], Top: n[1], Right: n[2], Bottom: n[3]);
    }

    public static float[] Numbers(string text, params ReadOnlySpan<int> counts)
    {
        var words = text.Split([' ', ','], StringSplitOptions.RemoveEmptyEntries);
        var numbers = new float[words.Length];
        for (var i = 0; i < words.Length; i++)
            if (!float.TryParse(words[i], NumberStyles.Float, CultureInfo.InvariantCulture, out numbers[i]))
                throw new FormatException($"\"{words[i]}\" is not a number");
        return counts.Contains(words.Length) ? numbers : throw new FormatException($"write {string.Join(" or ", counts.ToArray())} numbers");
    }

    private static Reader? Find(Type type) => Readers.GetOrAdd(type, static type =>
    {
        if (Nullable.GetUnderlyingType(type) is { } inner) return Find(inner);
        if (type.IsEnum) return text => ReadEnum(type, text);
        if (type.IsArray && Find(type.GetElementType()!) is { } cell) return text => ReadArray(type.GetElementType()!, cell, text);
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>) && Find(type.GetGenericArguments()[0]) is { } item)
            return text => ReadList(type, item, text);
        var parsable = type.GetInterfaces().Any(contract => contract.IsGenericType && contract.GetGenericTypeDefinition() == typeof(IParsable<>));
        return parsable ? Parser(type) : null;
    });

    /// <summary>Returns a parser for any type that implements <see cref="IParsable{T}"/>.</summary>
    private static Reader Parser(Type type)
    {
        var make = typeof(ValueReader).GetMethod(nameof(Parse), BindingFlags.NonPublic | BindingFlags.Static)!.MakeGenericMethod(type);
        return make.CreateDelegate<Reader>();
    }

    private static object? Parse<T>(string text) where T : IParsable<T>
    {
        if (T.TryParse(text, CultureInfo.InvariantCulture, out var value)) return value;
        // Parse throws an exception that describes the error.
        return T.Parse(text, CultureInfo.InvariantCulture);
    }

    private static object ReadEnum(Type type, string text) =>
        Enum.TryParse(type, text.Replace(' ', ','), ignoreCase: true, out var value) && !char.IsAsciiDigit(text[0])
            ? value
            : throw new FormatException($"there are {string.Join(", ", Enum.GetNames(type))}");

    /// <summary>Splits at commas, or at spaces if there is no comma.</summary>
    private static string[] Split(string text) =>
        text.Split(text.Contains(',') ? ',' : ' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries);

    private static object ReadArray(Type item, Reader read, string text)
    {
        var items = Split(text);
        var array = Array.CreateInstance(item, items.Length);
        for (var i = 0; i < items.Length; i++) array.SetValue(read(items[i]), i);
        return array;
    }

    private static object ReadList(Type type, Reader read, string text)
    {
        var list = (IList)Activator.CreateInstance(type)!;
        foreach (var item in Split(text)) list.Add(read(item));
        return list;
    }

    private static Quaternion Turn(float[] degrees)
    {
        var (x, y, z) = degrees.Length == 1 ? (0, 0, degrees[0]) : (degrees[0], degrees[1], degrees[2]);
        return Quaternion.CreateFromYawPitchRoll(float.DegreesToRadians(y), float.DegreesToRadians(x), float.DegreesToRadians(z));
    }

    private static Gradient ReadGradient(string text)
    {
        var colors = Split(text).Select(color => Color.Parse(color)).ToArray();
        return colors.Length switch
        {
            1 => new(colors[0], colors[0], colors[0], colors[0]),
            2 => new(colors[0], colors[0], colors[1], colors[1]),
            4 => new(colors[0], colors[1], colors[2], colors[3]),
            _ => throw new FormatException("write one colour, two (top and bottom) or four (top left, top right, bottom left, bottom right)"),
        };
    }
}
