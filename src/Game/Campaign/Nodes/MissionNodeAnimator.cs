using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays the state changes of a mission's node. The state machine beside it, if there is one, defines the animations.</summary>
public sealed class MissionNodeAnimator : MissionNodeElement
{
    private Machine? _machine;

    /// <summary>The machine reads and resets it.</summary>
    private MachineVariable<bool> _isSkippedPressed = new("IsSkippedPressed");

    public bool IsSkippedPressed { get => _isSkippedPressed.Value; set => _isSkippedPressed.Value = value; }

    public override void Setup(Config.Mission mission, AssetLoader? loader, Component source) { }

    public IEnumerator UnlockPrep() => SendBridgeFSMEvent("Unlocked-Prep");
    public IEnumerator Unlock() => SendBridgeFSMEvent("Unlocked");
    public IEnumerator LockPrep() => SendBridgeFSMEvent("Locked-Prep");
    public IEnumerator Lock() => SendBridgeFSMEvent("Locked");
    public IEnumerator ClearPrep() => SendBridgeFSMEvent("Cleared-Prep");
    public IEnumerator Clear() => SendBridgeFSMEvent("Cleared");

    public IEnumerator PopoverEnter() => Object.GetBelow<PopoverAnimator>()?.AnimateIn() ?? RoutineUtil.Nothing();
    public IEnumerator PopoverExit() => Object.GetBelow<PopoverAnimator>()?.AnimateOut() ?? RoutineUtil.Nothing();

    public void Skip()
    {
        if (!_machine.IsAlive()) return;
        IsSkippedPressed = true;
        _machine.Send("Skip-Pressed");
    }

    protected override void OnCreated()
    {
        _machine = Object.Get<Machine>();
        if (!_machine.IsAlive()) return;
        _machine.Enabled = false;
        if (_machine.Variables.Find<bool>(_isSkippedPressed.Name) is { } shared) _isSkippedPressed = shared;
    }

    /// <summary>The machine is enabled only while it handles an event.</summary>
    private IEnumerator SendBridgeFSMEvent(string eventName)
    {
        if (!_machine.IsAlive()) yield break;
        _machine.Enabled = true;
        yield return this.DispatchBridgedEvent(_machine, eventName);
        _machine.Enabled = false;
    }
}
