using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Cameras;

public sealed class DollyTests : TestWorld
{
    private readonly Dolly _dolly;
    private readonly Camera _camera;
    private readonly BattleEnvironmentManager _way;
    private readonly SceneObject _stops;

    /// <summary>Four stops at a distance of 100; the last one is rotated to the right.</summary>
    public DollyTests()
    {
        var root = World.AddScene("Battle").Root;
        _stops = new SceneObject("stops", root);
        for (var i = 0; i < 4; i++) new SceneObject($"{i}", _stops).Transform.LocalPosition = new(100 * i, 0, 7);
        _stops.Children[3].Transform.LocalRotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, MathF.PI / 2);
        var environment = new SceneObject("place", root).Add(new BattleEnvironment { CameraAnchors = _stops, EnemyAnchors = _stops });
        _way = new SceneObject("way", root).Add(new BattleEnvironmentManager { BattleEnvironment = environment });

        var rig = new SceneObject("rig", root);
        _camera = new SceneObject("camera", rig).Add(new Camera { FieldOfView = 50 });
        rig.Add(new ClipPlayer { PlaysAtOnce = false, Clip = new AnimationClip("steps").Move("camera/Transform.position.y", Curve.Constant(5)) });
        _dolly = rig.Add<Dolly>();
        Frames();
    }

    [Theory]
    [InlineData(2.25f, 225)]
    [InlineData(3, 300)]
    [InlineData(-0.5f, 0)]
    public void A_number_selects_a_position_along_the_path(float progress, float x) => Assert.Equal(new Vector3(x, 0, 7), _dolly.GetPositionAt(progress));

    [Fact]
    public void The_camera_does_not_move_beyond_the_last_stop()
    {
        Assert.Equal(Vector3.Zero, _dolly.GetPositionAt(3.5f));
        Assert.Null(_way.GetEnemyAnchor(4));
        Assert.Null(_way.GetCameraWalkAt(3.5f));
    }

    [Fact]
    public void A_camera_move_has_a_delay_an_easing_and_a_duration()
    {
        _dolly.StartRoutine(_dolly.MoveToSegment(1, animate: false, delay: false));
        Assert.Equal((100, 0), (X, Sway));
        _dolly.StartRoutine(_dolly.MoveToSegment(2, animate: true, delay: true));
        Frames(62);
        Assert.Equal(100, X);
        Frames(18);
        Assert.InRange(X, 100.1f, 110);
        Frames(50);
        Assert.InRange(X, 145, 155);
        Assert.Equal(5, Sway);
        Frames(64);
        Assert.Equal((200, 0), (X, Sway));
    }

    [Fact]
    public void A_stop_can_override_the_settings_of_the_camera_move()
    {
        _stops.Children[2].Add(new BattleEnvironmentWalk { WalkAcceleration = Curve.Between(0, 0, 0.5f, 1) });
        var walk = _dolly.StartRoutine(_dolly.MoveToSegment(3, animate: true, delay: false));
        Frames(34);
        Assert.True(walk.Ended);
        Assert.Equal(300, X);
        Assert.Equal(MathF.Sqrt(0.5f), _dolly.Transform.Rotation.Y, 1e-4f);
    }

    [Fact]
    public void Zooming_in_rotates_the_camera_and_narrows_its_view_and_is_reversible()
    {
        var foe = new Vector3(30, 40, 50);
        _dolly.ZoomOn(foe, 0.5f);
        Assert.Equal(30, _camera.FieldOfView);
        _dolly.ZoomOn(foe, 1);
        Assert.Equal(10, _camera.FieldOfView);
        var viewportPoint = _camera.WorldToViewport(foe);
        Assert.Equal((0.5f, 0.5f), (MathF.Round(viewportPoint.X, 3), MathF.Round(viewportPoint.Y, 3)));
        _dolly.ZoomOn(foe, 0);
        Assert.Equal((50, Quaternion.Identity), (_camera.FieldOfView, _camera.Transform.LocalRotation));
    }

    private float X => _dolly.Transform.Position.X;
    private float Sway => _camera.Transform.LocalPosition.Y;
}
