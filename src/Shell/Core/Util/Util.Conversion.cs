using System.Collections;
using System.Globalization;
using System.Numerics;
using System.Security.Cryptography;
using System.Text;

namespace QV;

/// <summary>Converts values whose type is known only at run time, times, digests and paths.</summary>
public sealed partial class Util
{
    public static readonly DateTime EPOCH_START = DateTime.UnixEpoch;

    /// <summary>Returns negative infinity for values that are not numbers.</summary>
    public static float ObjectToFloat(object? v) => v switch
    {
        float number => number,
        int number => number,
        short number => number,
        long number => number,
        double number => (float)number,
        decimal number => (float)number,
        string text => ParseFloat(text),
        _ => float.NegativeInfinity,
    };

    public static float ParseFloat(string? text) =>
        float.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out var number)
            ? number
            : float.NegativeInfinity;

    /// <summary>Returns 0 for texts that are not numbers, and the smallest integer for other types.</summary>
    public static int ObjectToInt(object? v) => v switch
    {
        float number => (int)MathF.Round(number, MidpointRounding.ToEven),
        int number => number,
        short number => number,
        long number => unchecked((int)number),
        string text => int.TryParse(text, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : 0,
        _ => int.MinValue,
    };

    public static bool ObjectToBool(object? v) => v switch
    {
        bool truth => truth,
        string text => bool.TryParse(text, out var truth) && truth,
        _ => false,
    };

    public static Vector3 ArrayListToVector3(IList list) => new(ObjectToFloat(list[0]), ObjectToFloat(list[1]), ObjectToFloat(list[2]));

    public static Quaternion ArrayListToQuaternion(IList list) =>
        new(ObjectToFloat(list[0]), ObjectToFloat(list[1]), ObjectToFloat(list[2]), ObjectToFloat(list[3]));

    /// <summary>Copies a parsed JSON tree and converts its numbers to the types that the game uses.</summary>
    public static object? DeepRectifyJson(object? n) => n switch
    {
        IDictionary map => Rectify(map),
        IList list => Rectify(list),
        long number => unchecked((int)number),
        short number => (int)number,
        double number => (float)number,
        _ => n,
    };

    /// <summary>
    /// Merges one table into another: tables in both are merged recursively, other values are replaced.
    /// </summary>
    public static void DeepCover(Hashtable source, Hashtable dest)
    {
        foreach (DictionaryEntry entry in source)
        {
            if (entry.Value is Hashtable inner && dest[entry.Key] is Hashtable covered) DeepCover(inner, covered);
            else dest[entry.Key] = entry.Value;
        }
    }

    /// <summary>Returns the seconds since 1970, rounded.</summary>
    public static long Now() => Round((DateTime.UtcNow - EPOCH_START).TotalSeconds);

    /// <summary>The language tables use this digest as the key of literal texts.</summary>
    public static string MD5HexDigest(string text) => Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text)));

    public static string MD5HexDigest(Stream stream) => Convert.ToHexStringLower(MD5.HashData(stream));

    public static string GetRelativePath(string relativeTo, string path)
    {
        var from = new Uri(relativeTo, UriKind.Absolute);
        var relative = Uri.UnescapeDataString(from.MakeRelativeUri(new Uri(path, UriKind.Absolute)).ToString())
            .Replace(Path.AltDirectorySeparatorChar, Path.DirectorySeparatorChar);
        return relative.Contains(Path.DirectorySeparatorChar) ? relative : $".{Path.DirectorySeparatorChar}{relative}";
    }

    public static string PathCombine(params ReadOnlySpan<string> paths) => Path.Combine(paths);

    private static Hashtable Rectify(IDictionary map)
    {
        var table = new Hashtable(map.Count);
        foreach (DictionaryEntry entry in map) table[entry.Key] = DeepRectifyJson(entry.Value);
        return table;
    }

    private static ArrayList Rectify(IList list)
    {
        var items = new ArrayList(list.Count);
        foreach (var item in list) items.Add(DeepRectifyJson(item));
        return items;
    }
}
