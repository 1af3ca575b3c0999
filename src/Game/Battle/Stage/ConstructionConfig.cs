using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What an enemy's card and figure are built from.</summary>
public sealed record ConstructionConfig
{
    public required BattleEnemyView EnemyView { get; init; }
    public required AffinityID Affinity { get; init; }

    /// <summary>The width that the figure can take up, in units of the stage.</summary>
    public required float Room { get; init; }

    public FigureData? SkeletonData { get; init; }

    /// <summary>What is darker burns sooner.</summary>
    public Picture? HeroBurnMap { get; init; }

    /// <summary>Plays while the card burns.</summary>
    public ObjectTemplate? CardToHeroFxTemplate { get; init; }

    /// <summary>Its outermost object has a <see cref="MonsterFXView"/>, like that of the ambient effect.</summary>
    public ObjectTemplate? EnemyFxTemplate { get; init; }

    public ObjectTemplate? AmbientFxTemplate { get; init; }
    public ObjectTemplate? DeathFxTemplate { get; init; }

    /// <summary>How fast the figure moves; 1 is as drawn.</summary>
    public float AnimSpeed { get; init; } = 1;
}
