using System.Numerics;
using Vantorial.Engine;

namespace QV.Tests.Effects;

public sealed class MovementTests : TestWorld
{
    private readonly Transform _it;

    public MovementTests() => _it = new SceneObject("it", layout: false) { Transform = { LocalPosition = new(3, 4, 5) } }.Transform;

    private static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.001f, $"wanted {expected}, found {actual}");

    [Theory]
    [InlineData(ObjectShake.ShakeType.Random)]
    [InlineData(ObjectShake.ShakeType.HorizontalWave)]
    [InlineData(ObjectShake.ShakeType.VerticalForwardWave)]
    [InlineData(ObjectShake.ShakeType.RandomPositiveY)]
    public void A_shaken_object_returns_to_its_position(ObjectShake.ShakeType type)
    {
        var (start, shake) = (_it.LocalPosition, _it.Object.Add(new ObjectShake { ShakeAmount = 2 }));
        Assert.Null(shake.Shake(0, 0, type));
        Assert.NotNull(shake.Shake(0.5f, 0.25f, type));
        Assert.Null(shake.Shake(1));
        Frames(15);
        Assert.Equal(start, _it.LocalPosition);
        Frames(10);
        var offset = _it.LocalPosition - start;
        Assert.InRange(offset.Length(), 0.01f, 2.001f);
        if (type == ObjectShake.ShakeType.RandomPositiveY) Assert.True(offset.Y >= 0);
        if (type == ObjectShake.ShakeType.HorizontalWave) Assert.Equal(0, offset.Y);
        Frames(30);
        Assert.Equal((start, false), (_it.LocalPosition, shake.IsShaking));

        // If it is hidden during a shake, it returns to its position.
        shake.Shake(1, 0, type);
        Frames(5);
        _it.Object.Active = false;
        Assert.Equal((start, false), (_it.LocalPosition, shake.IsShaking));
        Assert.Null(shake.Shake(1, 0, type));

        // The same holds when the shake was stopped.
        _it.Object.Active = true;
        Assert.NotNull(shake.Shake(1, 0, type));
        Frames(5);
        shake.Enabled = false;
        Frames();
        Assert.Equal((start, false), (_it.LocalPosition, shake.IsShaking));
    }

    [Theory]
    [InlineData(0, 4, 2)]
    [InlineData(10, -4, 6)]
    [InlineData(2, -4, -1)]
    [InlineData(10, 4, 12)]
    [InlineData(14, 40, 15)]
    [InlineData(-14, -40, -15)]
    public void A_tilt_is_damped_away_from_the_centre_but_not_back(float axis, float step, float expected)
    {
        var orbit = _it.Object.Add<GyroOrbit>();
        Frames();
        var rate = float.DegreesToRadians(step) / (1 / 64f);
        Assert.Equal(expected, orbit.CalculateGimbal(axis, rate, 15, 0.5f), 0.001f);
    }

    [Fact]
    public void An_object_keeps_facing_another_one_that_moves()
    {
        var target = new SceneObject("target", layout: false).Transform;
        _it.Object.Add(new AlwaysFace { Target = target, Face = default, Up = Vector3.UnitY });
        foreach (var place in new Vector3[] { new(3, 4, 50), new(-20, 4, 5), new(0, 0, -9) })
        {
            target.LocalPosition = place;
            Frames();
            Near(Vector3.Normalize(place - _it.Position), _it.Forward());
        }
    }

    [Fact]
    public void A_moving_object_faces_its_direction_and_stays_upright()
    {
        _it.Object.Add<FaceVelocity>();
        Frames();
        _it.LocalPosition += new Vector3(2, 0, 0);
        Frames();
        Near(Vector3.UnitX, _it.Forward());
        Near(Vector3.UnitY, _it.Up());

        var steered = new SceneObject("steered", layout: false) { Transform = { LocalRotation = Turns.FromEuler(new(20, 50, 70)) } }.Transform;
        var forward = steered.Forward();
        steered.Object.Add<SteerOrientation>();
        Frames();
        Near(forward, steered.Forward());
        Assert.Equal(0, Vector3.Dot(Vector3.Cross(Vector3.UnitY, forward), steered.Up()), 0.001f);
    }

    [Fact]
    public void A_clip_moves_an_object_between_positions_set_at_run_time()
    {
        var flight = _it.Object.Add<XformAnimator>();
        flight.SetStartEnd(new(10, 0, 0), new(20, 0, 0));
        Assert.Equal(new(10, 0, 0), _it.Position);
        flight.Position = new(0, 3, 0, 0.5f);
        Frames();
        Near(new(15, 3, 0), _it.Position);
        Assert.Equal(flight.Position, flight.LerpPosition);
        flight.Destination = new(40, 0, 0);
        Frames();
        Near(new(25, 3, 0), _it.Position);

        // If other code moves it, it stays there until the clip continues.
        _it.Position = default;
        Frames(2);
        Near(default, _it.Position);
        flight.Position = new(0, 0, 0, 1.2f);
        Frames();
        Near(new(46, 0, 0), _it.Position);
    }

    [Fact]
    public void An_object_keeps_its_world_position_until_it_returns_to_its_pool()
    {
        var pinned = new SceneObject("pinned", _it.Object, layout: false).Add<StayAtStartPos>();
        Frames();
        _it.LocalPosition = new(100, 0, 0);
        Frames();
        Near(new(3, 4, 5), pinned.Transform.Position);
        pinned.ResetForPool();
        Frames();
        Near(new(100, 0, 0), pinned.Transform.Position);
    }

    [Fact]
    public void Cards_in_a_fan_tilt_with_their_distance_from_the_middle()
    {
        var page = new SceneObject("page", layout: true);
        page.Add<Canvas>();
        var row = new SceneObject("row", page);
        row.Rect.SetInsetAndSize(0, 0, 300, 100);
        row.Add<HorizontalGroup>();
        for (var i = 0; i < 3; i++)
        {
            var card = new SceneObject("card", row) { Rect = { WidthSource = SizeSource.Own, HeightSource = SizeSource.Own } };
            card.Rect.SetDimensionsWithCurrentAnchors(100, 100);
            card.Add(new TiltAway { DistanceForHalfRotation = 900, SinkFactor = 50 });
        }
        Frames();
        Assert.Equal([20f, 0f, -20f], row.Children.Select(card => MathF.Round(card.Transform.Turn, 2)));
        Assert.True(row.Children[0].Transform.LocalPosition.Y < -2 && row.Children[1].Transform.LocalPosition.Y == 0);
    }
}
