/*
 * Tests the helpers that work on scene objects: managers with one instance, layout rectangles,
 * sibling order, data binding, cameras, observers, state machines and routines. The constructor
 * makes a page of 100 by 200 with a part of 20 by 30 inside it, which the layout tests share.
 * Routines advance only when Frames is called, apart from their first step, which runs as soon as
 * they start. Small nested classes supply the managers, models and observers that the helpers
 * need.
 */
using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Core;

public sealed class SceneToolTests : TestWorld
{
    private readonly LayoutRect _page;
    private readonly LayoutRect _part;

    public SceneToolTests()
    {
        _page = new SceneObject("page", layout: true).Rect;
        _page.SizeDelta = new(100, 200);
        _part = new SceneObject("part", _page.Object).Rect;
        _part.SizeDelta = new(20, 30);
    }

    public sealed class SomeManager : Singleton<SomeManager>;

    public sealed class NamedManager : SingletonNamedObject<NamedManager>;

    public sealed class Host : Component;

    [Fact]
    public void A_manager_has_one_instance_until_it_is_destroyed()
    {
        // The first access creates the manager. A plain singleton bears the common name "-
        // Singletons", while the other base class names the object after the type.
        var manager = SomeManager.Instance;
        Assert.Same(manager, SomeManager.Instance);
        Assert.Equal("- Singletons", manager.Name);
        manager.Destroy();
        // A destroyed manager isn't handed out again; the next access makes a new one.
        Assert.NotSame(manager, SomeManager.Instance);
        Assert.Equal("NamedManager", NamedManager.Instance.Name);
    }

    [Theory]
    [InlineData(Edge.Left)]
    [InlineData(Edge.Right)]
    [InlineData(Edge.Top)]
    [InlineData(Edge.Bottom)]
    public void An_inset_can_be_set_and_read_at_each_edge(Edge edge)
    {
        // The pivot is far from the centre on both axes, so a calculation that ignores it fails at
        // some edge.
        _part.Pivot = new(0.2f, 0.9f);
        _part.SetInset(edge, 10, 25);
        Assert.Equal(10, _part.GetInsetFromParentEdge(edge), 0.001f);
    }

    [Fact]
    public void A_rectangle_is_measured_from_the_parents_corner_whatever_its_pivot()
    {
        _part.Pivot = new(0.7f, 0.1f);
        (_part.AnchorMin, _part.AnchorMax) = (Vector2.Zero, Vector2.Zero);
        // Both anchors are at the parent's lower corner. Adding the pivot's offset of (14, 3) to
        // (5, 7) puts the rectangle's own corner at (5, 7).
        _part.AnchoredPosition = new Vector2(5, 7) + _part.Pivot * _part.Size;
        var box = _part.GetRectInParentSpace();
        Assert.True(Vector2.Distance(new(5, 7), box.Min) < 1e-4f);
        // Half of the page's height of 200.
        _part.SetInsetAndSizePercentFromParentEdge(Edge.Top, 0, 0.5f);
        Assert.Equal(100, _part.Height);
    }

    [Fact]
    public void A_panel_starts_sliding_in_the_first_frame_and_ends_at_its_position()
    {
        var host = new SceneObject("host").Add<Host>();
        host.StartRoutine(_part.MoveFromParentEdge(Edge.Left, -20, 30, 0.5f));
        // No frame has run yet, so the panel never shows at its old place.
        Assert.Equal(-20, _part.GetInsetFromParentEdge(Edge.Left), 0.001f);
        // Sixteen frames are half of the half second, and 5 is midway between -20 and 30.
        Frames(16);
        Assert.Equal(5, _part.GetInsetFromParentEdge(Edge.Left), 0.001f);
        Frames(17);
        Assert.Equal(30, _part.GetInsetFromParentEdge(Edge.Left), 0.001f);

        // With no duration the whole movement happens in the call, and the object is switched off
        // at its end.
        host.StartRoutine(_part.MoveFromParentEdge(Edge.Left, 0, 8, 0, sceneObjectActive: false));
        Assert.False(_part.Object.Active);
    }

    [Fact]
    public void Siblings_are_placed_beside_each_other()
    {
        var b = new SceneObject("b", _page.Object);
        var stranger = new SceneObject("stranger");
        // The stranger had no parent, so this also moves it into the page, directly after the part
        // and before "b".
        stranger.Transform.SetSibling(_part, worldPositionStays: false, after: true);
        Assert.Equal(["part", "stranger", "b"], _page.Object.Children.Select(child => child.Name));
        b.Transform.SetSibling(_part, worldPositionStays: false, after: false);
        Assert.Equal(["b", "part", "stranger"], _page.Object.Children.Select(child => child.Name));
    }

    private sealed class HeroModel
    {
        public string Name => "Tansy";
        public int Level => 7;
    }

    private sealed class Binder
    {
        public object? Seen;

        /// <summary>
        /// Neither name selects a value to pass: the method gets the whole model. The model has no
        /// "Portrait", which does no harm here.
        /// </summary>
        [BindData("Level", "Portrait")]
        public void Whole(SceneObject at, object? model) => Seen = model;
    }

