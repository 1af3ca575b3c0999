using System.Numerics;

namespace Vantorial.Engine.Tests.Core;

public sealed class ObjectTests : IDisposable
{
    private readonly World _world = new(new ManualTime());

    public void Dispose() => _world.Dispose();

    private void Frame()
    {
        ((ManualTime)_world.Clock.Source).Advance(1 / 60d);
        _world.Step();
        _world.EndFrame();
    }

    /// <summary>Records all callbacks.</summary>
    public sealed class Recorder : Component, IUpdate, ILateUpdate
    {
        [Set] public List<string> Entries { get; set; } = [];
        [Set] public Recorder? Friend { get; set; }
        [Set] public bool Hides { get; set; }

        protected override void OnCreated() { Entries.Add("created"); if (Hides) Object.Active = false; }
        protected override void OnEnabled() => Entries.Add("enabled");
        protected override void OnDisabled() => Entries.Add("disabled");
        protected override void OnFirstFrame() => Entries.Add("first frame");
        protected override void OnDestroyed() => Entries.Add("destroyed");
        public void Update() => Entries.Add("update");
        public void LateUpdate() => Entries.Add("late update");
        public void Note(string text) => Entries.Add(text);
        public void Ring() => Entries.Add("ring");
    }

    [Fact]
    public void Lifecycle_callbacks_run_in_order()
    {
        var recorder = new SceneObject("a").Add<Recorder>();
        Frame();
        recorder.Object.Active = false;
        Frame();
        recorder.Object.Active = true;
        Frame();
        recorder.Object.Destroy();
        Assert.Equal(
            ["created", "enabled", "first frame", "update", "late update", "disabled", "enabled", "update", "late update", "disabled"],
            recorder.Entries);
        Frame();
        Assert.Equal("destroyed", recorder.Entries[^1]);
    }

    [Fact]
    public void A_component_that_deactivates_its_object_on_creation_is_never_enabled()
    {
        var template = new SceneObject("template") { Active = false };
        template.Add<Recorder>().Hides = true;
        var copy = template.Copy();
        copy.Active = true;
        Assert.Equal(["created", "enabled"], copy.Need<Recorder>().Entries.TakeLast(2));

        template.Active = true;
        var hidden = template.Copy();
        Assert.False(hidden.ActiveInTree);
        Assert.Equal("created", hidden.Need<Recorder>().Entries[^1]);
    }

    [Fact]
    public void All_components_of_a_tree_are_created_before_any_is_enabled()
    {
        var shared = new List<string>();
        var template = new SceneObject("parent") { Active = false };
        template.Add<Order>();
        new SceneObject("child", template).Add<Order>();
        Order.Log = shared;
        template.Copy().Active = true;
        Assert.Equal(["created parent", "created child", "enabled parent", "enabled child"], shared);
    }

    public sealed class Order : Component
    {
        [ThreadStatic] public static List<string>? Log;

        protected override void OnCreated() => Log?.Add($"created {Name}");
        protected override void OnEnabled() => Log?.Add($"enabled {Name}");
    }

    /// <summary>Runs actions in the middle of the activation or destruction of its tree.</summary>
    public sealed class CallbackActions : Component
    {
        [Set] public Action<SceneObject>? WhenCreated { get; set; }
        [Set] public Action<SceneObject>? WhenEnabled { get; set; }
        [Set] public Action<SceneObject>? WhenDisabled { get; set; }

        protected override void OnCreated() => WhenCreated?.Invoke(Object);
        protected override void OnEnabled() => WhenEnabled?.Invoke(Object);
        protected override void OnDisabled() => WhenDisabled?.Invoke(Object);
    }

    private static readonly (string Who, Action<SceneObject> Step)[] Interference =
    [
        ("a", changed => changed.SiblingIndex = 9),
        ("a", changed => changed.SetParent(null)),
        ("tree", changed => changed.Find("b")!.SetParent(null)),
        ("tree", changed => changed.Active = true),
        ("c", changed => changed.Parent!.Find("a")!.SiblingIndex = 9),
    ];

    [Fact]
    public void Changes_during_activation_create_and_enable_every_component_once()
    {
        foreach (var (who, step) in Interference)
            foreach (var whenCreated in new[] { true, false })
            {
                Order.Log = [];
                var tree = new SceneObject("tree") { Active = false };
                foreach (var name in "abc") new SceneObject("of " + name, new SceneObject(name.ToString(), tree)).Add<Order>();
                var meddler = (who == "tree" ? tree : tree.Find(who)!).Add<CallbackActions>();
                if (whenCreated) meddler.WhenCreated = step;
                else meddler.WhenEnabled = step;
                Order.Log.Clear();
                tree.Copy().Active = true;
                Assert.Equal(["created of a", "created of b", "created of c", "enabled of a", "enabled of b", "enabled of c"], Order.Log.Order());
                Order.Log = null;
            }
    }

    [Fact]
    public void Callbacks_cannot_revive_a_destroyed_object()
    {
        foreach (var step in new Action<SceneObject>[] { target => target.Destroy(), target => target.Active = true,
            target => target.Need<Recorder>().Destroy() })
        {
            var recorder = new SceneObject("a").Add<Recorder>();
            recorder.Object.Add<CallbackActions>().WhenDisabled = step;
            Frame();
            recorder.Object.Destroy();
            recorder.Entries.Clear();
            Frame();
            Assert.Equal(["destroyed"], recorder.Entries);
        }
    }

