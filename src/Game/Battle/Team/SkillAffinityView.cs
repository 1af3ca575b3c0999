using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of an effect that only skills of certain affinities show.</summary>
public sealed class SkillAffinityView : Component
{
    [Set] public AffinityID Affinity { get; init; }
    [Set] public AffinityID[] AlsoAffinities { get; init; } = [];

    public void SetAffinity(AffinityID affinity) => Object.Active = affinity == Affinity || AlsoAffinities.Contains(affinity);

    protected override void OnCreated()
    {
        if (AlsoAffinities.Append(Affinity).Any(IsRelative)) throw new InvalidOperationException("SkillAffinityView can only enable on elemental affinities.");
    }

    private static bool IsRelative(AffinityID affinity) =>
        affinity is AffinityID.Clear or AffinityID.Owner or AffinityID.OwnerWeakness or AffinityID.OwnerStrength
        or AffinityID.Target or AffinityID.TargetWeakness or AffinityID.TargetStrength or AffinityID.Skill;
}
