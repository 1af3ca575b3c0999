using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Pools the copies of one template. Idle objects are inactive or, for lists, parked outside the screen, where the
/// first few stay active so that showing them again is cheap.
/// </summary>
public sealed class ObjectPool
{
    public const int DEFAULT_AUTO_INACTIVE_COUNT = 3;

    private readonly List<SceneObject> _idle = [];
    private SceneObject? _template;
    private string _templateName = "", _spawnedName = "", _pooledName = "";
    private bool _inactiveWhenPooled = true;
    private bool _parksOffscreen;
    private int _autoInactiveCount = DEFAULT_AUTO_INACTIVE_COUNT;
    private Vector2 _offscreenPos;

    /// <summary>
    /// The object that is copied. It may be an inactive object of the scene; its copies are active. Null once it or the pool is destroyed.
    /// </summary>
    public SceneObject ReferencedObject => _template.Live()!;

    /// <summary>The parent of new and idle objects.</summary>
    public SceneObject Container { get; set; }

    /// <summary>Objects in use that are expected back.</summary>
    public HashSet<SceneObject> AliveObjects { get; set; } = [];

    /// <summary>Oldest first. The one that has been idle longest is reused next.</summary>
    public IReadOnlyList<SceneObject> PooledObjects => _idle;

    public ObjectPool(SceneObject referencedObj, int initialSize, SceneObject containerObj, bool addPoolableComponent = false)
    {
        if (addPoolableComponent) referencedObj.GetOrAdd<PoolableObject>();
        _template = referencedObj;
        Container = containerObj;
        PreSpawnObjects(initialSize);
    }

    /// <summary>Creates a pool for a template file such as "lists/row".</summary>
    public static ObjectPool Of(string template, SceneObject container, int initialSize = 0)
    {
        var original = container.Make(template);
        original.Active = false;
        return new(original, initialSize, container);
    }

    /// <returns>Null if there is no idle object and <paramref name="onlyFromPool"/> is set.</returns>
    /// <param name="track">If false, the object only returns through <see cref="PoolUntrackedObject"/>.</param>
    public SceneObject? SpawnObject(bool onlyFromPool, bool track = true)
    {
        if (TakeIdle() is not { } spawned)
        {
            if (onlyFromPool) return null;
            spawned = Create();
        }
        Prepare(spawned, track);
        spawned.Name = NameOf(ref _spawnedName, "(Spawned)");
        return spawned;
    }

    public SceneObject SpawnObject() => SpawnObject(onlyFromPool: false)!;

    public SceneObject InstantiateObject(bool track = true)
    {
        var created = Create();
        Prepare(created, track);
        return created;
    }

    /// <summary>Returns an object to the pool. Objects of other pools are destroyed.</summary>
    public void PoolObject(SceneObject? sceneObject, bool reparent = true, bool forceInactive = false, bool forceReparent = false)
    {
        if (!sceneObject.IsAlive() || _idle.Contains(sceneObject)) return;
        if (!AliveObjects.Contains(sceneObject) && sceneObject.Get<UntrackedObjectTag>()?.UntrackedTag != this)
        {
            sceneObject.Destroy();
            return;
        }
        sceneObject.Get<PoolableObject>()?.ResetForPool();
        Rest(sceneObject);
        if (_parksOffscreen && !forceReparent) sceneObject.Rect.AnchoredPosition = _offscreenPos;
        else if (reparent) sceneObject.SetParent(Container);
        if (_inactiveWhenPooled || forceInactive || _idle.Count > _autoInactiveCount) sceneObject.Active = false;
    }

    public void PoolUntrackedObject(SceneObject? sceneObject)
    {
        if (!sceneObject.IsAlive()) return;
        if (sceneObject.Get<UntrackedObjectTag>()?.UntrackedTag != this || !Container.IsAlive())
        {
            sceneObject.Destroy();
            return;
        }
        sceneObject.Get<PoolableObject>()?.SetPool(this, setIsTemplate: false);
        AliveObjects.Add(sceneObject);
        PoolObject(sceneObject, reparent: true, forceInactive: true, forceReparent: true);
    }

    /// <summary>Stops expecting an object back that was destroyed.</summary>
    public void Forget(SceneObject sceneObject) => AliveObjects.Remove(sceneObject);

    /// <summary>Creates objects until the given number is idle.</summary>
    public void PreSpawnObjects(int size)
    {
        for (var missing = size - _idle.Count; missing > 0; missing--) PoolObject(Create());
    }

    /// <summary>Destroys the idle objects except for the first few.</summary>
    public void Purge(int keepAliveAmount, bool reparentToNull = false)
    {
        var kept = Math.Clamp(keepAliveAmount, 0, _idle.Count);
        for (var i = kept; i < _idle.Count; i++)
        {
            if (!_idle[i].IsAlive()) continue;
            if (reparentToNull) _idle[i].SetParent(null);
            _idle[i].Destroy();
        }
        _idle.RemoveRange(kept, _idle.Count - kept);
    }

