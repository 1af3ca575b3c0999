namespace QV.Config;

public partial class GearTarget
{
    private const int Everybody = 0;

    /// <summary>Whether gear for this target works on somebody of that affinity and those hero types.</summary>
    public bool Admits(AffinityID affinity, IReadOnlySet<int> heroTypes) => Id == Everybody || Type switch
    {
        GearTargetType.Affinity => (AffinityID)Id == affinity,
        GearTargetType.HeroType => heroTypes.Contains(Id),
        _ => true,
    };
}
