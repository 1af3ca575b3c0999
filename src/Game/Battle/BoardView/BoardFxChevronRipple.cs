using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Waves that run from matches over the board while a move resolves. They are not drawn; dust emitters can follow them.</summary>
public sealed class BoardFxChevronRipple
{
    /// <summary>The range of a wave.</summary>
    private const float kSourceExpiryLength = MathF.PI / 2;

    /// <summary>The height of a board that is one unit wide.</summary>
    private const float BoardHeight = 5 / 7f;

    private const float DustDepth = -1.01f;

    private readonly List<RippleSource> _rippleSources = [];
    private readonly Dictionary<RippleSource, BoardFxDust> _emitterDustLookup = [];

    /// <summary>The id of the update that owns the effect. A later update ends it.</summary>
    public Guid AnimHandle { get; set; }

    public bool IsActive { get; private set; }

    public int GetNumActiveSources()
    {
        var count = 0;
        foreach (var source in _rippleSources)
            if (source.Active) count++;
        return count;
    }

    public int GetNumActiveEmitters() => IsActive ? GetNumActiveSources() : 0;

    public void BeginUpdate() => IsActive = true;

    public void EndUpdate()
    {
        IsActive = false;
        ClearSources();
    }

    public void ClearSources() => _rippleSources.Clear();

    public void ClearAllDustEmitters()
    {
        foreach (var dust in _emitterDustLookup.Values)
            if (dust.IsAlive()) dust.Object.Destroy();
        _emitterDustLookup.Clear();
    }

    /// <param name="now">In seconds, like all times here.</param>
    public void AddEmitter(Vector3 position, Vector3 direction, float width, float now, BoardFxDust? dust)
    {
        if (!IsActive) return;
        var source = AddSource(position.XY(), direction.XY(), width * 0.2f, now);
        if (dust.IsAlive()) _emitterDustLookup[source] = dust;
    }

    public RippleSource AddSource(Vector2 pos, Vector2 dir, float width, float beginTime)
    {
        var source = new RippleSource(pos, dir, width, beginTime);
        _rippleSources.Add(source);
        return source;
    }

    public void UpdateProgress(float t)
    {
        if (!IsActive) return;
        ExpireSources(t);
        foreach (var (source, dust) in _emitterDustLookup)
            if (dust.IsAlive()) UpdateDustEmitter(dust, source, t);
    }

    public void ExpireSources(float t)
    {
        foreach (var source in _rippleSources)
        {
            var passed = t - source.BeginTime - RippleSource.IncubationDuration;
            if (source.Active && passed > 0 && WavePointDisplacement(0, passed, source) >= kSourceExpiryLength) source.Active = false;
        }
    }

    public void UpdateDustEmitter(BoardFxDust dust, RippleSource source, float t)
    {
        var at = source.Pos + WaveNormalizedDisplacement(source, t) * source.Dir;
        var isOnBoard = source.Active && Vector2.Clamp(at, dust.EmitterPositionMin, dust.EmitterPositionMax) == at;
        if (isOnBoard) dust.Transform.LocalPosition = new(at, DustDepth);
        dust.SetEmission(isOnBoard);
    }

    /// <summary>Returns the distance from the source to the edge of the board, along the wave's main axis.</summary>
    public float DustRange(RippleSource source) => MathF.Abs(source.Dir.X) > MathF.Abs(source.Dir.Y)
        ? source.Dir.X >= 0 ? 1 - source.Pos.X : source.Pos.X
        : source.Dir.Y >= 0 ? BoardHeight - source.Pos.Y : source.Pos.Y;

    public float WaveNormalizedDisplacement(RippleSource source, float t)
    {
        var passed = t - source.BeginTime - RippleSource.IncubationDuration;
        return passed <= 0 ? 0 : WavePointDisplacement(0, MathF.Exp(4 * passed) - 1, source) / RippleSource.Freq;
    }

    /// <param name="perpendicularDist">From the wave's axis.</param>
    /// <param name="srcTime">The time since the start of the wave.</param>
    public static float WavePointDisplacement(float perpendicularDist, float srcTime, RippleSource source)
    {
        if (perpendicularDist > source.Width) return 0;
        var side = perpendicularDist / source.Width;
        var speed = MathF.Min(RippleSource.Speed + RippleSource.Accel * (1 - 2 * side * side) * srcTime, RippleSource.MaxSpeed);
        return speed * RippleSource.Speed * 0.5f * srcTime;
    }

    /// <summary>A wave.</summary>
    public sealed class RippleSource(Vector2 pos, Vector2 dir, float width, float beginTime)
    {
        public const float Freq = 8 * MathF.PI, Speed = MathF.PI, Accel = 4 * MathF.PI, MaxSpeed = 6 * MathF.PI;

        /// <summary>Seconds before the wave starts.</summary>
        public const float IncubationDuration = 0.15f;

        public Vector2 Pos { get; } = pos;
        public Vector2 Dir { get; } = dir;
        public float Width { get; } = width;
        public float BeginTime { get; } = beginTime;
        public bool Active { get; set; } = true;
    }
}
