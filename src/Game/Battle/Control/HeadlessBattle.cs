using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A battle without any view, as fast as the turn machine can run it. It has a world of its own, on whose clock every wait
/// is over in the next frame. The same seed gives the same battle.
/// </summary>
public sealed class HeadlessBattle : IDisposable
{
    /// <summary>Seconds of game time in a frame: more than any wait of a battle.</summary>
    private const double FrameSeconds = 1000;

    /// <summary>Nobody plays longer than this; a battle that does has lost its way.</summary>
    private const int MostFrames = 100_000;

    private readonly ManualTime _time = new();
    private readonly World _world;

    /// <summary>Makes the player's move of a turn.</summary>
    public delegate void Player(HeadlessBattle battle);

    public BattleController Controller { get; }
    public Battle Battle => Controller.Battle;
    public BoardRenderController Board => Controller.BoardRenderController!;

    public bool IsOver => Controller.ActiveStateName == "End";

    /// <summary>Null while it goes on.</summary>
    public bool? IsWon { get; private set; }
}
