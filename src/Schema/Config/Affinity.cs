using System.Collections.Frozen;

namespace QV.Config;

public partial class Affinity : IConfigSetup, ICardFilter, IComparable<Affinity>
{
    private const string Black = "#000000";

    public static readonly LocalizedString AFFINITY_CLEAR = LocalizedString.Create("AFFINITY_CLEAR", "Clear");

    /// <summary>The affinities of a skill without restrictions.</summary>
    public static readonly IReadOnlySet<AffinityID> EmptySet = FrozenSet<AffinityID>.Empty;

    public Asset? IconAsset { get; private set; }

    /// <summary>
    /// Adds the neutral affinity, which neither deals nor takes damage. Checks the tables each time, since a test
    /// bucket may have replaced them.
    /// </summary>
    public static void AddClearAffinity(Data data)
    {
        const AffinityID clear = AffinityID.Clear;
        // If the configuration defines this affinity itself, nothing is added.
        if (!data.Affinities.TryAdd(clear, new(clear, AFFINITY_CLEAR, "", Black, Black)) && !data.HasAddedClear) return;
        data.HasAddedClear = true;
        data.AffinityRelationships[clear] = [.. data.Affinities.Values.Select(target => new AffinityRelationship(clear, target.AffinityId, 0))];
        foreach (var (attacker, relationships) in data.AffinityRelationships)
            if (relationships.TrueForAll(relationship => relationship.TargetAffinityId != clear)) relationships.Add(new(attacker, clear, 0));
    }

    public void Setup(Data data) => IconAsset = Data.Link(data.Assets, IconAssetId);

    public bool MatchesHero(Profile.Hero hero) => Hero.KindOf(hero).AffinityId == AffinityId;

    public bool Equals(ICardFilter? other) => other is Affinity affinity && affinity.AffinityId == AffinityId;

    public int CompareTo(Affinity? other) => AffinityId.CompareTo(other?.AffinityId);
}

public partial class Data
{
    /// <summary>The affinities of gems on the board.</summary>
    private static readonly AffinityID[] BoardAffinities =
        [AffinityID.Dark, AffinityID.Light, AffinityID.Earth, AffinityID.Fire, AffinityID.Water, AffinityID.Health];

    private readonly Dictionary<(AffinityID Exclude, AffinityID Specific), IReadOnlySet<AffinityID>> _affinitySets = [];

    /// <summary>Returns the damage multiplier: above 1 if the attacker has an advantage, 0 for no damage.</summary>
    public float AffinityDamageMultiplierAgainst(AffinityID attacker, AffinityID target)
    {
        foreach (var relationship in AffinityRelationships[attacker])
            if (relationship.TargetAffinityId == target) return (float)relationship.DamageMultiplier;
        return 1;
    }

    /// <summary>
    /// Returns the gem affinities that a skill uses: a specific one, or all except one. Cached, since boards call this
    /// in every search.
    /// </summary>
    public IReadOnlySet<AffinityID> AffinitySet(AffinityID exclude, AffinityID specific)
    {
        if (_affinitySets.TryGetValue((exclude, specific), out var set)) return set;
        set = specific != AffinityID.Any ? new HashSet<AffinityID> { specific } : BoardAffinities.Where(affinity => affinity != exclude).ToHashSet();
        return _affinitySets[(exclude, specific)] = set;
    }
}
