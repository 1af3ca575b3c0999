namespace QV;

/// <summary>What the bonus of a draw is added to.</summary>
public enum FavorType
{
    /// <summary>Levels.</summary>
    HeroEvolution,

    /// <summary>Experience.</summary>
    HeroFusion,
}
