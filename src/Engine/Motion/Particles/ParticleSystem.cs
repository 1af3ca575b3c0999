using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Emits particles while it is enabled, for one <see cref="Duration"/> or in a loop. After a stop, existing particles
/// finish their lifetime.
/// </summary>
public sealed class ParticleSystem : Drawable, ILateUpdate
{
    /// <summary>The initial capacity. Most systems never need their maximum.</summary>
    private const int FirstParticles = 16;

    private Particle[] _particles = [];
    private Sprite[] _sprites = [];
    private int _count;
    private float _time, _due;
    private bool _burstIsDue;
    private Matrix4x4 _previousPlace;
    private Box _bounds;

    [Set] public Picture? Picture { get; set; }

    /// <summary>Particles per second.</summary>
    [Set] public float Rate { get; set; } = 10;

    /// <summary>The number of particles emitted at once at the start of each cycle.</summary>
    [Set] public int Burst { get; set; }

    /// <summary>The length of a cycle in seconds.</summary>
    [Set] public float Duration { get; set; } = 5;

    [Set] public bool Loops { get; set; } = true;

    /// <summary>Whether particles are emitted automatically. <see cref="Emit"/> always works.</summary>
    [Set] public bool Emits { get; set; } = true;

    /// <summary>Whether the system starts when it is enabled.</summary>
    [Set] public bool PlaysAtOnce { get; set; } = true;

    /// <summary>The maximum number of live particles.</summary>
    [Set] public int MaxParticles { get; set; } = 200;

    [Set] public FloatRange Lifetime { get; set; } = 1;
    [Set] public FloatRange Speed { get; set; } = 40;
    [Set(Name = "startSize")] public FloatRange Size { get; set; } = 8;
    [Set(Name = "startTurn")] public FloatRange Turn { get; set; }
    [Set] public FloatRange Spin { get; set; }

    /// <summary>The direction of emission in degrees, counter-clockwise from the right.</summary>
    [Set] public float Direction { get; set; } = 90;

    /// <summary>The angle of the emission cone in degrees; 360 emits in all directions.</summary>
    [Set] public float Spread { get; set; } = 30;

    /// <summary>The size of the rectangle around the object in which particles appear.</summary>
    [Set] public Vector2 Area { get; set; }

    /// <summary>The downward acceleration in units per second squared; negative values make particles rise.</summary>
    [Set] public float Gravity { get; set; }

    /// <summary>The air resistance. At 1, about a third of the speed remains after one second.</summary>
    [Set] public float Drag { get; set; }

    /// <summary>Whether particles rotate into their direction of flight. The picture must point to the right.</summary>
    [Set] public bool LooksAhead { get; set; }

    /// <summary>Whether existing particles keep their position in the world when the object moves.</summary>
    [Set] public bool StaysBehind { get; set; }

    /// <summary>The initial colour of particles.</summary>
    [Set] public Color StartColor { get; set; } = Color.White;

    /// <summary>Multiplied with the particle's colour over its lifetime.</summary>
    [Set] public ColorRamp? ColorOverLife { get; set; }

    /// <summary>Multiplied with the particle's size over its lifetime, from 0 to 1.</summary>
    [Set] public Curve? SizeOverLife { get; set; }

    /// <summary>Whether the system is between its start and its stop, or the end of a single cycle.</summary>
    public bool IsPlaying { get; private set; }

    public int LiveCount => _count;

    /// <summary>The live particles. They can be changed in place; the span is valid until particles are added or expire.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, _count);

    public override Picture? ShownPicture => Picture;

    public override Box Bounds => _bounds;

    /// <summary>Starts a new cycle. Existing particles stay.</summary>
    public void Play()
    {
        IsPlaying = true;
        _burstIsDue = true;
        _time = 0;
        _due = 0;
    }

    /// <summary>Stops emitting. Existing particles finish their lifetime.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear() => _count = 0;

    /// <summary>Removes all particles and starts a new cycle.</summary>
    public void Rewind()
    {
        Clear();
        Play();
    }

    /// <summary>Emits particles immediately.</summary>
    public void Emit(int count)
    {
        // Apply the object's movement to the existing particles before adding new ones.
        if (StaysBehind) StayBehind();
        for (; count > 0; count--) Add(0);
    }

    public void LateUpdate()
    {
        var seconds = Clock.Delta;
        if (StaysBehind) StayBehind();
        var kept = 0;
        for (var i = 0; i < _count; i++)
            if (Age(ref _particles[i], seconds)) _particles[kept++] = _particles[i];
        _count = kept;
        if (IsPlaying) EmitFor(seconds);
        Measure();
    }

