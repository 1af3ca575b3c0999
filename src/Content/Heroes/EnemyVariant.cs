using System.Globalization;

namespace QV.Content;

/// <summary>
/// An enemy with the health, attack and defence of a higher or lower level than the one that players see. So the levels of
/// the campaign can rise steadily, whatever the enemies of a mission can do.
/// </summary>
/// <param name="Enemy">The id of the enemy.</param>
/// <param name="Shift">The difference between the two levels.</param>
internal readonly record struct EnemyVariant(string Enemy, int Shift)
{
    /// <summary>The id in the configuration: that of the enemy, if both levels are the same.</summary>
    public string Id => Shift == 0 ? Enemy : string.Create(CultureInfo.InvariantCulture, $"{Enemy}{Shift:+0;-0}");

    public static EnemyVariant Parse(string id)
    {
        var at = id.AsSpan().LastIndexOfAny('+', '-');
        return at < 0 ? new(id, 0) : new(id[..at], int.Parse(id.AsSpan(at), CultureInfo.InvariantCulture));
    }
}
