using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>The camera's path, and parts that environments and effects use.</summary>
public sealed class EnvironmentTests : TestWorld
{
    private readonly SceneObject _root;

    public EnvironmentTests() => _root = World.AddScene("Stage").Root;

    [Theory]
    [InlineData(0.5f, 0, 50)]
    [InlineData(1, 0, 100)]
    [InlineData(1.5f, 40, 150)]
    [InlineData(2, 0, 200)]
    public void The_camera_follows_the_path_of_a_stop_if_it_has_one(float progress, float x, float z)
    {
        var stops = Add("stops", _root);
        for (var i = 0; i < 3; i++) Add($"stop {i}", stops, new(0, 0, 100 * i));
        stops.Children[1].Add<CameraPath>();
        foreach (var place in (Vector3[])[new(0, 0, 0), new(40, 0, 50), new(0, 0, 100)]) Add("point", stops.Children[1], place).Transform.Turn = place.X;
        var manager = _root.Add(new BattleEnvironmentManager { BattleEnvironment = _root.Add(new BattleEnvironment { CameraAnchors = stops }) });
        Assert.Equal(new Vector3(x, 0, z), manager.GetCameraPositionAt(progress));
        var camera = Add("camera", _root).Transform;
        manager.GetCameraRotationAt(camera, progress);
        Assert.Equal(x, camera.Turn, 0.01f);
    }

    [Fact]
    public void The_ground_of_a_segment_continues_that_of_the_segments_before_it()
    {
        var ground = Add("ground", _root).Add(new Image { Material = World.Service<Assets>().Get<Material>("effects/picture") });
        var segment = _root.Add(new BattleEnvironmentSegment { GroundRenderer = ground });
        foreach (var count in (int[])[3, 0])
        {
            segment.Setup(null, null, null, null, count, null);
            Assert.Equal(new Vector2(0, count), ground.Material!.GetTextureOffset("picture"));
        }
    }

    [Theory]
    [InlineData(1, 0)]
    [InlineData(3, -2)]
    [InlineData(4, -3)]
    public void Points_lie_around_their_centre(int count, float begin) => Assert.Equal(begin, EnemyFormationUtil.ComputeBeginPoint(0, 1, 2, count));

    [Theory]
    [InlineData(10, 0.8f)]
    [InlineData(30, 0.4f)]
    [InlineData(60, 0)]
    public void A_shadow_gets_paler_with_the_height(float height, float opacity)
    {
        var (bird, ground) = (Add("bird", _root, new(3, height, 5)), Add("ground", _root));
        var shadow = Add("shadow", _root).Add(new Image()).Object;
        shadow.Add(new MonsterShadow { Monster = bird, Ground = ground, InvisibleShadowDistanceMin = 10, InvisibleShadowDistanceMax = 50 });
        World.Run(1);
        Assert.Equal((new Vector3(3, 0, 5), opacity), (shadow.Transform.Position, MathF.Round(shadow.Need<Image>().Color.A, 3)));
    }

    [Fact]
    public void A_machine_gets_events_for_touches_on_an_object()
    {
        Add("camera", _root, new(0, 0, -500)).Add(new Camera()).Object.Tag = "MainCamera";
        var target = Add("target", _root);
        target.Add(new Image
        {
            Picture = Picture.FromSvg("""<svg xmlns="http://www.w3.org/2000/svg" width="80" height="80"><rect width="80" height="80"/></svg>""")
        });
        var machine = target.Add(new Machine
        {
            Graph = MachineGraph.Parse("""
                <Machine>
                  <Var name="hit" kind="vector3"/>
                  <State name="waits"><QVTouchObjectEvent touchBegan="pressed" storeHitPoint="hit"/><On event="pressed" to="held"/></State>
                  <State name="held"><QVMousePickEvent mouseOff="left"/><On event="left" to="left"/></State>
                  <State name="left"/>
                </Machine>
                """),
        });
        var center = World.Pointer.PlaceOf(target);
        Touch(new InputEvent.PointerDown(center + new Vector2(300, 0)), "waits");
        Touch(new InputEvent.PointerUp(center), "waits");
        Touch(new InputEvent.PointerDown(center), "held");
        Assert.InRange(((Vector3)machine.GetMachineVar("hit")!).Length(), 0, 1);
        Touch(new InputEvent.PointerMoved(center + new Vector2(300, 0)), "left");

        void Touch(InputEvent happened, string state)
        {
            World.Pointer.Push(happened);
            World.Run(2);
            Assert.Equal(state, machine.StateName);
        }
    }

    private static SceneObject Add(string name, SceneObject parent, Vector3 place = default)
    {
        var made = new SceneObject(name, parent, layout: false);
        made.Transform.LocalPosition = place;
        return made;
    }
}
