using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>An event on the board.</summary>
public interface IBoardEvent
{
    BoardEventType EventType { get; }

    /// <summary>The time in seconds of the game clock.</summary>
    float TimeStamp { get; set; }
}

public enum BoardEventType
{
    TileDrop = 0,
    Move = 1,
    MatchResolution = 2,
    Tile2Hero = 3,
}

public abstract class BoardEvent(BoardEventType type) : IBoardEvent
{
    public BoardEventType EventType => type;
    public float TimeStamp { get; set; } = (float)World.Current.Clock.Time;

    public override string ToString() => Util.Format("[{0}] " + EventType, TimeStamp);
}

public sealed class BoardEventMove() : BoardEvent(BoardEventType.Move);

public sealed class BoardEventMatchResolution() : BoardEvent(BoardEventType.MatchResolution);

public sealed class BoardEventTileDrop() : BoardEvent(BoardEventType.TileDrop)
{
    public Vector3 BeginPos { get; set; }
    public Vector3 EndPos { get; set; }
    public float Speed { get; set; }
}

public delegate void FXSpawned(BoardGem? gem);

/// <summary>The flight of a match's energy from the board to a hero or crush target.</summary>
/// <param name="gem">The gem at which it starts, or null.</param>
/// <param name="hero">The hero that it charges, or null.</param>
/// <param name="targetWorld">Zero for a flight that shows nothing.</param>
/// <param name="fxTemplate">Null for a flight that shows nothing.</param>
/// <param name="spawnCB">Called when it leaves the board.</param>
/// <param name="completeCB">Called when it has landed.</param>
public sealed class BoardEventTile2Hero(
    BoardGem? gem, BattleTeamHero? hero, Vector3 sourceWorld, Vector3 targetWorld, IMatchInfo match, SceneObject? fxTemplate, FXSpawned? spawnCB,
    FXSpawned? completeCB) : BoardEvent(BoardEventType.Tile2Hero)
{
    public BoardGem? Gem { get; } = gem;
    public BattleTeamHero? Hero { get; } = hero;
    public Vector3 TargetWorld { get; } = targetWorld;
    public SceneObject? FxTemplate { get; } = fxTemplate;
    public IMatchInfo Match { get; } = match;
    public Vector3 SourceWorld { get; } = sourceWorld;

    public void Spawn() => spawnCB?.Invoke(Gem);
    public void Complete() => completeCB?.Invoke(Gem);
}
