using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The effect for gems of one affinity; <see cref="AffinityID.Any"/> is for those without an effect of their own.</summary>
[Owned]
public sealed class AffinityFXTemplate
{
    [Set] public AffinityID Affinity { get; init; }
    [Set] public required BoardFXView Template { get; init; }
}

/// <summary>The place of each affinity beside the board.</summary>
[Owned]
public sealed class AffinityIDObject
{
    [Set] public AffinityID Affinity { get; init; }
    [Set] public required SceneObject Object { get; init; }
}
