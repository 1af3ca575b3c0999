using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The effect for gems of one affinity; <see cref="AffinityID.Any"/> is for those without an effect of their own.</summary>
public sealed class AffinityFXTemplate : Component
{
    [Set] public AffinityID Affinity { get; init; }
    [Set] public required BoardFXView Template { get; init; }
}
