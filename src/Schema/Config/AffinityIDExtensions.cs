namespace QV.Config;

public static class AffinityIDExtensions
{
    /// <summary>Returns the affinity that beats this one, or the same one if there is none.</summary>
    public static AffinityID Weakness(this AffinityID affinity) => affinity switch
    {
        AffinityID.Fire => AffinityID.Water,
        AffinityID.Earth => AffinityID.Fire,
        AffinityID.Water => AffinityID.Earth,
        AffinityID.Light => AffinityID.Dark,
        AffinityID.Dark => AffinityID.Light,
        _ => affinity,
    };

    /// <summary>Returns the affinity that this one beats, or the same one if there is none.</summary>
    public static AffinityID Strength(this AffinityID affinity) => affinity switch
    {
        AffinityID.Fire => AffinityID.Earth,
        AffinityID.Earth => AffinityID.Water,
        AffinityID.Water => AffinityID.Fire,
        _ => affinity,
    };
}
