using QV.Profile;
using QV.Server;

namespace QV.Content;

/// <summary>A part of the letters that the server sends to players.</summary>
public abstract class LetterChapter : Chapter
{
    /// <summary>Adds a letter, which the server sends with <c>player.SendLetter</c>.</summary>
    /// <param name="sender">Signs the letter. Empty if nobody does.</param>
    /// <param name="title">As in <paramref name="text"/>, {0}, {1} and so on stand for the values that are sent.</param>
    protected Letter Letter(string id, string sender, string title, string text, params Reward[] presents)
    {
        var letter = new Letter(Text(sender), Text(title), Text(text), [.. presents]);
        // The server finds the translations in the configuration for clients.
        foreach (var words in new[] { letter.Sender, letter.Title, letter.Text }) KeyOf(words.Key!, words.Value!);
        return Rules.Letters[id] = letter;
    }
}
