using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a status of a gem or of a tile. The state machine on the same object plays it: it gets the remaining turns,
/// the power of the skill and whether the status has expired, and the events "Update" and "Kill". It is paused in between.
/// </summary>
public sealed class BoardGemFX : Component, GemVFX, ILateUpdate
{
    private Machine _stateMachine = null!;
    private MachineVariable<int>? _turns;
    private MachineVariable<bool>? _removed;
    private MachineVariable<float>? _power;
    private Routine? _currentEvent;
    private IGemBoardRenderer? _board;
    private float _scale;
    private bool _hasUpdate, _hasKill;

    /// <summary>The turns of the status when the effect appeared.</summary>
    private int? _firstTurns;

    /// <summary>The status that this template shows. Any stands for all without their own template.</summary>
    [Set] public GemStatus TemplateGemStatus { get; set; }
    [Set] public TileStatus TemplateTileStatus { get; set; }
    [Set] public AffinityID Affinity { get; set; }

    [Set] public string VfxType { get; set; } = "";

    /// <summary>The depth that the template gives its effects.</summary>
    public float TemplateLocalZ { get; set; }

    /// <summary>The tile, for an effect on a tile.</summary>
    public BoardCoord Coord { get; set; } = BoardCoord.NullBoardCoord;
    public BattleTileStatus? TileStatus { get; set; }

    /// <summary>The gem, for an effect on a gem.</summary>
    public BoardGem? Gem { get; set; }
    public BattleGemStatus? GemStatus { get; set; }

    public bool IsTile => Coord != BoardCoord.NullBoardCoord;

    public int Turns
    {
        get => _turns?.Value ?? 0;
        set
        {
            if (_turns is not null && _turns.Value != value) _turns.Value = value;
        }
    }

    public bool Removed
    {
        get => _removed?.Value ?? false;
        set
        {
            if (_removed is not null && _removed.Value != value) _removed.Value = value;
        }
    }

    public float Power
    {
        get => _power?.Value ?? 0;
        set
        {
            if (_power is not null && _power.Value != value) _power.Value = value;
        }
    }

    /// <summary>False after the board was hidden, which interrupts the event.</summary>
    private bool IsPlaying => _currentEvent is { Ended: false };

    /// <summary>
    /// Shows the remaining turns. A new effect shows one less than its status has, since the turn of the cast counts, but
    /// at least 1: "0" would mean that it is over.
    /// </summary>
    public void UpdateGemFX()
    {
        if (((BoardStatus?)GemStatus ?? TileStatus) is not { } status || Turns == status.TurnsRemaining || _firstTurns == status.TurnsRemaining) return;
        Turns = _firstTurns is null ? Math.Max(1, status.TurnsRemaining - 1) : status.TurnsRemaining;
        _firstTurns ??= status.TurnsRemaining;
        if (!IsPlaying) UpdateEvent();
    }

    public void UpdateEvent()
    {
        if (_hasUpdate) StartRoutine(SendEvent("Update"));
    }

    /// <summary>Ends the effect after its state machine has played the end, or immediately without a machine.</summary>
    public void Kill()
    {
        if (_hasKill && Object.ActiveInTree) StartRoutine(SendEvent("Kill"));
        else Object.Destroy();
    }

    /// <summary>Sends an event after all earlier ones were processed.</summary>
    public IEnumerator SendEvent(string name)
    {
        while (IsPlaying) yield return null;
        var started = StartRoutineFast(InnerSendEvent(name));
        if (started is { Ended: false }) _currentEvent = started;
    }

    /// <summary>Scales the effect with its gem, which grows while it is held.</summary>
    public void LateUpdate()
    {
        if (_board?.GetGemRenderer(Gem)?.Picture.Live() is { } picture) Transform.LocalScale = new(_scale * picture.Size * picture.Nearness);
    }

    protected override void OnCreated()
    {
        if (!Object.TryGet(out _stateMachine!))
        {
            (_turns, _removed, _power) = (new("turns"), new("removed"), new("power"));
            return;
        }
        (_turns, _removed, _power) = (Bind<int>("turns"), Bind<bool>("removed"), Bind<float>("power"));
        (_hasUpdate, _hasKill) = (_stateMachine.Graph.Handles("Update"), _stateMachine.Graph.Handles("Kill"));
    }

    protected override void OnFirstFrame()
    {
        (_board, _scale) = (Object.GetAbove<BoardRenderController>()?.RenderBoard, Transform.LocalScale.X);
        UpdateGemFX();
        StartRoutine(PauseMachine());
    }

    private IEnumerator InnerSendEvent(string name)
    {
        _stateMachine.Enabled = true;
        if (GemStatus is { } status) Removed = status.Removed;
        yield return this.DispatchBridgedEvent(_stateMachine, name);
        _stateMachine.Enabled = false;
        _currentEvent = null;
    }

    private IEnumerator PauseMachine()
    {
        yield return null;
        if (_stateMachine.IsAlive() && !IsPlaying) _stateMachine.Enabled = false;
    }

    private MachineVariable<T> Bind<T>(string name) => _stateMachine.Variables.Find<T>(name) ?? new(name);
}
