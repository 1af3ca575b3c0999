using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Lets small pictures fly. It emits from the moment it is switched on: once through its <see cref="Duration"/>, or
/// in laps. A stopped system lets its living particles finish.
/// </summary>
public sealed class ParticleSystem : Drawable, ILateUpdate
{
    private Particle[] _particles = [];
    private Sprite[] _sprites = [];
    private int _count;
    private float _time, _due;
    private bool _burstIsDue;
    private Matrix4x4 _formerPlace;
    private Box _bounds;

    [Set] public Picture? Picture { get; set; }

    /// <summary>Particles in a second.</summary>
    [Set] public float Rate { get; set; } = 10;

    /// <summary>So many at once at the start of each lap.</summary>
    [Set] public int Burst { get; set; }

    /// <summary>Seconds of a lap.</summary>
    [Set] public float Duration { get; set; } = 5;

    [Set] public bool Loops { get; set; } = true;

    /// <summary>The switch for everything that comes by itself; <see cref="Emit"/> works in any case.</summary>
    [Set] public bool Emits { get; set; } = true;

    /// <summary>Starts whenever it is switched on.</summary>
    [Set] public bool PlaysAtOnce { get; set; } = true;

    /// <summary>When there are so many, no more come.</summary>
    [Set] public int Most { get; set; } = 200;

    [Set] public FloatRange Lifetime { get; set; } = 1;
    [Set] public FloatRange Speed { get; set; } = 40;
    [Set(Name = "startSize")] public FloatRange Size { get; set; } = 8;
    [Set(Name = "startTurn")] public FloatRange Turn { get; set; }
    [Set] public FloatRange Spin { get; set; }

    /// <summary>Where they fly: degrees, counter-clockwise from the right.</summary>
    [Set] public float Direction { get; set; } = 90;

    /// <summary>Degrees of the fan around the direction; 360 is all around.</summary>
    [Set] public float Spread { get; set; } = 30;

    /// <summary>They appear somewhere in a rectangle of this size around the object's place.</summary>
    [Set] public Vector2 Area { get; set; }

    /// <summary>Units in a second per second, downwards; negative lets them rise.</summary>
    [Set] public float Gravity { get; set; }

    /// <summary>How much the air slows them: at 1, a third of their speed is left after a second.</summary>
    [Set] public float Drag { get; set; }

    /// <summary>For pictures that point to the right: they look where they fly.</summary>
    [Set] public bool LooksAhead { get; set; }

    /// <summary>Living particles stay where they are in the world when the object moves.</summary>
    [Set] public bool StaysBehind { get; set; }

    /// <summary>The colour that new particles get.</summary>
    [Set] public Color StartColor { get; set; } = Color.White;

    /// <summary>Multiplies the colour of a particle while it lives.</summary>
    [Set] public ColorRamp? ColorOverLife { get; set; }

    /// <summary>Multiplies the size of a particle while it lives; times from 0 to 1.</summary>
    [Set] public Curve? SizeOverLife { get; set; }

    /// <summary>Between start and stop, or the end of its only lap.</summary>
    public bool IsPlaying { get; private set; }

    public int LiveCount => _count;

    /// <summary>The living particles, to be read and changed in place, until the next frame.</summary>
    public Span<Particle> Particles => _particles.AsSpan(0, _count);

    public override Box Bounds => _bounds;

    /// <summary>From the beginning of a lap; what lives goes on.</summary>
    public void Play()
    {
        (IsPlaying, _burstIsDue, _time, _due) = (true, true, 0, 0);
    }

    /// <summary>No more come; those that live finish.</summary>
    public void Stop() => IsPlaying = false;

    public void Clear() => _count = 0;

    /// <summary>As if it were switched on again.</summary>
    public void Rewind()
    {
        Clear();
        Play();
    }

    /// <summary>So many now.</summary>
    public void Emit(int count)
    {
        // New ones belong to the place where the system is now; only older ones are left behind.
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
        _formerPlace = Transform.Matrix;
        if (PlaysAtOnce) Rewind();
    }

    protected override void OnDisabled() => Clear();

    protected internal override void Draw(Painter painter)
    {
        if (Picture is null || _count == 0) return;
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
            // Spread over the frame, so that fast ones come in a stream and not in lumps.
            for (var first = _due; _due >= 1; _due--) Add(seconds * (_due - 1) / first);
        }
        _burstIsDue = false;
        if (_time < Duration) return;
        if (!Loops) IsPlaying = false;
        else (_time, _burstIsDue) = (Duration > 0 ? _time % Duration : 0, true);
    }

    /// <param name="age">Seconds that it has flown already.</param>
    private void Add(float age)
    {
        if (_count >= Most) return;
        if (_particles.Length < Most)
        {
            Array.Resize(ref _particles, Most);
            _sprites = new Sprite[Most];
        }
        var random = World.Random;
        var way = float.DegreesToRadians(Direction + Spread * (random.NextSingle() - 0.5f));
        var lifetime = Lifetime.Pick(random);
        var particle = new Particle
        {
            Position = Area * new Vector2(random.NextSingle() - 0.5f, random.NextSingle() - 0.5f),
            Velocity = new Vector2(MathF.Cos(way), MathF.Sin(way)) * Speed.Pick(random),
            Turn = Turn.Pick(random),
            Spin = Spin.Pick(random),
            Size = Size.Pick(random),
            Color = StartColor,
            Remaining = lifetime,
            Lifetime = lifetime,
        };
        if (Age(ref particle, age)) _particles[_count++] = particle;
    }

    /// <returns>Whether it still lives.</returns>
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

    /// <summary>From 0 to 1.</summary>
    private static float AgeOf(in Particle particle) => particle.Lifetime > 0 ? 1 - particle.Remaining / particle.Lifetime : 1;

    private void StayBehind()
    {
        var place = Transform.Matrix;
        if (place == _formerPlace) return;
        if (Matrix4x4.Invert(place, out var inverse))
        {
            var back = _formerPlace * inverse;
            foreach (ref var particle in Particles)
            {
                particle.Position = Vector2.Transform(particle.Position, back);
                particle.Velocity = Vector2.TransformNormal(particle.Velocity, back);
            }
        }
        _formerPlace = place;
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
