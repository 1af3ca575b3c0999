using Vantorial.Engine;

namespace QV;

/// <summary>
/// Starts or stops particle emission, optionally only until the state is left. Existing particles live on.
/// </summary>
public sealed class EnableEmitters : MachineAction
{
    [Set] public Target Target { get; set; }
    [Set] public Value<bool> Activate { get; set; } = true;

    /// <summary>Whether to include particle systems below the target.</summary>
    [Set] public Value<bool> Recursive { get; set; } = true;

    [Set] public bool ResetOnExit { get; set; }

    protected override bool Enter()
    {
        Switch(Activate.Of(Machine));
        return true;
    }

    protected override void LeaveState()
    {
        if (ResetOnExit) Switch(!Activate.Of(Machine));
    }

    private void Switch(bool on)
    {
        if (!Target.IsThere(Machine)) return;
        var target = Target.Of(Machine);
        if (!Recursive.Of(Machine)) target.Need<ParticleSystem>().Emits = on;
        else
            foreach (var system in target.GetAllBelow<ParticleSystem>()) system.Emits = on;
    }
}
