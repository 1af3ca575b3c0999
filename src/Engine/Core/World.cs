namespace Vantorial.Engine;

/// <summary>
/// Everything that a running game is made of. A test makes its own, steps it frame by frame and throws it away;
/// nothing outside of it survives.
/// </summary>
public sealed class World : IDisposable
{
    [ThreadStatic] private static World? _current;

    private readonly List<Scene> _scenes = [];
    private readonly Dictionary<Type, object> _services = [];
    private readonly List<EngineObject> _graves = [];
    private readonly Mixer _mixer;
    private int _lastId;

    /// <summary>The world whose frame, test or work item runs on this thread.</summary>
    public static World Current => _current ?? throw new InvalidOperationException("no world runs on this thread");

    public static bool HasCurrent => _current is not null;

    public Clock Clock { get; }
    public Log Log { get; } = new();

    /// <summary>The one source of chance; give it a seed and the game repeats itself.</summary>
    public Random Random { get; set; } = new();

    public Routines Routines { get; }
    public Motion Motion { get; }
    public LayoutSystem Layout { get; }
    public PointerSystem Pointer { get; }
    public Keyboard Keyboard { get; } = new();
    public Screen Screen { get; } = new();
    public Renderer Renderer { get; }

    public IReadOnlyList<Scene> Scenes => _scenes;

    /// <summary>Stays when all others go: the home of managers.</summary>
    public Scene PersistentScene { get; }

    internal StepLists Steps { get; }
    internal Awakening Awakening { get; } = new();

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
        PersistentScene = AddScene("Persistent");
    }

    /// <summary>An empty scene, beside those that are there.</summary>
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

    /// <summary>Active objects only.</summary>
    public SceneObject? FindByTag(string tag)
    {
        foreach (var scene in _scenes)
            if (FindByTag(scene.Root, tag) is { } found) return found;
        return null;
    }

    /// <summary>
    /// One of its kind in this world, made when first asked for: settings, assets, sound and whatever the platform
    /// provides. <see cref="Provide{T}"/> puts another one in its place beforehand.
    /// </summary>
    public T Service<T>() where T : class, new()
    {
        // Workers ask too.
        lock (_services)
        {
            if (_services.TryGetValue(typeof(T), out var there)) return (T)there;
            var made = new T();
            _services[typeof(T)] = made;
            return made;
        }
    }

    public void Provide<T>(T service) where T : class
    {
        lock (_services) _services[typeof(T)] = service;
    }

    /// <summary>One frame, without drawing. The order is what components and routines rely on.</summary>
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

    /// <summary>After the drawing: what was destroyed in this frame leaves the tree.</summary>
    public void EndFrame()
    {
        for (var i = 0; i < _graves.Count; i++)
        {
            switch (_graves[i])
            {
                // One that only lay below another may have come away again.
                case SceneObject tree when tree.Gone || tree.Parent is { Gone: true }:
                    tree.FinishTree();
                    tree.Leave();
                    break;
                case Component component:
                    component.Finish();
                    component.Object.Drop(component);
                    break;
            }
        }
        _graves.Clear();
    }

    /// <summary>An error that nobody expected ends what caused it, not the game.</summary>
    public void Report(Exception error, Component? owner) => Failed(error, owner);

    /// <summary>Gets every unexpected error, with the component it came from. It writes to the log unless replaced.</summary>
    public Action<Exception, Component?> Failed { get; set; }
        = static (error, owner) => Current.Log.Error($"{(owner is null ? "" : $"{owner.GetType().Name} on \"{owner.Object.Path}\": ")}{error}");

    /// <summary>Makes this world the current one on a worker thread, for as long as the result is held.</summary>
    public CurrentWorld Enter()
    {
        var former = _current;
        _current = this;
        return new CurrentWorld(former);
    }

    public void Dispose()
    {
        _current = this;
        // The managers of the persistent scene see all others off.
        while (_scenes.Count > 1) Unload(_scenes[^1]);
        EndFrame();
        PersistentScene.Root.Destroy();
        EndFrame();
        // What came later may still need what was there before it.
        foreach (var service in _services.Values.Reverse()) (service as IDisposable)?.Dispose();
        Renderer.Dispose();
        _current = null;
    }

    internal int NextId() => Interlocked.Increment(ref _lastId);

    internal void Bury(EngineObject gone) => _graves.Add(gone);

    internal void Unload(Scene scene)
    {
        if (scene == PersistentScene) throw new InvalidOperationException("the persistent scene stays");
        scene.Root.Destroy();
        _scenes.Remove(scene);
    }

    private static SceneObject? FindByTag(SceneObject from, string tag)
    {
        if (from.Gone || !from.ActiveInTree) return null;
        if (from.Tag == tag) return from;
        foreach (var child in from.Children)
            if (FindByTag(child, tag) is { } found) return found;
        return null;
    }

    public readonly struct CurrentWorld : IDisposable
    {
        private readonly World? _former;

        internal CurrentWorld(World? former) => _former = former;

        public void Dispose() => _current = _former;
    }
}
