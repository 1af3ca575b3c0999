namespace QV.Config;

public partial class Affinity
{
    private const string Black = "#000000";

    public static readonly LocalizedString AFFINITY_CLEAR = LocalizedString.Create("AFFINITY_CLEAR", "Clear");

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
}
