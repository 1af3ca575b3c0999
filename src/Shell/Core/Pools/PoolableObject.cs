using Vantorial.Engine;

namespace QV;

/// <summary>A view that goes back to its pool when it is no longer needed: the base of rows, cards and effects.</summary>
public class PoolableObject : Component
{
    /// <summary>Objects with this tag were added to a view while it was out; they don't go back into the pool with it.</summary>
    public const string DestroyOnPool = "DestroyOnPool";

    private readonly List<Machine> _machines = [];
    private readonly List<PoolableObject> _children = [];

    /// <summary>The one that stands for the whole object that is kept in a pool.</summary>
    public PoolableObject? MasterObject { get; set; }

    public ObjectPool? Pool { get; private set; }

    /// <summary>It makes others and is never pooled itself.</summary>
    public bool IsTemplate { get; private set; }

    public IReadOnlyList<Machine> Machines => _machines;

    /// <summary>Itself included.</summary>
    public IReadOnlyList<PoolableObject> Children => _children;

    /// <summary>Whether it rests in its pool.</summary>
    public bool IsPooled => MasterObject.Live() is { Pool: { } pool } master && !pool.IsAlive(master.Object);

    /// <summary>What it is a copy of.</summary>
    public SceneObject? Original => MasterObject.Live()?.Pool?.ReferencedObject;

    /// <summary>One more from the same pool.</summary>
    public SceneObject GetInstance() => Pool?.SpawnObject() ?? throw new InvalidOperationException($"\"{Object.Path}\" has no pool");

    public void SetPool(ObjectPool? pool, bool setIsTemplate)
    {
        IsTemplate = setIsTemplate;
        SetMaster();
        var master = this;
        while (master.MasterObject.Live() is { } above && above != master)
        {
            master = above;
            master.IsTemplate = false;
            master.SetMaster();
        }
        master.Pool = pool;
    }

    public void SetMaster()
    {
        if (!MasterObject.IsAlive() && this.IsAlive()) MasterObject = this;
    }

    /// <summary>Back into the pool, or gone for good if there is none.</summary>
    public new void Destroy()
    {
        if (MasterObject.Live() is { } master && master != this)
        {
            master.Destroy();
            return;
        }
        if (IsTemplate || Pool is not { } pool)
        {
            Object.Destroy();
            return;
        }
        if (IsPooled) return;
        for (var i = 0; i < _children.Count; i++) _children[i].Live()?.ResetForPool();
        for (var i = 0; i < _machines.Count; i++)
            if (_machines[i].IsAlive() && _machines[i].IsRunning) _machines[i].Restart();
        DestroyGuests(Object);
        pool.PoolObject(Object);
    }

    /// <summary>Views forget here what they showed.</summary>
    public virtual void ResetForPool() { }

    protected override void OnCreated()
    {
        SetMaster();
        if (MasterObject != this) return;
        Object.CollectBelow(_machines, inactiveToo: true);
        Object.CollectBelow(_children, inactiveToo: true);
    }

    private static void DestroyGuests(SceneObject at)
    {
        if (at.Tag == DestroyOnPool) at.Destroy();
        else
            foreach (var child in at.Children) DestroyGuests(child);
    }
}