    protected override void OnEnabled()
    {
        _previousPlace = Transform.Matrix;
        if (PlaysAtOnce) Rewind();
    }

    protected override void OnDisabled() => Clear();

    protected internal override void Draw(Painter painter)
    {
        if (Picture is null || _count == 0) return;
        if (_sprites.Length < _count) _sprites = new Sprite[_particles.Length];
        for (var i = 0; i < _count; i++)
        {
            ref readonly var particle = ref _particles[i];
            var color = ColorOverLife is null ? particle.Color : particle.Color * ColorOverLife.At(AgeOf(particle));
            var ahead = LooksAhead ? float.RadiansToDegrees(MathF.Atan2(particle.Velocity.Y, particle.Velocity.X)) : 0;
            _sprites[i] = new Sprite(particle.Position, particle.Turn + ahead, SizeOf(particle), color);
        }
        painter.DrawSprites(Picture, _sprites.AsSpan(0, _count), Color);
    }

    private void EmitFor(float seconds)
    {
        _time += seconds;
        if (Emits)
        {
            if (_burstIsDue) Emit(Burst);
            _due += Rate * seconds;
            // Distribute the start times over the frame, so that fast particles form an even stream.
            for (var first = _due; _due >= 1; _due--) Add(seconds * (_due - 1) / first);
        }
        _burstIsDue = false;
        if (_time < Duration) return;
        if (!Loops) IsPlaying = false;
        else (_time, _burstIsDue) = (Duration > 0 ? _time % Duration : 0, true);
    }

    /// <param name="age">The seconds since the particle was emitted.</param>
    private void Add(float age)
    {
        if (_count >= MaxParticles) return;
        if (_count == _particles.Length) Array.Resize(ref _particles, Math.Min(MaxParticles, Math.Max(FirstParticles, 2 * _count)));
        var random = World.Random;
        var angle = float.DegreesToRadians(Direction + Spread * (random.NextSingle() - 0.5f));
        var lifetime = Lifetime.Pick(random);
        var particle = new Particle
        {
            Position = Area * new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f),
            Velocity = new Vector2(MathF.Cos(angle), MathF.Sin(angle)) * Speed.Pick(random),
            Turn = Turn.Pick(random),
            Spin = Spin.Pick(random),
            Size = Size.Pick(random),
            Color = StartColor,
            Remaining = lifetime,
            Lifetime = lifetime,
        };
        if (Age(ref particle, age)) _particles[_count++] = particle;
    }

    /// <returns>Whether the particle is still alive.</returns>
    private bool Age(ref Particle particle, float seconds)
    {
        particle.Remaining -= seconds;
        if (particle.Remaining <= 0) return false;
        particle.Velocity.Y -= Gravity * seconds;
        if (Drag > 0) particle.Velocity *= MathF.Exp(-Drag * seconds);
        particle.Position += particle.Velocity * seconds;
        particle.Turn += particle.Spin * seconds;
        return true;
    }

    private float SizeOf(in Particle particle) =>
        SizeOverLife is null ? particle.Size : particle.Size * SizeOverLife.At(AgeOf(particle));

    /// <summary>The elapsed part of the lifetime, from 0 to 1.</summary>
    private static float AgeOf(in Particle particle) => particle.Lifetime > 0 ? 1 - particle.Remaining / particle.Lifetime : 1;

    private void StayBehind()
    {
        var place = Transform.Matrix;
        if (place == _previousPlace) return;
        if (Matrix4x4.Invert(place, out var inverse))
        {
            var back = _previousPlace * inverse;
            foreach (ref var particle in Particles)
            {
                particle.Position = Vector2.Transform(particle.Position, back);
                particle.Velocity = Vector2.TransformNormal(particle.Velocity, back);
            }
        }
        _previousPlace = place;
    }

    private void Measure()
    {
        if (_count == 0)
        {
            _bounds = default;
            return;
        }
        var (min, max, largest) = (new Vector2(float.MaxValue), new Vector2(float.MinValue), 0f);
        foreach (ref readonly var particle in Particles)
        {
            min = Vector2.Min(min, particle.Position);
            max = Vector2.Max(max, particle.Position);
            largest = Math.Max(largest, SizeOf(particle));
        }
        _bounds = Box.Between(min, max).Grow(largest);
    }
}
