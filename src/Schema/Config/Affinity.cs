using System.Collections.Frozen;

namespace QV.Config;

public partial class Affinity : IConfigSetup, ICardFilter, IComparable<Affinity>
{
    private const string Black = "#000000";

    public static readonly LocalizedString AFFINITY_CLEAR = LocalizedString.Create("AFFINITY_CLEAR", "Clear");

    /// <summary>Of skills that are for everybody.</summary>
    public static readonly IReadOnlySet<AffinityID> EmptySet = FrozenSet<AffinityID>.Empty;

    public Asset? IconAsset { get; private set; }

    /// <summary>
    /// Adds the affinity that neither deals nor takes damage. The lists are looked through every time: a test bucket
    /// may have put others in their place.
    /// </summary>
    public static void AddClearAffinity(Data data)
    {
        const AffinityID clear = AffinityID.Clear;
        // A configuration that describes it says all there is to say.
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
    /// <summary>Those whose gems lie on the board.</summary>
    private static readonly AffinityID[] BoardAffinities =
        [AffinityID.Dark, AffinityID.Light, AffinityID.Earth, AffinityID.Fire, AffinityID.Water, AffinityID.Health];

    private readonly Dictionary<(AffinityID Exclude, AffinityID Specific), IReadOnlySet<AffinityID>> _affinitySets = [];

    /// <summary>Above 1 the attacker is strong against the target, at 0 it does nothing.</summary>
    public float AffinityDamageMultiplierAgainst(AffinityID attacker, AffinityID target)
    {
        foreach (var relationship in AffinityRelationships[attacker])
            if (relationship.TargetAffinityId == target) return (float)relationship.DamageMultiplier;
        return 1;
    }

    /// <summary>
    /// Of which affinities a skill takes gems: a specific one, or all but the one to exclude. Boards ask for it at every
    /// search, so that each answer is made once.
    /// </summary>
    public IReadOnlySet<AffinityID> AffinitySet(AffinityID exclude, AffinityID specific)
    {
        if (_affinitySets.TryGetValue((exclude, specific), out var set)) return set;
        set = specific != AffinityID.Any ? new HashSet<AffinityID> { specific } : BoardAffinities.Where(affinity => affinity != exclude).ToHashSet();
        return _affinitySets[(exclude, specific)] = set;
    }
}
