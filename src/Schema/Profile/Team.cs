using System.Runtime.InteropServices;
using QV.Config;

namespace QV.Profile;

/// <summary>A team of five heroes, the first of which is the leader, and their relics, the last of which is the gambit.</summary>
public partial class Team
{
    public const int LeaderIndex = 0;
    public const int HeroCount = 5;

    /// <summary>Includes the slot of the gambit, which is the last one.</summary>
    public const int RelicCount = 6;

    internal const int HashSeed = 100;

    public static IReadOnlyList<int> Positions { get; } = [.. Enumerable.Range(0, HeroCount)];

    // Hashes of the ids, only to detect changes.
    public int HeroHash { get; private set; }
    public int RelicHash { get; private set; }
    public int TeamHash { get; private set; }

    /// <summary>Whether the team is shown with its defender skills.</summary>
    public bool DefenderTeam { get; set; }

    public bool EmptyHeroes => GetEquippedHeroCount() == 0;

    public bool EmptyRelics => GetEquippedRelicCount() == 0;

    public void Setup()
    {
        (HeroHash, RelicHash) = (Hash(HeroIds), Hash(RelicIds));
        TeamHash = RelicHash ^ HeroHash;
    }

    /// <summary>Copies the references to the other team's lists, so both teams share later changes.</summary>
    public void ApplyTeam(Team team) => (TeamHash, HeroIds, RelicIds) = (team.TeamHash, team.HeroIds, team.RelicIds);

    public Team Clone() => new(TeamIndex, Display, [.. HeroIds], [.. RelicIds]);

    public void ChangeName(string newName) => Display = newName;

    // --- Slots. Ids that the owner doesn't have count as empty slots.

    public int GetEquippedHeroCount() => HeroIds.Count(id => !Player.IsStringValueEmpty(id));

    public int GetEquippedRelicCount() => RelicIds.Count(id => !Player.IsStringValueEmpty(id));

    public int GetEquippedPositionForHero(Hero hero) => HeroIds.IndexOf(hero.HeroId);

    public int GetEquippedPositionForRelic(Relic? relic) => relic is null ? -1 : RelicIds.IndexOf(relic.RelicId);

    public Hero? GetHeroAt(int position, OrderedMap<string, Hero> heroes) => At(HeroIds, position, heroes);

    public Hero? GetLeaderHero(OrderedMap<string, Hero> heroes) => GetHeroAt(LeaderIndex, heroes);

    public Relic? GetRelicAt(int position, OrderedMap<string, Relic> relics) => At(RelicIds, position, relics);

    /// <summary>Returns the hero of each slot, or null for empty ones.</summary>
    public List<Hero?> GetHeroes(OrderedMap<string, Hero> heroes) => [.. Positions.Select(position => GetHeroAt(position, heroes))];

    public List<Hero> GetEquippedHeroes(OrderedMap<string, Hero> heroes) => [.. GetHeroes(heroes).OfType<Hero>()];

    public List<Relic?> GetRelics(OrderedMap<string, Relic> relics) => [.. RelicIds.Select((_, position) => GetRelicAt(position, relics))];

    public List<Relic> GetEquippedRelics(OrderedMap<string, Relic> relics) => [.. GetRelics(relics).OfType<Relic>()];

    // --- Statistics

    public long ComputeTeamAttackForAffinity(AffinityID affinity, OrderedMap<string, Hero> heroes) =>
        GetEquippedHeroes(heroes).Where(hero => hero.ConfigHero.AffinityId == affinity).Sum(hero => hero.Attack);

    public long ComputeTeamRecovery(OrderedMap<string, Hero> heroes) => GetEquippedHeroes(heroes).Sum(hero => hero.Recovery);

    /// <summary>Returns the power of a player's team with its relics, whether or not they affect its heroes, and the given scrolls.</summary>
    public double ComputeTeamPower(Player player, IReadOnlyCollection<Scroll>? scrollsList) =>
        GetEquippedHeroes(player.Heroes ?? []).Sum(static hero => (double)hero.Power)
        + GetEquippedRelics(player.Relics ?? []).Sum(static relic => (double)relic.DisplayPower)
        + (scrollsList?.Sum(static scroll => (double)scroll.DisplayPower) ?? 0);

    /// <summary>Whether one of the team's heroes can counter the hero's defender skills. The team must belong to the signed-in player.</summary>
    public bool HasHeroCounter(Hero hero, List<Relic> relics)
    {
        var equipped = GetEquippedHeroes(hero.Live?.Heroes ?? []);
        return hero.IntelUiSkills(relics).Any(skill => skill.FilterHeroesWithCounters(equipped).Count > 0);
    }

    // --- Changes. Invalid slots are ignored.

    public void Equip(Hero ownedHero, int teamPosition)
    {
        if (teamPosition < HeroIds.Count) HeroIds[teamPosition] = ownedHero.HeroId;
    }

    /// <summary>The list of relics grows as needed.</summary>
    public void Equip(Relic ownedRelic, int teamPosition)
    {
        if (teamPosition >= RelicCount) return;
        if (teamPosition < RelicIds.Count) RelicIds[teamPosition] = ownedRelic.RelicId;
        else RelicIds.Add(ownedRelic.RelicId);
    }

    public void Equip(Relic ownedGambit) => Equip(ownedGambit, RelicCount - 1);

    public void Unequip(Hero hero) => Clear(HeroIds, GetEquippedPositionForHero(hero));

    public void Unequip(Relic relic) => Clear(RelicIds, GetEquippedPositionForRelic(relic));

    public void UnequipHeroes() => ClearAll(HeroIds);

    public void UnequipRelics() => ClearAll(RelicIds);

    private static T? At<T>(List<string> ids, int position, OrderedMap<string, T> owned) where T : class =>
        position < ids.Count && !Player.IsStringValueEmpty(ids[position]) ? owned.GetValueOrDefault(ids[position]) : null;

    private static void Clear(List<string> ids, int position)
    {
        if (position >= 0) ids[position] = ProfileConstants.EmptyString;
    }

    private static void ClearAll(List<string> ids) => CollectionsMarshal.AsSpan(ids).Fill(ProfileConstants.EmptyString);

    private static int Hash(List<string> ids)
    {
        var hash = HashSeed;
        foreach (var id in ids) hash ^= id.GetHashCode();
        return hash;
    }
}