    /// <summary>Also destroys objects in use.</summary>
    public void PurgeAll()
    {
        foreach (var pooled in AliveObjects.ToArray())
        {
            if (!pooled.IsAlive() || _idle.Contains(pooled)) continue;
            pooled.Get<PoolableObject>()?.ResetForPool();
            Rest(pooled);
        }
        Purge(0, reparentToNull: true);
    }

    /// <summary>Objects in use are kept.</summary>
    public void Destroy()
    {
        Purge(0);
        _template = null;
    }

    /// <summary>Parks idle objects outside the screen from now on, and keeps the given number active.</summary>
    public void OptimizeForUi(int inactiveCount, LayoutRect panel)
    {
        _parksOffscreen = true;
        _inactiveWhenPooled = false;
        _autoInactiveCount = inactiveCount;
        _offscreenPos = LayoutUtils.OffscreenPositionFromRT(panel);
        foreach (var idle in _idle)
            if (idle.IsAlive()) idle.Rect.AnchoredPosition = _offscreenPos;
    }

    /// <summary>Restores the pool's initial state.</summary>
    /// <param name="destroyAliveObjects">Whether to take back the objects in use. They are not destroyed.</param>
    public void Reset(bool reparent, bool destroyAliveObjects)
    {
        _inactiveWhenPooled = true;
        _parksOffscreen = false;
        _autoInactiveCount = DEFAULT_AUTO_INACTIVE_COUNT;
        _offscreenPos = Vector2.Zero;
        if (destroyAliveObjects)
            foreach (var pooled in AliveObjects.ToArray()) PoolObject(pooled, reparent: false);
        foreach (var pooled in _idle)
        {
            if (!pooled.IsAlive()) continue;
            pooled.Get<PoolableObject>()?.ResetForPool();
            if (reparent) pooled.SetParent(Container);
            pooled.Active = false;
        }
    }

    public bool IsAlive(SceneObject sceneObject) => AliveObjects.Contains(sceneObject);

    public bool IsManagedByPool(SceneObject sceneObject) => AliveObjects.Contains(sceneObject) || _idle.Contains(sceneObject);

    /// <summary>Returns a world position that no camera of that panel sees.</summary>
    public static Vector3 PooledObjectPositionFromRT(LayoutRect panel)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        panel.GetWorldCorners(corners);
        return corners[1] * 4;
    }

    private SceneObject? TakeIdle()
    {
        while (_idle.Count > 0)
        {
            var idle = _idle[0];
            _idle.RemoveAt(0);
            // Idle objects can be destroyed by others.
            if (!idle.IsAlive()) continue;
            idle.Active = true;
            AliveObjects.Add(idle);
            if (!_parksOffscreen) idle.SetParent(Container);
            return idle;
        }
        return null;
    }

    private SceneObject Create()
    {
        if (_template.Live() is not { } template) throw new InvalidOperationException("the pool's template is gone");
        // Objects destroyed with their screen never return, so they must not be kept in the list.
        AliveObjects.RemoveWhere(static pooled => !pooled.IsAlive());
        var created = template.Copy(Container);
        created.Active = true;
        AliveObjects.Add(created);
        created.Get<PoolableObject>()?.SetPool(this, setIsTemplate: false);
        return created;
    }

    private void Prepare(SceneObject sceneObject, bool track)
    {
        if (!track)
        {
            AliveObjects.Remove(sceneObject);
            sceneObject.GetOrAdd<UntrackedObjectTag>().UntrackedTag = this;
            sceneObject.Get<PoolableObject>()?.SetPool(null, setIsTemplate: false);
        }
        if (_template.Live() is not { } template) return;
        sceneObject.Transform.LocalRotation = template.Transform.LocalRotation;
        sceneObject.Transform.LocalScale = template.Transform.LocalScale;
        sceneObject.Transform.LocalPosition = template.Transform.LocalPosition;
        sceneObject.Layer = template.Layer;
    }

    private void Rest(SceneObject sceneObject)
    {
        sceneObject.World.Pointer.CancelClick(sceneObject);
        sceneObject.Name = NameOf(ref _pooledName, "(Pooled)");
        _idle.Add(sceneObject);
        AliveObjects.Remove(sceneObject);
    }

    /// <summary>Cached, since lists need it for every row that scrolls by.</summary>
    private string NameOf(ref string name, string state)
    {
        if (_template is { Name: var now } && now != _templateName) (_templateName, _spawnedName, _pooledName) = (now, "", "");
        return name == "" ? name = _templateName + state : name;
    }

    /// <summary>Stores the pool of an object that the pool does not track.</summary>
    public sealed class UntrackedObjectTag : Component
    {
        public ObjectPool? UntrackedTag { get; set; }
    }
}
