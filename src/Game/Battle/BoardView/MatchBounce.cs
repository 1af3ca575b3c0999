using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows copies of matched gems that fly out of this object, spread over an area and return. Removes itself afterwards. The
/// object's scale is the size of a gem.
/// </summary>
public sealed class MatchBounce : Component
{
    private readonly List<Copy> _gemRenderers = [];
    private Box3 _vol;
    private bool _configured, _animatingIn = true;

    /// <summary>The progress of the movement out, from 0 to 1 or beyond. The curve defines its duration.</summary>
    [Set] public required Curve AnimateIn { get; init; }

    /// <summary>The progress of the return, from 1 to 0.</summary>
    [Set] public required Curve AnimateOut { get; init; }

    /// <summary>Ordered gems lie on a spiral: the base of its logarithm, degrees for each step of that, and the distance between gems in radii.</summary>
    [Set] public float Spiral { get; set; } = 1.4142135f;
    [Set] public float Torque { get; set; } = 360;
    [Set] public float Spread { get; set; } = 1 / 6f;

    /// <summary>The delay between the first and the last gem, as a fraction of the movement out.</summary>
    [Set(Name = "totalstagger")] public float Totalstagger { get; set; } = 0.24f;

    /// <param name="bounds">The area; without one, gems stay at this object.</param>
    /// <param name="ordered">Whether to place the gems on a spiral, without overlaps. Otherwise they are placed at random.</param>
    public void Configure(IGemBoardRenderer renderBoard, IReadOnlyList<IMatchInfo> matches, LayoutRect? bounds, bool ordered)
    {
        Clear();
        var radius = Transform.LocalScale.X / 2;
        _vol = BoundsOf(bounds).Inset(new(radius));
        var shape = _vol.Extents == Vector3.Zero ? Vector3.Zero : Vector3.Normalize(_vol.Extents);
        foreach (var match in matches)
        {
            foreach (var gem in match.InfoGetGems())
            {
                if (renderBoard.PlaceGemForVFX(gem.GemType, Object) is not { } view) continue;
                var anchor = ordered ? _vol.Clamp(_vol.Center + OnSpiral(_gemRenderers.Count, radius) * shape) : _vol.GetRandomPoint();
                view.Object.Active = false;
                BoardLayers.SetLayer(view.Object, BoardLayers.MatchBoardOverlay);
                _gemRenderers.Add(new(view, anchor, ordered ? radius : 0));
            }
        }
        _configured = true;
    }

    /// <summary>Moves the gems out, and back after <see cref="Stop"/>.</summary>
    public void Play()
    {
        if (!_configured) return;
        (_configured, _animatingIn) = (false, true);
        StartRoutine(Hold());
    }

    /// <summary>Moves the gems out and back immediately.</summary>
    public void PlayOneShot()
    {
        if (!_configured) return;
        _configured = false;
        StartRoutine(OneShot());
    }

    public void Stop() => _animatingIn = false;

    private IEnumerator Hold()
    {
        var (stagger, duration) = Begin();
        var total = duration + stagger * (_gemRenderers.Count - 1);
        var origin = Transform.Position;
        var progress = 0f;
        do
        {
            var previousProgress = progress;
            progress = Math.Clamp(progress + (_animatingIn ? Clock.Delta : -Clock.Delta) / total, 0, 1);
            if (_animatingIn) KeepApart();
            foreach (var copy in _gemRenderers)
            {
                copy.Progress += (progress - previousProgress) * total / duration;
                copy.Place(origin, AnimateIn.At(Math.Clamp(copy.Progress, 0, 1) * duration));
            }
            yield return null;
        }
        while (progress > 0 || _animatingIn);
        End();
    }

    private IEnumerator OneShot()
    {
        var (stagger, duration) = Begin();
        var total = duration + AnimateOut.Length + stagger * (_gemRenderers.Count - 1);
        var origin = Transform.Position;
        for (var progress = 0f; progress < 1; progress += Clock.Delta / total)
        {
            foreach (var copy in _gemRenderers)
            {
                copy.Progress += Clock.Delta / (copy.Progress <= 1 ? duration : AnimateOut.Length);
                copy.Place(origin, copy.Progress <= 1
                    ? AnimateIn.At(Math.Clamp(copy.Progress, 0, 1) * duration)
                    : AnimateOut.At(Math.Clamp(copy.Progress - 1, 0, 1) * AnimateOut.Length));
            }
            yield return null;
        }
        End();
    }

    private (float Stagger, float Duration) Begin()
    {
        var stagger = Totalstagger / Math.Max(_gemRenderers.Count, 1);
        for (var i = 0; i < _gemRenderers.Count; i++)
        {
            _gemRenderers[i].View.Object.Active = true;
            _gemRenderers[i].Progress = -stagger * i;
        }
        return (stagger, AnimateIn.Length);
    }

    private void End()
    {
        Clear();
        Object.Destroy();
    }

    private void Clear()
    {
        foreach (var copy in _gemRenderers)
            if (copy.View.IsAlive()) copy.View.Destroy();
        _gemRenderers.Clear();
    }

    /// <summary>Gems that overlap push each other away.</summary>
    private void KeepApart()
    {
        for (var i = 0; i < _gemRenderers.Count; i++)
        {
            for (var j = i + 1; j < _gemRenderers.Count; j++)
            {
                var (one, other) = (_gemRenderers[i], _gemRenderers[j]);
                var between = other.Anchor - one.Anchor;
                var (distance, minDistance) = (between.Length(), one.Radius + other.Radius);
                if (distance >= minDistance) continue;
                var direction = distance > 0.01f ? between / distance : Vector3.UnitX;
                // Correct a part of the overlap in each frame, to avoid jumps.
                var push = direction * ((minDistance - distance) / 2 * MathF.Min(1, 12 * Clock.Delta));
                one.Anchor = _vol.Clamp(one.Anchor - push);
                other.Anchor = _vol.Clamp(other.Anchor + push);
            }
        }
    }

    private Vector3 OnSpiral(int index, float radius)
    {
        var angle = index == 0 ? 0 : MathF.Log(index, Spiral) * float.DegreesToRadians(Torque);
        return new Vector3(MathF.Cos(angle), MathF.Sin(angle), 0) * (radius * index * Spread);
    }

    private Box3 BoundsOf(LayoutRect? bounds)
    {
        if (bounds.Live() is not { } rect) return new(Transform.Position, Vector3.Zero);
        Span<Vector3> corners = stackalloc Vector3[4];
        rect.GetWorldCorners(corners);
        return Box3.Between(corners[0], corners[2]);
    }

    /// <param name="radius">0 for a gem that may overlap others.</param>
    private sealed class Copy(GemRenderer view, Vector3 anchor, float radius)
    {
        public GemRenderer View { get; } = view;
        public float Radius { get; } = radius;
        public Vector3 Anchor { get; set; } = anchor;
        public float Progress { get; set; }

        public void Place(Vector3 origin, float part)
        {
            if (View.IsAlive()) View.Transform.Position = origin + (Anchor - origin) * part;
        }
    }
}
