using System.Globalization;
using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace QV.Config;

/// <summary>A localized text: a key, and the fallback if no table contains it. Looked up on each use. Compared by key.</summary>
public partial class LocalizedString : IEquatable<LocalizedString>
{
    /// <summary>The prefix of keys that the content compiler has shortened.</summary>
    public const string TTinyRPrefix = "\u001b\u001a";

    /// <summary>The key of texts that are not localized.</summary>
    private const string Final = "__localized__";

    /// <summary>Returns the current localization table. Set once by the game.</summary>
    public static Func<ITextTable?> ActiveTexts { get; set; } = static () => null;

    public string? LocalizedValue
    {
        get
        {
            if (Key is null or Final || ActiveTexts() is not { } texts) return Value;
            if (!texts.TryGet(Key, out var text) && !Key.StartsWith(TTinyRPrefix, StringComparison.Ordinal)
                && texts.TryGet(TTinyRPrefix + Key, out text)) Key = TTinyRPrefix + Key;
            return string.IsNullOrEmpty(text) ? Value : text;
        }
    }

    public int Length => LocalizedValue?.Length ?? 0;
    public char this[int index] => LocalizedValue![index];

    public static LocalizedString Create(string key, string? value) => new() { Key = key, Value = value };

    /// <summary>Creates a text whose key is the hash of its content.</summary>
    public static LocalizedString CreateString(string text) =>
        Create(Convert.ToHexStringLower(MD5.HashData(Encoding.UTF8.GetBytes(text))), text);

    public static implicit operator string?(LocalizedString? text) => text?.LocalizedValue;

    public static string operator +(LocalizedString text, string rest) => text.LocalizedValue + rest;

    /// <summary>Whether the text contains words to translate besides markup and placeholders.</summary>
    public static bool HasWords(string? text) => text is not null && Place().Replace(text, "").Any(char.IsLetter);

    public string? ToLower() => LocalizedValue?.ToLower(CultureInfo.CurrentCulture);

    public string? ToUpper() => LocalizedValue?.ToCapitals();

    public int CompareTo(string? other) => string.Compare(LocalizedValue, other, StringComparison.CurrentCulture);

    public bool Equals(LocalizedString? other) => other is not null && other.Key == Key;

    public override bool Equals(object? other) => Equals(other as LocalizedString);

    public override int GetHashCode() => Key?.GetHashCode() ?? 0;

    public override string ToString() => LocalizedValue!;

    [GeneratedRegex(@"\{(?![^{}]*:plural\()[^{}]*\}|<[^<>]*>")]
    private static partial Regex Place();
}
