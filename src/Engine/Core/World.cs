namespace Vantorial.Engine;

/// <summary>Holds all state of a running game. Tests create their own world, advance it frame by frame and dispose it.</summary>
public sealed class World : IDisposable
{
    [ThreadStatic] private static World? _current;

    private readonly List<Scene> _scenes = [];
    private readonly Dictionary<Type, object> _services = [];
    private readonly List<EngineObject> _destroyed = [];
    private readonly Mixer _mixer;
    private int _lastId;

    /// <summary>The world whose frame, test or background task runs on this thread.</summary>
    public static World Current => _current ?? throw new InvalidOperationException("no world runs on this thread");

    public static bool HasCurrent => _current is not null;

    public Clock Clock { get; }
    public Log Log { get; } = new();

    /// <summary>The game's random numbers. Set a seeded generator to get repeatable results.</summary>
    public Random Random { get; set; } = new();

    public Routines Routines { get; }
    public Motion Motion { get; }
    public LayoutSystem Layout { get; }
    public PointerSystem Pointer { get; }
    public Keyboard Keyboard { get; } = new();
    public Screen Screen { get; } = new();
    public Renderer Renderer { get; }

    public IReadOnlyList<Scene> Scenes => _scenes;

    /// <summary>A scene that is never unloaded. It holds the managers.</summary>
    public Scene PersistentScene { get; }

    internal StepLists Steps { get; }
    internal ActivationQueue ActivationQueue { get; } = new();

    public World(TimeSource? time = null)
    {
        _current = this;
        Clock = new Clock(time ?? new SystemTime());
        Routines = new Routines(this);
        Steps = new StepLists(this);
        Motion = new Motion(this);
        Layout = new LayoutSystem(this);
        Pointer = new PointerSystem(this);
        Renderer = new Renderer(this);
        _mixer = Service<Mixer>();
        Service<Assets>().Register(MachineFiles.Read);
        Service<Assets>().Register(ObjectTemplate.Read);
        Service<Assets>().Register(Palette.Read);
        PersistentScene = AddScene("Persistent");
    }

    /// <summary>Adds an empty scene.</summary>
    public Scene AddScene(string name)
    {
        var scene = new Scene(this, name);
        _scenes.Add(scene);
        return scene;
    }

    public SceneObject? Find(string name)
    {
        foreach (var scene in _scenes)
            if (scene.Find(name) is { } found) return found;
        return null;
    }

    /// <summary>Returns the first active object with that tag, or null.</summary>
    public SceneObject? FindByTag(string tag)
    {
        foreach (var scene in _scenes)
            if (FindByTag(scene.Root, tag) is { } found) return found;
        return null;
    }

    /// <summary>Returns the world's instance of that service, and creates it on first use. <see cref="Provide{T}"/> replaces it.</summary>
    public T Service<T>() where T : class, new()
    {
        // Worker threads call this too.
        lock (_services)
        {
            if (_services.TryGetValue(typeof(T), out var service)) return (T)service;
            var created = new T();
            if (created is Component) throw new InvalidOperationException($"{typeof(T).Name} is a component, which only runs on an object");
            _services[typeof(T)] = created;
            return created;
        }
    }

    public void Provide<T>(T service) where T : class
    {
        lock (_services) _services[typeof(T)] = service;
    }

    /// <summary>Runs one frame without drawing. Components and routines rely on this order.</summary>
    public void Step()
    {
        _current = this;
        Clock.BeginFrame();
        _mixer.Step(Clock);
        Pointer.Deliver();
        Steps.RunFirstFrames();
        Steps.RunUpdates();
        Motion.StepTweens();
        Routines.Resume();
        Motion.StepAnimations();
        Steps.RunLateUpdates();
        Routines.ResumeAtEndOfFrame();
        Layout.Settle();
    }

    /// <summary>Removes the objects that were destroyed in this frame. Runs after drawing.</summary>
    public void EndFrame()
    {
        for (var i = 0; i < _destroyed.Count; i++)
        {
            switch (_destroyed[i])
            {
                // The object may have moved away from its destroyed parent.
                case SceneObject tree when tree.IsDestroyed || tree.Parent is { IsDestroyed: true }:
                    tree.FinishTree();
                    tree.Leave();
                    break;
                case Component component:
                    component.Finish();
                    component.Object.Drop(component);
                    break;
            }
        }
        _destroyed.Clear();
    }

    /// <summary>Reports an unexpected exception. The game continues.</summary>
    public void Report(Exception error, Component? owner) => Failed(error, owner);

    /// <summary>Handles every unexpected exception, with the component that caused it. Writes to the log by default.</summary>
    public Action<Exception, Component?> Failed { get; set; }
        = static (error, owner) => Current.Log.Error($"{(owner is null ? "" : $"{owner.GetType().Name} on \"{owner.Object.Path}\": ")}{error}");

    /// <summary>Makes this world the current one on a worker thread until the result is disposed.</summary>
    public CurrentWorld Enter()
    {
        var former = _current;
        _current = this;
        return new CurrentWorld(former);
    }

    public void Dispose()
    {
        _current = this;
        // The persistent scene goes last, since its managers may react to the others being unloaded.
        while (_scenes.Count > 1) Unload(_scenes[^1]);
        EndFrame();
        PersistentScene.Root.Destroy();
        EndFrame();
        // In reverse order, since later services may depend on earlier ones.
        foreach (var service in _services.Values.Reverse()) (service as IDisposable)?.Dispose();
        Renderer.Dispose();
        _current = null;
    }

    internal int NextId() => Interlocked.Increment(ref _lastId);

    internal void QueueRemoval(EngineObject item) => _destroyed.Add(item);

    internal void Unload(Scene scene)
    {
        if (scene == PersistentScene) throw new InvalidOperationException("the persistent scene can't be unloaded");
        scene.Root.Destroy();
        _scenes.Remove(scene);
    }

    private static SceneObject? FindByTag(SceneObject from, string tag)
    {
        if (from.IsDestroyed || !from.ActiveInTree) return null;
        if (from.Tag == tag) return from;
        foreach (var child in from.Children)
            if (FindByTag(child, tag) is { } found) return found;
        return null;
    }

    public readonly struct CurrentWorld : IDisposable
    {
        private readonly World? _previous;

        internal CurrentWorld(World? previous) => _previous = previous;

        public void Dispose() => _current = _previous;
    }
}
