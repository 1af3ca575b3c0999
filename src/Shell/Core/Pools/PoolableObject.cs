using Vantorial.Engine;

namespace QV;

/// <summary>
/// A view that returns to its pool when it is no longer needed. Base class of rows, cards and effects.
/// </summary>
public class PoolableObject : Component
{
    /// <summary>
    /// Objects with this tag were added to a view while it was in use. They are destroyed when it returns to the
    /// pool.
    /// </summary>
    public const string DestroyOnPool = "DestroyOnPool";

    private readonly List<Machine> _machines = [];
    private readonly List<PoolableObject> _children = [];

    /// <summary>The component that represents the whole pooled object.</summary>
    public PoolableObject? MasterObject { get; set; }

    public ObjectPool? Pool { get; private set; }

    /// <summary>Whether it is the template of a pool and is never pooled itself.</summary>
    public bool IsTemplate { get; private set; }

    public IReadOnlyList<Machine> Machines => _machines;

    /// <summary>Includes this component.</summary>
    public IReadOnlyList<PoolableObject> Children => _children;

    /// <summary>Whether it is idle in its pool.</summary>
    public bool IsPooled => MasterObject.Live() is { Pool: { } pool } master && !pool.IsAlive(master.Object);

    /// <summary>The template it was copied from.</summary>
    public SceneObject? Original => MasterObject.Live()?.Pool?.ReferencedObject;

    /// <summary>Returns an object to its pool, or destroys it if it isn't poolable. Does nothing if it is gone.</summary>
    public static void Release(SceneObject? pooled)
    {
        if (!pooled.IsAlive()) return;
        if (pooled.Get<PoolableObject>() is { } poolable) poolable.Destroy();
        else pooled.Destroy();
    }

    /// <summary>Returns another object from the same pool.</summary>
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

    /// <summary>Returns the object to its pool, or destroys it if it has none.</summary>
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
        DestroyAddedObjects(Object);
        pool.PoolObject(Object);
    }

    /// <summary>Override to clear the shown content.</summary>
    public virtual void ResetForPool() { }

    protected override void OnCreated()
    {
        SetMaster();
        if (MasterObject != this) return;
        Object.CollectBelow(_machines, inactiveToo: true);
        Object.CollectBelow(_children, inactiveToo: true);
    }

    private static void DestroyAddedObjects(SceneObject sceneObject)
    {
        if (sceneObject.Tag == DestroyOnPool) sceneObject.Destroy();
        else
            foreach (var child in sceneObject.Children) DestroyAddedObjects(child);
    }
}
