namespace QV.Config;

/// <summary>A relic or scroll, which gives skills to its owner.</summary>
public interface IGear
{
    Skill[] Skills { get; }

    /// <summary>Where the gear is active; everywhere if null.</summary>
    GearSituation? GearSituation { get; }

    /// <summary>Who is affected by the skills.</summary>
    GearTarget? GearTarget { get; }
}
