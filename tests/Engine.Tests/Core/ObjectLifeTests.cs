namespace Vantorial.Engine.Tests.Core;

/// <summary>Tests the component lifecycle with components whose callbacks create, copy, move, toggle and destroy objects at random.</summary>
public sealed class ObjectLifeTests : IDisposable
{
    private const int MostObjects = 60;

    [ThreadStatic] private static ObjectLifeTests? _test;

    private readonly World _world = new(new ManualTime());
    private readonly List<SceneObject> _objects = [];
    private readonly List<Life> _lives = [];
    private Random _chance = new(0);
    private int _depth;

    public ObjectLifeTests()
    {
        _world.Failed = (error, _) => throw error;
        _test = this;
    }

    public void Dispose() => _world.Dispose();

    [Fact]
    public void Lifecycle_callbacks_run_once_and_in_order_despite_random_changes()
    {
        for (var seed = 0; seed < 1500; seed++)
        {
            _chance = new(seed);
            _lives.Clear();
            _objects.Clear();
            _objects.Add(new SceneObject("home"));
            for (var frame = 0; frame < 15; frame++)
            {
                for (var i = 0; i < 3; i++) Meddle();
                _world.Run();
                foreach (var life in _lives) Assert.True(life.IsAsItShouldBe, $"seed {seed}, frame {frame}: {life.Steps}");
            }
            _objects[0].Destroy();
            _world.Run();
            Assert.All(_lives, life => Assert.EndsWith("destroyed", life.Steps));
        }
    }

    private SceneObject Any() => _objects[_chance.Next(_objects.Count)];

    private void Meddle()
    {
        if (_depth > 3) return;
        _depth++;
        var (one, other) = (Any(), Any());
        switch (_chance.Next(9))
        {
            case 0 or 1 when _objects.Count < MostObjects:
                _objects.Add(new SceneObject("object", other));
                _objects[^1].Add<Life>();
                break;
            case 2 when _lives.Count < MostObjects: _objects.Add(one.Copy(other)); break;
            case 3: one.Active = !one.Active; break;
            case 4 when one != _objects[0]: one.Destroy(); break;
            case 5: one.SiblingIndex = _chance.Next(4); break;
            case 6 when one != _objects[0] && !IsWithin(other, one): one.SetParent(other); break;
            case 7: one.Get<Life>()?.Destroy(); break;
            case 8 when one.Get<Life>() is { } life: life.Enabled = !life.Enabled; break;
        }
        _depth--;
    }

    private static bool IsWithin(SceneObject? at, SceneObject tree)
    {
        while (at is not null && at != tree) at = at.Parent;
        return at is not null;
    }

    public sealed class Life : Component, IUpdate
    {
        private string _last = "";
        private bool _hadFirstFrame;

        public string Steps { get; private set; } = "";

        public bool IsAsItShouldBe
        {
            get
            {
                if (!this.IsAlive()) return _last is "destroyed";
                var active = Enabled;
                for (var at = Object; at is not null; at = at.Parent) active &= at.Active;
                return active ? _last is "enabled" or "first frame" or "update" : _last is "created" or "disabled";
            }
        }

        protected override void OnCreated()
        {
            _test!._lives.Add(this);
            Take("created", after: "");
        }

        protected override void OnEnabled() => Take("enabled", after: "created disabled");
        protected override void OnFirstFrame() => Take("first frame", after: _hadFirstFrame ? "never" : "enabled");
        public void Update() => Take("update", after: _hadFirstFrame ? "enabled first frame update" : "never");
        protected override void OnDisabled() => Take("disabled", after: "enabled first frame update");
        protected override void OnDestroyed() => Take("destroyed", after: "created disabled");

        private void Take(string step, string after)
        {
            Steps += $" {step}";
            Assert.True(_last == after || (_last != "" && after.Contains(_last)), Steps);
            _hadFirstFrame |= step == "first frame";
            _last = step;
            if (_test!._chance.Next(6) == 0) _test.Meddle();
        }
    }
}
