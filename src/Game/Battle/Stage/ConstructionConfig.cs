using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The assets of an enemy's card and figure.</summary>
public sealed record ConstructionConfig
{
    public required BattleEnemyView EnemyView { get; init; }
    public required AffinityID Affinity { get; init; }

    /// <summary>The width that the figure can take up, in units of the stage.</summary>
    public required float Room { get; init; }

    public FigureData? SkeletonData { get; init; }

    /// <summary>The mask of the burning card. Darker areas burn first.</summary>
    public Picture? HeroBurnMap { get; init; }

    /// <summary>Plays while the card burns.</summary>
    public ObjectTemplate? CardToHeroFxTemplate { get; init; }

    /// <summary>Its outermost object has a <see cref="MonsterFXView"/>, like that of the ambient effect.</summary>
    public ObjectTemplate? EnemyFxTemplate { get; init; }

    public ObjectTemplate? AmbientFxTemplate { get; init; }
    public ObjectTemplate? DeathFxTemplate { get; init; }

    /// <summary>The speed of the figure's animations; 1 is normal.</summary>
    public float AnimSpeed { get; init; } = 1;
}
