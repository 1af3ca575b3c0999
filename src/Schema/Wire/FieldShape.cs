namespace QV.Wire;

/// <param name="Wire">The name in texts that carry names.</param>
/// <param name="Member">The name in C#.</param>
/// <param name="Kind">How it travels; enumerations are numbers.</param>
/// <param name="Type">As the schema writes it, with the full names of records and enumerations.</param>
/// <param name="Secret">Never shown in texts and dumps.</param>
/// <param name="Default">As the schema writes it.</param>
public sealed record FieldShape(int Id, string Wire, string Member, TType Kind, string Type, bool Required, bool Secret, string? Default)
{
    public const string Mask = "***";

    /// <summary>"7 required String string userName UserName", with "secret" and "= DEFAULT" behind it where they apply.</summary>
    internal static FieldShape Parse(string line)
    {
        var (words, value) = line.Split(" = ", 2) is [var before, var after] ? (before.Split(' '), after) : (line.Split(' '), null);
        return new(int.Parse(words[0]), words[4], words[5], Enum.Parse<TType>(words[2]), words[3], words[1] == "required", words.Length > 6, value);
    }
}
