using System.Numerics;

namespace Vantorial.Engine.Tests.Motion;

public class ParticleTests : IDisposable
{
    private readonly MotionWorld _game = new();

    public void Dispose() => _game.Dispose();

    private ParticleSystem Add(ParticleSystem system) => _game.Object("sparks").Add(system);

    [Fact]
    public void Particles_finish_after_their_system_has_stopped()
    {
        var sparks = Add(new ParticleSystem { Rate = 20, Burst = 5, Lifetime = 1 });
        _game.Run(0.5);
        Assert.InRange(sparks.LiveCount, 14, 15);
        sparks.Stop();
        _game.Run(0.4);
        Assert.InRange(sparks.LiveCount, 14, 15);
        _game.Run(0.7);
        Assert.Equal(0, sparks.LiveCount);
        sparks.Rewind();
        _game.Frame();
        Assert.Equal(5, sparks.LiveCount);
    }

    [Theory]
    [InlineData(true, true, 6)]
    [InlineData(false, true, 2)]
    [InlineData(true, false, 0)]
    public void Each_cycle_emits_a_burst(bool loops, bool emits, int count)
    {
        var sparks = Add(new ParticleSystem { Rate = 0, Burst = 2, Duration = 0.5f, Lifetime = 9, Loops = loops, Emits = emits });
        _game.Run(1.25);
        Assert.Equal(count, sparks.LiveCount);
        Assert.Equal(loops, sparks.IsPlaying);
    }

    [Fact]
    public void Particles_can_be_emitted_and_removed_by_code()
    {
        var sparks = Add(new ParticleSystem { PlaysAtOnce = false, MaxParticles = 8, Lifetime = new(2, 3), StartColor = Color.Black });
        _game.Run(0.5);
        Assert.Equal(0, sparks.LiveCount);
        sparks.Emit(10);
        Assert.Equal((8, Color.Black), (sparks.LiveCount, sparks.Particles[7].Color));
        foreach (ref var particle in sparks.Particles[..3]) particle.Remaining = 0;
        _game.Frame();
        Assert.Equal(5, sparks.LiveCount);
    }

    [Fact]
    public void Particles_move_with_their_speed_and_gravity()
    {
        var sparks = Add(new ParticleSystem { PlaysAtOnce = false, Speed = 100, Direction = 0, Spread = 0, Gravity = 50, Lifetime = 5 });
        sparks.Emit(1);
        _game.Run(1);
        var place = sparks.Particles[0].Position;
        Assert.Equal(100, place.X, 0.1f);
        Assert.Equal(-25, place.Y, 1f);
        Assert.True(sparks.Bounds.Contains(place));
    }

    [Fact]
    public void Particles_can_keep_their_world_position()
    {
        var comet = Add(new ParticleSystem { PlaysAtOnce = false, Speed = 0, Lifetime = 5, StaysBehind = true });
        comet.Emit(1);
        comet.Transform.LocalPosition = new(30, 0, 0);
        comet.Transform.LocalScale = new(2);
        comet.Emit(1);
        _game.Frame();
        Assert.Equal(new Vector2(-15, 0), comet.Particles[0].Position);
        Assert.Equal(Vector2.Zero, comet.Particles[1].Position);
    }

    [Fact]
    public void Continuous_emission_allocates_nothing()
    {
        Add(new ParticleSystem { Rate = 60, SizeOverLife = Curve.Parse("0 1, 1 0"), Drag = 1 });
        Assert.Equal(0, _game.Allocated());
    }
}
