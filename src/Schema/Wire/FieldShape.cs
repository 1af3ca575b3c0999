namespace QV.Wire;

/// <param name="Wire">The name in text formats.</param>
/// <param name="Member">The name in C#.</param>
/// <param name="Kind">The type on the wire. Enums are numbers.</param>
/// <param name="Type">The type in schema notation, with full names of records and enums.</param>
/// <param name="Secret">Whether the value is masked in texts and dumps.</param>
/// <param name="Default">The default value in schema notation.</param>
public sealed record FieldShape(int Id, string Wire, string Member, TType Kind, string Type, bool Required, bool Secret, string? Default)
{
    public const string Mask = "***";

    /// <summary>Parses "7 required String string userName UserName", optionally followed by "secret" and "= DEFAULT".</summary>
    internal static FieldShape Parse(string line)
    {
        var (words, value) = line.Split(" = ", 2) is [var before, var after] ? (before.Split(' '), after) : (line.Split(' '), null);
        return new(int.Parse(words[0]), words[4], words[5], Enum.Parse<TType>(words[2]), words[3], words[1] == "required", words.Length > 6, value);
    }
}
