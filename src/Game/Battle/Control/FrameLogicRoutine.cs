using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Runs a routine of the battle controller beside the machine, after the skills that the change of phase triggers. Leaving
/// the state only ends the waiting; the routine itself continues to its end.
/// </summary>
public sealed class FrameLogicRoutine : MachineAction
{
    private Routine? _routine;
    private bool _isRunning;
    private bool _hasLeft;

    [Set] public required string Routine { get; set; }

    protected override bool Enter()
    {
        var controller = Machine.Object.Need<BattleController>();
        _isRunning = true;
        _routine = controller.StartRoutineFast(WaitOnRoutine(controller));
        // The routine's first step may already have sent the event for the next state.
        if (_hasLeft) _routine?.Stop();
        return !_isRunning;
    }

    protected override bool Update() => !_isRunning;

    protected override void Leave()
    {
        _hasLeft = true;
        _routine?.Stop();
    }

    protected override string? ErrorCheck() =>
        BattleController.TurnRoutines.ContainsKey(Routine)
            ? null
            : $"BattleController has no turn routine {Routine}{Guess.For(Routine, BattleController.TurnRoutines.Keys)}";

    protected override string? TargetCheck(SceneObject target) => target.Get<BattleController>() is null ? "finds no BattleController" : null;

    private IEnumerator WaitOnRoutine(BattleController controller)
    {
        try
        {
            if (controller.StartRoutineFast(controller.SkillTurns.TransitionPhase()) is { } phase) yield return phase;
            if (controller.StartRoutineFast(BattleController.TurnRoutines[Routine](controller)) is { } routine) yield return routine;
        }
        // Continue the battle after an error.
        finally { _isRunning = false; }
    }
}
