using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The views of gems by affinity and rank, with five ranks for each of the six affinities.</summary>
public sealed class GemPack : Component
{
    private const int Ranks = 5;

    /// <summary>The templates by rank.</summary>
    [Set] public required SceneObject[] Fire { get; init; }
    [Set] public required SceneObject[] Earth { get; init; }
    [Set] public required SceneObject[] Water { get; init; }
    [Set] public required SceneObject[] Light { get; init; }
    [Set] public required SceneObject[] Dark { get; init; }
    [Set] public required SceneObject[] Health { get; init; }

    public SceneObject GetGem(BoardGem gem) => GetGem(gem.BaseAffinity, gem.GemType.Rank);

    /// <summary>Affinities without templates get those of a random other one.</summary>
    public SceneObject GetGem(AffinityID affinity, int rank)
    {
        if (affinity is < AffinityID.Fire or > AffinityID.Health) affinity = (AffinityID)World.Random.Next((int)AffinityID.Fire, (int)AffinityID.Health);
        return TemplatesOf(affinity)[Math.Clamp(rank, 0, Ranks - 1)];
    }

    public void ForEachTemplate(Action<SceneObject> action)
    {
        for (var affinity = AffinityID.Fire; affinity <= AffinityID.Health; affinity++)
            foreach (var template in TemplatesOf(affinity)) action(template);
    }

    private SceneObject[] TemplatesOf(AffinityID affinity) => affinity switch
    {
        AffinityID.Fire => Fire,
        AffinityID.Earth => Earth,
        AffinityID.Water => Water,
        AffinityID.Light => Light,
        AffinityID.Dark => Dark,
        _ => Health,
    };
}
