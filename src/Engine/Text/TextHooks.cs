using System.Globalization;

namespace Vantorial.Engine;

/// <summary>Lets the game change the texts of labels: <c>world.Provide(new …)</c>.</summary>
public class TextHooks
{
    /// <summary>Returns the localized text for a label with a key, or null if there is none.</summary>
    public virtual string? Localize(Label label) => null;

    /// <summary>Returns the localization key for a label without one, or null to keep its text.</summary>
    public virtual string? FindKey(Label label) => null;

    /// <summary>Called for every text that is set on a label or text field.</summary>
    public virtual string Rewrite(string text) => text;

    /// <summary>Returns the length of the grapheme cluster at that index, in UTF-16 units.</summary>
    public virtual int LetterLength(string text, int at) => StringInfo.GetNextTextElementLength(text, at);

    /// <summary>Returns the number of grapheme clusters.</summary>
    public int CountLetters(string text)
    {
        var count = 0;
        for (var position = 0; position < text.Length; position += LetterLength(text, position)) count++;
        return count;
    }
}
