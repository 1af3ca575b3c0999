/*
 * Checks the camera helpers and the components that act on cameras: focus, clone, shake, torque
 * and turning with the device. The components do their work either when a camera renders or as
 * frames pass, so each test calls Render or Frames before it looks at the result. Mounts have
 * Drift switched off, so that nothing but the tested effect moves them.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Cameras;

public sealed class CameraTests : TestWorld
{
    private readonly SceneObject _root;

    public CameraTests() => _root = World.AddScene("Battle").Root;

    [Fact]
    public void A_cameras_visible_area_and_position_are_computed()
    {
        (World.Screen.Width, World.Screen.Height) = (1600, 900);
        var camera = Add("camera", new Camera { FieldOfView = 60 });
        // From 60 degrees of height at 16:9: 2 · atan(tan 30° · 16 / 9) is about 91.5 degrees.
        Assert.Equal(91.5f, camera.HorizontalFieldOfView(), 0.05f);
        camera.SetHorizontalFieldOfView(91.5f);
        Assert.Equal(60, camera.FieldOfView, 0.05f);
        camera.FieldOfView = 90;
        // At 90 degrees the visible height is twice the distance: 2 at a distance of 1, and 4 at a
        // distance of 2.
        Assert.Equal(1, camera.FrustumDistanceFromHeight(2), 1e-5f);
        Assert.Equal(4, camera.FrustumHeightFromDistance(2), 1e-5f);
        Assert.Equal(32, camera.FrustumWidthFromDistance(camera.FrustumDistanceFromWidth(32)), 1e-4f);
        // An extension method can be called on null, and this one then returns 0.
        Assert.Equal(0, ((Camera?)null).FrustumHeightFromDistance(2));
    }

    [Fact]
    public void The_focus_is_interpolated_and_never_closer_than_the_near_plane()
    {
        var focus = Add("camera", new Camera { Near = 10, Target = World.Renderer.TakeTarget(4, 4) }).Object.Add<DepthOfField>();
        var settings = focus.Object.Add(new CameraRenderSettings
        {
            DofFocalDistance = 100,
            RackDofFocalDistance = 300,
            DofSpread = 1,
            RackDofSpread = 2,
            RackFocus = 0.5f
        });
        settings.Get<Camera>()!.Render();
        // Halfway between 100 and 300, and between 1 and 2.
        Assert.Equal((200, 1.5f), (focus.FocalDistance, focus.Spread));
        (settings.RackFocus, settings.RackDofFocalDistance) = (7, 1);
        settings.Get<Camera>()!.Render();
        // A RackFocus of 7 counts as 1, which gives the spread 2 and the distance 1; the near
        // plane then raises the distance to 10.
        Assert.Equal((10, 2), (focus.FocalDistance, focus.Spread));
    }

    [Fact]
    public void A_cloned_camera_renders_what_is_beyond_the_originals_far_plane()
    {
        var original = Add("original", new Camera { FieldOfView = 33, Far = 70, Layers = 6, Depth = 5 });
        var camera = Add("clone", new Camera { Target = World.Renderer.TakeTarget(4, 4) });
        camera.Object.Add(new CameraClone { Original = original });
        camera.Render();
        // The near plane is the original's far plane, 70, so that the clone starts where the
        // original ends. Its depth is one less than the original's, 5 - 1 = 4.
        Assert.Equal((33, 70, 6, 4), (camera.FieldOfView, camera.Near, camera.Layers, camera.Depth));
    }

    [Fact]
    public void Repeating_a_shake_extends_it_and_it_ends_at_its_start_position()
    {
        var mount = Add(BattleCameraMount.ObjectName, new BattleCameraMount { Drift = false });
        var blow = Add("blow", new CameraShakeEvent { Amount = 2, Duration = 0.5f });
        var rest = mount.Transform.LocalPosition;
        blow.Shake();
        Frames(13);
        // Half a second is 32 frames, and the second shake adds its time to the first: the end
        // comes after 64 frames. The checks at 14 and 54 frames find the mount moved, and the one
        // at 66 finds it at rest. A shake that merely started again would be over after 45. The
        // upper bound of 4 shows that the amount of 500 is not taken over.
        blow.ShakeAmountDuration(500, 0.5f);
        Frames();
        Assert.InRange(Vector3.Distance(rest, mount.Transform.LocalPosition), 0.001f, 4);
        Frames(40);
        Assert.NotEqual(rest, mount.Transform.LocalPosition);
        Frames(12);
        Assert.Equal(rest, mount.Transform.LocalPosition);
    }

    [Fact]
    public void Cameras_rotate_around_a_point_in_front_of_them()
    {
        var mount = new SceneObject("mount", _root);
        var camera = new SceneObject("camera", mount).Add<Camera>();
        camera.Transform.Position = new(1, 2, 3);
        mount.Add(new BattleCameraMount { Drift = false, Impulse = true, ImpulseCoefficient = 1 });
        // Adding the mount must not move the camera in the world.
        Assert.Equal(new Vector3(1, 2, 3), camera.Transform.Position);
        mount.Get<BattleCameraMount>()!.ApplyTorque(new(0, 1000, 0));
        Frames();
        // W of a rotation is the cosine of half its angle, so twice the arc cosine gives the
        // angle.
        Assert.Equal(2, float.RadiansToDegrees(2 * MathF.Acos(mount.Transform.LocalRotation.W)), 0.01f);
        Frames(20);
        // W is 1 without rotation: the mount has swung back.
        Assert.Equal(1, mount.Transform.LocalRotation.W, 1e-5f);
    }

    [Theory]
    [InlineData(true, 15)]
    [InlineData(false, 0)]
    public void The_cameras_of_a_battle_turn_with_the_device(bool gyro, float angle)
    {
        World.Provide<Device>(new TurningDevice());
        var mount = Add("mount", new BattleCameraMount { Drift = false, Gyro = gyro });
        // 64 frames make one second, during which the device keeps reporting the same turning.
        Frames(64);
        Assert.Equal(angle, float.RadiansToDegrees(2 * MathF.Acos(mount.Transform.LocalRotation.W)), 0.01f);
    }

    private sealed class TurningDevice : Device
    {
        public override Vector3? Turning => new(20, 0, 0);
    }

    private T Add<T>(string name, T component) where T : Component => new SceneObject(name, _root).Add(component);
}
