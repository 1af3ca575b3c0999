using System.Globalization;
using QV.Config;

namespace QV;

/// <summary>
/// Names one item and how much of it there is, in a line of text: "gift/lantern/3". Of heroes and relics it names the level,
/// counted from 1, and of heroes the awakening: "hero/r1_dark_moth/12:2". A fourth part replaces the amount on the card.
/// </summary>
public readonly record struct GenericCardId(LootItemType Kind, string Id, long Amount, int Awakening, string? Label)
{
    /// <param name="text">May begin with a "*", which some lists put before their ids.</param>
    /// <returns>An id of the kind Nothing for any text that names no item.</returns>
    public static GenericCardId Parse(string text)
    {
        if (text.TrimStart('*').Split('/') is not [var word, var id, var number, .. var rest]) return default;
        var numbers = number.Split(':');
        if (!Enum.TryParse<LootItemType>(word.Split(':')[0], ignoreCase: true, out var kind) || char.IsAsciiDigit(word.FirstOrDefault())
            || !long.TryParse(numbers[0], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var amount)) return default;
        _ = int.TryParse(numbers.ElementAtOrDefault(1), NumberStyles.None, CultureInfo.InvariantCulture, out var awakening);
        return new(kind, id, amount, awakening, rest.FirstOrDefault());
    }

    /// <summary>Of heroes and relics, whose levels count from 0 elsewhere.</summary>
    public int Level => (int)Math.Max(0, Amount - 1);
}
