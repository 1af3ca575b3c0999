namespace QV.Profile;

/// <summary>The heroes and relics of the player that a list of ids names. Unknown ids are left out.</summary>
internal sealed class OwnedTeam
{
    public List<Hero> Heroes { get; } = [];
    public List<Relic> Relics { get; } = [];

    /// <summary>The strength of the team as defenders.</summary>
    public double PowerLevel { get; }

    public OwnedTeam() { }

    public OwnedTeam(Player player, IEnumerable<string> heroIds, IEnumerable<string> relicIds)
    {
        Heroes = [.. heroIds.Select(id => player.Heroes!.GetValueOrDefault(id)).OfType<Hero>()];
        Relics = [.. relicIds.Select(id => player.Relics!.GetValueOrDefault(id)).OfType<Relic>()];
        PowerLevel = Heroes.Sum(hero => hero.DefensivePower(Relics));
    }

    /// <summary>Returns the items, followed by null for the remaining slots.</summary>
    public static List<T?> InSlots<T>(List<T> items, int count) where T : class => [.. items, .. Enumerable.Repeat<T?>(null, Math.Max(0, count - items.Count))];
}
