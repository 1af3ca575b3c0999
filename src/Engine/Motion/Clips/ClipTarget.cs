namespace Vantorial.Engine;

/// <param name="Path">The path from the playing object to a descendant, or an empty string.</param>
/// <param name="Channel">The index of a vector component, or -1 for the whole value.</param>
internal sealed record ClipTarget(string Path, string Component, string Member, int Channel)
{
    public static ClipTarget Parse(string text)
    {
        var slash = text.LastIndexOf('/');
        var words = text[(slash + 1)..].Split('.');
        if (words.Length is < 2 or > 3) throw new FormatException($"\"{text}\" names no field; write path/Component.field, perhaps with .x or .a behind it");
        return new ClipTarget(slash < 0 ? "" : text[..slash], words[0], words[1], words.Length == 3 ? ChannelOf(text, words[2]) : -1);
    }

    private static int ChannelOf(string text, string name) => name switch
    {
        "x" or "r" => 0,
        "y" or "g" => 1,
        "z" or "b" => 2,
        "w" or "a" => 3,
        _ => throw new FormatException($"\"{text}\" ends with \"{name}\"; there are x, y, z, w and r, g, b, a"),
    };

    public override string ToString() => $"{(Path == "" ? "" : Path + "/")}{Component}.{Member}";
}
