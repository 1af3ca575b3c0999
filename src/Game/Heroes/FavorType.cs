namespace QV;

/// <summary>What the draws of a fortune teller add to.</summary>
public enum FavorType
{
    /// <summary>Levels.</summary>
    HeroEvolution,

    /// <summary>Experience.</summary>
    HeroFusion,
}
