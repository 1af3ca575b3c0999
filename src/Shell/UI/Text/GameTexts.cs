using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Translates labels and text fields, and treats an emoji as one character.</summary>
public sealed class GameTexts : TextHooks
{
    private readonly Dictionary<string, string?> _keys = [];

    public override string? Localize(Label label)
    {
        var texts = LocalizationManager.Instance;
        if (texts.TryGet(label.Key!, out var text)) return text;
        // Missing translations of literal texts are reported by the content checker instead.
        if (texts.Data is not null && !label.Key!.All(char.IsAsciiHexDigitLower))
            World.Current.Log.Warning($"Localization is missing english '{label.SceneText}' key '{label.Key}' in object '{label.Object.Path}' ");
        return null;
    }

    /// <summary>
    /// English texts in scenes are looked up by their digest. Texts from players and plain numbers are not
    /// translated.
    /// </summary>
    public override string? FindKey(Label label) => label.Rich ? GenerateLocKey(label.SceneText) : null;

    private string? GenerateLocKey(string text)
    {
        if (_keys.TryGetValue(text, out var cached)) return cached;
        return _keys[text] = LocalizedString.HasWords(text) ? Util.MD5HexDigest(text) : null;
    }

    public override string Rewrite(string text) => TextUtil.SeqReplace(text);

    public override int LetterLength(string text, int at) => TextUtil.CharacterLength(text, at);
}
