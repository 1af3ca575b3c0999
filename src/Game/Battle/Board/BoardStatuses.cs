using QV.Config;

namespace QV;

/// <summary>Counts down in turns. One that begins at 0 never runs out by itself.</summary>
public abstract class BoardStatus(IBoardEffectSource? ownerSkill, SkillEffect? skillEffect, int turns)
{
    public IBoardEffectSource? OwnerSkill { get; } = ownerSkill;
    public SkillEffect? SkillEffect { get; } = skillEffect;
    public int TurnsRemaining { get; private set; } = turns;

    /// <returns>Whether this was its last turn.</returns>
    public bool DecrementTurns() => TurnsRemaining > 0 && --TurnsRemaining == 0;
}

/// <summary>A status that a skill put on a gem.</summary>
public sealed class BattleGemStatus(IBoardEffectSource? ownerSkill, SkillEffect? skillEffect, GemStatus status, int turns)
    : BoardStatus(ownerSkill, skillEffect, turns)
{
    public GemStatus Status { get; } = status;

    /// <summary>It ended by itself, and was not dispelled.</summary>
    public bool Removed { get; set; }

    public static GemStatus For(SkillEffectType type) => type switch
    {
        SkillEffectType.GemPoison => GemStatus.Poison,
        SkillEffectType.GemHeal => GemStatus.Heal,
        SkillEffectType.GemLeech => GemStatus.Leech,
        SkillEffectType.GemPetrify => GemStatus.Petrify,
        SkillEffectType.GemBomb => GemStatus.Bomb,
        SkillEffectType.GemCharge => GemStatus.Charge,
        _ => GemStatus.Any,
    };
}

/// <summary>A status of a tile, whatever gem stands there.</summary>
public sealed class BattleTileStatus(BoardCoord coord, IBoardEffectSource? ownerSkill, SkillEffect? skillEffect, TileStatus status, int turns)
    : BoardStatus(ownerSkill, skillEffect, turns)
{
    public BoardCoord Coord { get; } = coord;
    public TileStatus Status { get; } = status;

    public static TileStatus For(SkillEffectType type)
    {
        switch (type)
        {
            case SkillEffectType.TilePoison: return TileStatus.Poison;
            case SkillEffectType.TileHeal: return TileStatus.Heal;
            case SkillEffectType.TileArmor: return TileStatus.Armor;
            case SkillEffectType.TileInfected: return TileStatus.Infected;
            case SkillEffectType.TilePunchout: return TileStatus.Punchout;
            default:
                Vantorial.Engine.World.Current.Log.Error($"Unknown TileStatus:{type}");
                return TileStatus.Any;
        }
    }
}