    [Fact]
    public void A_tree_is_bound_to_a_model_by_object_names()
    {
        var texts = new Dictionary<string, object?>();
        // The key ends at the space, so this object binds to "Name".
        var root = new SceneObject("#Name |title");
        new SceneObject("#Level", root);
        new SceneObject("#Missing", root);
        // The caret binds the object itself but keeps the search out of its children, so the inner
        // "#Name" is missing from the results.
        new SceneObject("#Name", new SceneObject("#^Name", root));
        var (model, binder) = (new HeroModel(), new Binder());
        DataBinding.ConfigureGraph(root, model, (at, value) => texts[at.Path] = value, binder);
        // "#Level" is absent too, because the binder's method handled it in place of the general
        // callback.
        Assert.Equal(new Dictionary<string, object?> { ["#Name |title"] = "Tansy", ["#Name |title/#^Name"] = "Tansy" }, texts);
        Assert.Same(model, binder.Seen);
        Assert.Contains("did not contain key:Missing", Assert.Single(Lines));
    }

    [Fact]
    public void Labels_show_the_values_of_a_model_as_texts()
    {
        var label = new SceneObject("#Level").Add<Label>();
        DataBinding.ConfigureGraph(label.Object, new HeroModel(), DataBinding.MapTextLabel);
        Assert.Equal("7", label.Text);
        // A null model clears the label, so no old value remains.
        DataBinding.ConfigureGraph(label.Object, null, DataBinding.MapTextLabel);
        Assert.Equal("", label.Text);
    }

    [Fact]
    public void A_camera_is_found_by_its_tag_and_its_visible_area_is_computed()
    {
        Camera Make(string tag) => new SceneObject(tag) { Tag = tag }.Add(new Camera { FieldOfView = 90, Viewport = new(0, 0, 1, 0.5f) });
        var (_, enemies) = (Make("TeamCamera"), Make("BattleEnemyCamera"));
        Assert.Same(enemies, Util.GetCamera("BattleEnemyCamera"));
        var (left, right) = (enemies.ViewportToWorld(new(0, 0.5f, 3)), enemies.ViewportToWorld(new(1, 0.5f, 3)));
        // With a 90 degree view the visible height at depth 3 is 2 * 3 * tan 45° = 6, and the
        // factor of 2 makes it 12. The width is checked against the world positions of the left
        // and right edges.
        Assert.True(Vector2.Distance(new(right.X - left.X, 12), enemies.WorldDimensionsAtDepth(3, vertical: 2)) < 1e-3f);
        // A disabled camera isn't found, even though its tag still matches.
        enemies.Enabled = false;
        Assert.Null(Util.GetCamera("BattleEnemyCamera"));
    }

    private sealed class Watcher : IObserver<int>
    {
        public List<string> Seen { get; } = [];

        public void ObserveValue(Observable<int> observable, string? context) => Seen.Add($"{context}{observable.Value}");
    }

    [Fact]
    public void Observers_are_notified_once_per_context()
    {
        var value = new Observable<int>(1);
        var watcher = new Watcher();
        value.AddObserver(watcher);
        // Adding the same observer with the same context again has no effect. Each new pair is
        // told the current value at once, which gives "1" and "b1".
        value.AddObserver(watcher);
        value.AddObserver(watcher, "b");
        value.Value = 2;
        // Removes only the registration without a context; the one for "b" remains.
        value.RemoveObserver(watcher);
        // Setting an equal value still notifies, hence the second "b2".
        value.Value = 2;
        Assert.Equal(["1", "b1", "2", "b2", "b2"], watcher.Seen);
    }

    private sealed class Flow : StateMachine<string>;

    [Fact]
    public void A_state_machine_runs_its_transitions_and_reports_a_missing_one()
    {
        var flow = new SceneObject("flow").Add(new Flow { StartState = "a", EndState = "end", ErrorState = "error" });
        IEnumerator To(StateMachine<string> machine, string next)
        {
            yield return null;
            machine.TransitionToState(next);
        }
        // The machine begins with the transition from the start state to itself, so this one has
        // to be registered to get it going.
        flow.AddStateTransition("a", "a", machine => To(machine, "b"));
        // Leads on to "c", for which no transition from "b" exists. The run then logs an error and
        // ends normally, with "c" as the current state.
        flow.AddStateTransition("a", "b", machine => To(machine, "c"));
        var run = flow.StartRoutine(flow.Run());
        Frames(3);
        Assert.True(run.Succeeded);
        Assert.Equal("c", flow.CurrentState);
        Assert.Equal("Error: No transition registered for transition from b to c", Lines[^1]);
    }

    [Fact]
    public void A_harness_completes_finished_routines_at_once_and_others_when_disabled()
    {
        var log = new List<string>();
        var harness = new SceneObject("harness").Add<RoutineHarness>();
        // This routine ends in its first step, and its callback must run after it and before the
        // test reads the log.
        harness.Add(RoutineUtil.Do(() => log.Add("done")), () => log.Add("after"));
        harness.Add(RoutineUtil.WaitForSeconds(1), () => log.Add("late"));
        Frames();
        Assert.Equal(["done", "after"], log);
        // Switching the object off completes the waiting routine early: "late" is logged long
        // before its second has passed.
        harness.Object.Active = false;
        Assert.Equal("late", log[^1]);
    }
}
