using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Gives the drawable or label beside it the material of an affinity. Effects of skills send it the affinity of the attack.</summary>
public sealed class AffinityRendererMaterial : Component
{
    [Set] public List<AffinityMaterial> Materials { get; init; } = [];

    /// <summary>Whether to copy the material for the drawable, so that changes don't affect others.</summary>
    [Set] public bool Instantiate { get; init; } = true;

    /// <summary>Does nothing for affinities without a material.</summary>
    public void SetAffinityMaterial(AffinityID affinity)
    {
        if (Get<Drawable>() is not { } drawable || Materials.Find(entry => entry.Affinity == affinity) is not { } match) return;
        drawable.Material = Instantiate ? match.Material.Copy() : match.Material;
    }
}

[Owned]
public sealed class AffinityMaterial
{
    [Set] public AffinityID Affinity { get; init; }
    [Set] public required Material Material { get; init; }
}
