using QV.Config;

namespace QV;

/// <summary>An effect of a skill on the board for some turns. A status with 0 turns never expires.</summary>
/// <param name="skew">Turns to add to those of the effect.</param>
public abstract class BoardStatus(IBoardEffectSource? ownerSkill, SkillEffect skillEffect, int skew)
{
    public IBoardEffectSource? OwnerSkill { get; } = ownerSkill;
    public SkillEffect SkillEffect { get; } = skillEffect;
    public int TurnsRemaining { get; private set; } = skew + (skillEffect.Duration is null ? 0 : (int)skillEffect.ExDuration);

    public StatusWork Work { get; } = SkillEffectTable.Find(skillEffect.Type)?.StatusWork ?? StatusWork.None;

    /// <summary>The strength of the effect in this turn.</summary>
    public double Value => OwnerSkill?.ValueOf(SkillEffect) ?? SkillEffect.ExValue;

    /// <returns>Whether this was its last turn.</returns>
    public bool DecrementTurns() => TurnsRemaining > 0 && --TurnsRemaining == 0;
}

/// <summary>A status that a skill put on a gem.</summary>
public sealed class BattleGemStatus(IBoardEffectSource? ownerSkill, SkillEffect skillEffect, int skew) : BoardStatus(ownerSkill, skillEffect, skew)
{
    /// <summary>Whether the status has expired, and was not dispelled.</summary>
    public bool Removed { get; set; }

    /// <summary>The effect that shows it, or null.</summary>
    public Vantorial.Engine.SceneObject? Vfx { get; set; }

    public GemStatus Status { get; } = SkillEffectTable.Find(skillEffect.Type)?.GemStatus ?? GemStatus.Any;
}

/// <summary>A status of a tile, independent of its gem.</summary>
public sealed class BattleTileStatus(BoardCoord coord, IBoardEffectSource? ownerSkill, SkillEffect skillEffect, int skew)
    : BoardStatus(ownerSkill, skillEffect, skew)
{
    public BoardCoord Coord { get; } = coord;
    public TileStatus Status { get; } = For(skillEffect.Type);

    private static TileStatus For(SkillEffectType type)
    {
        if (SkillEffectTable.Find(type) is { TileStatus: not TileStatus.Any and var status }) return status;
        Vantorial.Engine.World.Current.Log.Error($"Unknown TileStatus:{type}");
        return TileStatus.Any;
    }
}