    [Fact]
    public void Children_added_to_a_destroyed_object_are_destroyed_and_destroyed_objects_cannot_move()
    {
        var (removed, living) = (new SceneObject("gone"), new SceneObject("living"));
        var (early, late) = (new SceneObject("early").Add<Recorder>(), new SceneObject("late").Add<Recorder>());
        removed.Destroy();
        removed.SetParent(living);
        early.Object.SetParent(removed);
        Frame();
        late.Object.SetParent(removed);
        Frame();
        Assert.Empty(living.Children);
        Assert.False(early.IsAlive() || late.IsAlive());
        Assert.Equal(["disabled", "destroyed"], early.Entries.TakeLast(2));
        Assert.Equal(["disabled", "destroyed"], late.Entries.TakeLast(2));
    }

    [Fact]
    public void A_destroyed_object_leaves_its_parent_immediately()
    {
        var parent = new SceneObject("parent");
        var child = new SceneObject("child", parent);
        var recorder = child.Add<Recorder>();
        child.Destroy();
        Assert.False(child.IsAlive());
        Assert.Null(recorder.Live());
        Assert.Null(parent.Find("child"));
        Assert.Null(_world.Find("child"));
        Assert.Empty(parent.Children);
        Assert.Same(parent, child.Parent);
        Frame();
        Assert.Null(child.Parent);
    }

    [Fact]
    public void A_copy_refers_to_its_own_children_and_shares_no_mutable_data()
    {
        var original = new SceneObject("original", layout: true);
        original.Rect.SizeDelta = new(80, 20);
        var outside = new SceneObject("outside").Add<Recorder>();
        var inside = new SceneObject("inside", original).Add<Recorder>();
        original.Add(new Recorder { Friend = inside });
        inside.Friend = outside;

        var copy = original.Copy();
        var copied = copy.Need<Recorder>();
        Assert.Same(copy.Find("inside")!.Get<Recorder>(), copied.Friend);
        Assert.Same(outside, copied.Friend!.Friend);
        Assert.NotSame(original.Need<Recorder>().Entries, copied.Entries);
        Assert.Equal(new Vector2(80, 20), copy.Rect.Size);
    }

    [Fact]
    public void Messages_call_all_components_with_a_matching_method()
    {
        var errors = new List<string>();
        _world.Log.Written += (level, text) => { if (level == LogLevel.Error) errors.Add(text); };
        var parent = new SceneObject("parent");
        var above = parent.Add<Recorder>();
        var below = new SceneObject("child", parent).Add<Recorder>();

        Assert.True(parent.SendDown("Note", "hello"));
        Assert.True(below.Object.SendUp("Ring", 5));
        Assert.False(parent.Send("Sing"));
        Assert.Empty(errors);
        parent.Send("Sing", required: true);
        Assert.Single(errors);
        Assert.Equal(["hello", "ring"], above.Entries.TakeLast(2));
        Assert.Equal(["hello", "ring"], below.Entries.TakeLast(2));
    }

    [Fact]
    public void An_exception_names_its_component_and_does_not_affect_others()
    {
        Component? named = null;
        _world.Failed = (_, owner) => named = owner;
        var broken = new SceneObject("broken").Add<Broken>();
        var recorder = new SceneObject("fine").Add<Recorder>();
        Frame();
        Assert.Same(broken, named);
        Assert.Contains("update", recorder.Entries);
    }

    public sealed class Broken : Component, IUpdate
    {
        public void Update() => throw new InvalidOperationException("broken");
    }

    [Fact]
    public void SetParent_keeps_the_world_position_only_on_request()
    {
        var house = new SceneObject("house", layout: false) { Transform = { LocalPosition = new(10, 0, 0), LocalScale = new(2, 2, 2), Turn = 90 } };
        var cat = new SceneObject("cat", layout: false) { Transform = { LocalPosition = new(1, 2, 0) } };
        cat.SetParent(house, keepPlace: true);
        Assert.True(Vector3.Distance(new(1, 2, 0), cat.Transform.Position) < 1e-4f);
        cat.SetParent(null);
        Assert.True(Vector3.Distance(new(1, 2, 0), cat.Transform.Position) > 1);

        cat.Transform.LocalScale = Vector3.Zero;
        cat.SetParent(house, keepPlace: true);
        cat.Transform.LocalScale = Vector3.One;
        Assert.Equal(0, Vector3.Distance(Vector3.UnitZ, Vector3.Transform(Vector3.UnitZ, cat.Transform.Rotation)), 1e-4f);
    }

    [Fact]
    public void Listeners_can_be_added_and_removed_during_an_event()
    {
        var calls = new List<string>();
        var changed = new EventList<int>();
        changed.Add(Once);
        changed.Add(Count);
        changed.Invoke(1);
        changed.Invoke(2);
        changed.Remove(Count);
        changed.Invoke(3);
        Assert.Equal(["once", "1", "2"], calls);

        void Count(int number) => calls.Add($"{number}");
        void Once()
        {
            calls.Add("once");
            changed.Remove(Once);
        }
    }
}
