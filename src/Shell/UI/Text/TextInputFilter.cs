using System.Text;
using System.Text.RegularExpressions;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Filters text input that other players will see: removes markup and characters that can't be displayed, and joins lines with spaces.
/// </summary>
public static partial class TextInputFilter
{
    /// <summary>Removes emoji too, for names, tags and searches.</summary>
    public static string ValidateInput(string input) => Filter(input, allowsEmoji: false);

    /// <summary>Keeps emoji, for chats.</summary>
    public static string ValidateInputAllowEmoji(string input) => Filter(input, allowsEmoji: true);

    /// <summary>Matches from the first to the last bracket of a line.</summary>
    [GeneratedRegex("<.*>")]
    private static partial Regex Tags();

    private static string Filter(string input, bool allowsEmoji)
    {
        var fonts = World.Current.Service<Fonts>();
        var runes = Tags().Replace(TextUtil.SeqReplace(input), "").Replace('\n', ' ').EnumerateRunes().ToArray();
        var clean = new StringBuilder(input.Length);
        for (var i = 0; i < runes.Length && runes[i].Value != 0; i++)
        {
            var c = runes[i].Value;
            if (IsPartOfEmoji(c, i + 1 < runes.Length ? runes[i + 1].Value : 0)
                ? allowsEmoji
                : TextUtil.IsHangulSyllable(c) || (runes[i].IsBmp && fonts.Has(c)))
                clean.Append(runes[i].ToString());
        }
        return clean.ToString();
    }

    private static bool IsPartOfEmoji(int c, int next) =>
        TextUtil.IsEmoji(c, 0) || TextUtil.IsEmojiVariant(c, next) || TextUtil.IsFitzpat(c) || TextUtil.IsRIS(c) || TextUtil.IsVS(c) || TextUtil.IsZWJ(c);
}
