using Vantorial.Engine;

namespace QV;

/// <summary>An effect whose state machine reports when it has ended, with the variable "alive".</summary>
public sealed class LiveFX : Component
{
    private Machine _machine = null!;
    private MachineVariable<bool>? _alive;

    public bool Alive { get => _alive!.Value; set => _alive!.Value = value; }

    public void MachineEvent(string name) => _machine.Send(name);

    public void Kill() => MachineEvent("Kill");

    protected override void OnCreated()
    {
        _machine = Object.Need<Machine>();
        _machine.BindMachineVar(ref _alive, "alive");
    }
}
