namespace QV.Config;

/// <summary>A relic or scroll: skills that somebody has because he carries it.</summary>
public interface IGear
{
    Skill[] Skills { get; }

    /// <summary>Where it is of use; without any it is everywhere.</summary>
    GearSituation? GearSituation { get; }

    /// <summary>Whom its skills are for.</summary>
    GearTarget? GearTarget { get; }
}
