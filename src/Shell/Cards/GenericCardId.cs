using System.Globalization;
using QV.Config;

namespace QV;

/// <summary>
/// The text form of one item and its amount: "gift/lantern/3". For heroes and relics the amount is the level, counted
/// from 1, and heroes can add their awakening: "hero/r1_dark_moth/12:2". A fourth part replaces the amount on the
/// card.
/// </summary>
public readonly record struct GenericCardId(LootItemType Kind, string Id, long Amount, int Awakening, string? Label)
{
    /// <param name="text">May begin with a "*", which some lists prepend to their ids.</param>
    /// <returns>An id of the kind Nothing if the text names no item.</returns>
    public static GenericCardId Parse(string text)
    {
        if (text.TrimStart('*').Split('/') is not [var word, var id, var number, .. var rest]) return default;
        var numbers = number.Split(':');
        if (!Enum.TryParse<LootItemType>(word.Split(':')[0], ignoreCase: true, out var kind) || char.IsAsciiDigit(word.FirstOrDefault())
            || !long.TryParse(numbers[0], NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out var amount)) return default;
        _ = int.TryParse(numbers.ElementAtOrDefault(1), NumberStyles.None, CultureInfo.InvariantCulture, out var awakening);
        return new(kind, id, amount, awakening, rest.FirstOrDefault());
    }

    /// <summary>The level of a hero or relic, counted from 0 as everywhere else.</summary>
    public int Level => (int)Math.Max(0, Amount - 1);
}
