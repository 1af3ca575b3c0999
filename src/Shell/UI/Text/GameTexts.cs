using QV.Config;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV;

/// <summary>Labels and fields speak the player's language, and see an emoji as one letter.</summary>
public sealed class GameTexts : TextHooks
{
    private readonly Dictionary<string, string?> _keys = [];

    public override string? Localize(Label label)
    {
        var texts = LocalizationManager.Instance;
        if (texts.TryGet(label.Key!, out var text)) return text;
        // Which words without a key of their own lack a translation is told by the content's check.
        if (texts.Data is not null && !label.Key!.All(char.IsAsciiHexDigitLower))
            World.Current.Log.Warning($"Localization is missing english '{label.SceneText}' key '{label.Key}' in object '{label.Object.Path}' ");
        return null;
    }

    /// <summary>What scenes say in English is looked up by its digest. What players write, and bare numbers, never are.</summary>
    public override string? FindKey(Label label) => label.Rich ? GenerateLocKey(label.SceneText) : null;

    private string? GenerateLocKey(string text)
    {
        if (_keys.TryGetValue(text, out var known)) return known;
        return _keys[text] = LocalizedString.HasWords(text) ? Util.MD5HexDigest(text) : null;
    }

    public override string Rewrite(string text) => TextUtil.SeqReplace(text);

    public override int LetterLength(string text, int at) => TextUtil.CharacterLength(text, at);
}
