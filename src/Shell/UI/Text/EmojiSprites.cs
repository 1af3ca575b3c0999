using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>
/// The pictures of emoji, named by their code points. If there is none, the fonts are tried, and then a question mark
/// is shown.
/// </summary>
public sealed class EmojiSprites : TextSprites
{
    private const string Unknown = "fffd";

    private readonly Dictionary<string, Picture?> _found = [];

    public override Picture? FindSprite(string name)
    {
        if (_found.TryGetValue(name, out var cached)) return cached;
        var assets = World.Current.Service<Assets>();
        var path = $"pictures/emoji/{name}";
        var isName = name.Length > 0 && name.All(static letter => char.IsAsciiHexDigitLower(letter) || letter == '-');
        return _found[name] = isName && assets.FindFile(path + ".svg") is not null ? assets.Get<Picture>(path) : null;
    }

    public override (Picture? Picture, int Length) FindEmoji(string text, int at)
    {
        var (key, length) = TextUtil.EmojiAt(text, at);
        if (key == "") return default;
        var picture = FindSprite(key) ?? FindSprite(WithoutTone(key));
        if (picture is null && !World.Current.Service<Fonts>().CanShow(text.Substring(at, length))) picture = FindSprite(Unknown);
        return picture is null ? default : (picture, length);
    }

    /// <summary>Falls back to the default skin tone.</summary>
    private static string WithoutTone(string key) => key.IndexOf("-1f3f", StringComparison.Ordinal) is > 0 and var at ? key.Remove(at, 6) : key;
}
