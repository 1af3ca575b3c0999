using Vantorial.Engine;

namespace QV;

/// <summary>Passes a progress to the fades below it. The state machine of the object drives it, if there is one.</summary>
public class GachaSpinnerVault : Component, IUpdate
{
    private readonly List<ProgressFade> _fades = [];
    private MachineVariable<float> _progress = new("progress");

    public float Progress { get => _progress.Value; set => _progress.Value = value; }

    public virtual void Update()
    {
        foreach (var fade in _fades) fade.Progress = Progress;
    }

    protected override void OnFirstFrame()
    {
        _progress = Share(_progress);
        Progress = 0;
        Object.CollectBelow(_fades, inactiveToo: true);
    }

    /// <summary>Returns the variable of that name of the state machine, or the given one.</summary>
    protected MachineVariable<T> Share<T>(MachineVariable<T> own) => Get<Machine>() is { } machine ? machine.Get<T>(own.Name) : own;
}
