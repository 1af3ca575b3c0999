namespace QV.Config;

public partial class ExperiencePotion
{
    /// <summary>Whether heroes of that affinity can drink it. Client and server use the same rule.</summary>
    public bool IsFor(AffinityID affinity) => AffinityId == AffinityID.Any || AffinityId == affinity;
}
