using System.Globalization;

namespace Vantorial.Engine;

/// <summary>Where the game has its say about labels: <c>world.Provide(new …)</c>.</summary>
public class TextHooks
{
    /// <summary>The text in the player's language for a label that has a key, or null when there is none.</summary>
    public virtual string? Localize(Label label) => null;

    /// <summary>The key of a text that its scene gives without one, or null to leave it as it is.</summary>
    public virtual string? FindKey(Label label) => null;

    /// <summary>Every text passes through here on its way into a label or a field.</summary>
    public virtual string Rewrite(string text) => text;

    /// <summary>
    /// UTF-16 units of the letter that begins there, as a person sees letters. Fields move, delete and count by it.
    /// </summary>
    public virtual int LetterLength(string text, int at) => StringInfo.GetNextTextElementLength(text, at);

    /// <summary>Letters in the text, as a person counts them.</summary>
    public int CountLetters(string text)
    {
        var count = 0;
        for (var at = 0; at < text.Length; at += LetterLength(text, at)) count++;
        return count;
    }
}
