using System.Collections;

namespace Vantorial.Engine;

/// <summary>
/// Base class of everything that can be added to a scene object. The callbacks run in this order: created (once, active
/// or not), enabled and disabled (with each change of the component or its object), first frame (once, before the first
/// update), destroyed.
/// </summary>
public abstract class Component : EngineObject
{
    private SceneObject? _object;
    private bool _enabled = true;
    private bool _hadFirstFrame;

    internal int UpdateSlot = -1;
    internal int LateUpdateSlot = -1;
    internal List<Routine>? Routines;

    public SceneObject Object => _object ?? throw new InvalidOperationException($"{GetType().Name} was not added to an object yet");

    /// <summary>Whether the component itself is enabled. Disabling it stops its updates, but not its routines.</summary>
    [Set]
    public bool Enabled
    {
        get => _enabled;
        set
        {
            _enabled = value;
            if (_object is not null) RefreshRunning();
        }
    }

    /// <summary>Whether the component is created and enabled, and its object is active.</summary>
    public bool IsRunning { get; private set; }

    internal bool IsCreated { get; private set; }

    public string Name => Object.Name;
    public Transform Transform => Object.Transform;
    public LayoutRect Rect => Object.Rect;
    protected Clock Clock => World.Clock;

    protected virtual void OnCreated() { }

    /// <summary>Called on a copy after its settable members were copied, before <see cref="OnCreated"/>.</summary>
    protected internal virtual void OnCopied(Component original) { }

    protected virtual void OnEnabled() { }
    protected virtual void OnDisabled() { }
    protected virtual void OnFirstFrame() { }

    /// <summary>The last callback, at the end of the frame in which the component was destroyed.</summary>
    protected virtual void OnDestroyed() { }

    public T? Get<T>() where T : class => Object.Get<T>();

    /// <summary>Runs the routine's first step immediately. The routine stops when the component's object is deactivated or destroyed.</summary>
    public Routine StartRoutine(IEnumerator steps) => World.Routines.Start(this, steps);

    /// <summary>
    /// Like <see cref="StartRoutine"/>, but returns null if the routine finished in its first step. Also works on
    /// inactive objects.
    /// </summary>
    public Routine? StartRoutineFast(IEnumerator steps) => World.Routines.StartFast(this, steps);

    public void StopRoutines() => World.Routines.StopAll(this);

    /// <summary>Removes the component from its object.</summary>
    public void Destroy()
    {
        if (IsDestroyed) return;
        World.Routines.StopAll(this);
        _enabled = false;
        RefreshRunning();
        if (IsDestroyed) return;
        IsDestroyed = true;
        RefreshRunning();
        World.QueueRemoval(this);
    }

    internal void Attach(SceneObject owner)
    {
        _object = owner;
        Join(owner.World);
    }

    internal void Create()
    {
        if (IsCreated || IsDestroyed) return;
        IsCreated = true;
        RunSafely(LifeStep.Created);
    }

    internal void RefreshRunning()
    {
        var running = IsCreated && !IsDestroyed && _enabled && Object.ActiveInTree;
        if (running == IsRunning) return;
        IsRunning = running;
        if (running)
        {
            if (_hadFirstFrame) World.Steps.Add(this);
            else World.Steps.AwaitFirstFrame(this);
            RunSafely(LifeStep.Enabled);
        }
        else
        {
            World.Steps.Remove(this);
            RunSafely(LifeStep.Disabled);
        }
    }

    internal void RunFirstFrame()
    {
        if (_hadFirstFrame || !IsRunning) return;
        _hadFirstFrame = true;
        World.Steps.Add(this);
        RunSafely(LifeStep.FirstFrame);
    }

    internal void Finish()
    {
        if (!IsCreated) return;
        IsCreated = false;
        IsDestroyed = true;
        RunSafely(LifeStep.Destroyed);
    }

    /// <summary>An enum instead of a delegate avoids allocations while lists recycle rows.</summary>
    private enum LifeStep { Created, Enabled, Disabled, FirstFrame, Destroyed }

    private void RunSafely(LifeStep step)
    {
        try
        {
            switch (step)
            {
                case LifeStep.Created: OnCreated(); break;
                case LifeStep.Enabled: OnEnabled(); break;
                case LifeStep.Disabled: OnDisabled(); break;
                case LifeStep.FirstFrame: OnFirstFrame(); break;
                case LifeStep.Destroyed: OnDestroyed(); break;
            }
        }
        catch (Exception error) { World.Report(error, this); }
    }
}
