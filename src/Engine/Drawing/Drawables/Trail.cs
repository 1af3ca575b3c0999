using System.Numerics;

namespace Vantorial.Engine;

/// <summary>Draws a trail behind a moving object.</summary>
public sealed class Trail : Drawable, ILateUpdate
{
    private readonly List<Mark> _marks = [];
    private Vector2[] _corners = [], _uv = [];
    private Color[] _colors = [];
    private ushort[] _triangles = [];
    private bool _wasLaidOut;

    [Set] public Picture? Picture { get; set; }

    /// <summary>The lifetime of each point in seconds.</summary>
    [Set] public float Duration { get; set; } = 0.5f;

    /// <summary>In units, at the object and at the end of the trail.</summary>
    [Set] public float StartWidth { get; set; } = 10;
    [Set] public float EndWidth { get; set; }

    [Set] public Color StartColor { get; set; } = Color.White;
    [Set] public Color EndColor { get; set; } = new(1, 1, 1, 0);

    /// <summary>The distance between two points, in units.</summary>
    [Set] public float Step { get; set; } = 4;

    /// <summary>Whether new points are added. The existing trail fades in any case.</summary>
    [Set] public bool Emits { get; set; } = true;

    public override Box Bounds
    {
        get
        {
            if (_marks.Count < 2 || !Matrix4x4.Invert(Transform.Matrix, out var toLocal)) return default;
            var (min, max) = (new Vector2(float.MaxValue), new Vector2(float.MinValue));
            foreach (var mark in _marks)
            {
                var point = Local(mark, toLocal);
                (min, max) = (Vector2.Min(min, point), Vector2.Max(max, point));
            }
            return Box.Between(min, max).Grow(MathF.Max(StartWidth, EndWidth));
        }
    }

    /// <summary>Removes the trail, for objects that jump to another position.</summary>
    public void Clear() => _marks.Clear();

    public void LateUpdate()
    {
        var now = Clock.Time;
        var expired = 0;
        while (expired < _marks.Count && now - _marks[expired].Time > Duration) expired++;
        _marks.RemoveRange(0, expired);
        if (!_wasLaidOut && Transform is LayoutRect)
        {
            // Skip the first frame, since layout groups position the object only at its end.
            _wasLaidOut = true;
            return;
        }
        if (!Emits) return;
        var position = Transform.Position;
        if (_marks.Count >= 2 && Vector3.Distance(_marks[^2].Place, position) < Step) _marks.RemoveAt(_marks.Count - 1);
        _marks.Add(new Mark(position, now));
    }

    protected override void OnDisabled()
    {
        Clear();
        _wasLaidOut = false;
    }

    protected internal override void Draw(Painter painter)
    {
        if (_marks.Count < 2 || !Matrix4x4.Invert(Transform.Matrix, out var toLocal)) return;
        Reserve(_marks.Count);
        for (var i = 0; i < _marks.Count; i++)
        {
            var before = Local(_marks[Math.Max(i - 1, 0)], toLocal);
            var current = Local(_marks[i], toLocal);
            var after = Local(_marks[Math.Min(i + 1, _marks.Count - 1)], toLocal);
            var direction = after - before;
            var length = direction.Length();
            var side = length > 0 ? new Vector2(-direction.Y, direction.X) / length : Vector2.UnitY;
            var age = Duration > 0 ? Math.Clamp((float)(Clock.Time - _marks[i].Time) / Duration, 0, 1) : 1;
            side *= float.Lerp(StartWidth, EndWidth, age) / 2;
            (_corners[2 * i], _corners[2 * i + 1]) = (current + side, current - side);
            (_uv[2 * i], _uv[2 * i + 1]) = (new(1 - age, 1), new(1 - age, 0));
            _colors[2 * i] = _colors[2 * i + 1] = Color.Lerp(StartColor, EndColor, age);
        }
        var corners = 2 * _marks.Count;
        painter.DrawTriangles(Picture, _corners.AsSpan(0, corners), _uv.AsSpan(0, corners), _colors.AsSpan(0, corners),
            _triangles.AsSpan(0, 6 * (_marks.Count - 1)), Color);
    }

    private static Vector2 Local(in Mark mark, in Matrix4x4 toLocal)
    {
        var point = Vector3.Transform(mark.Place, toLocal);
        return new(point.X, point.Y);
    }

    private void Reserve(int marks)
    {
        if (_corners.Length >= 2 * marks) return;
        var size = (int)BitOperations.RoundUpToPowerOf2((uint)marks);
        _corners = new Vector2[2 * size];
        _uv = new Vector2[2 * size];
        _colors = new Color[2 * size];
        _triangles = new ushort[6 * size];
        for (var i = 0; i < size; i++)
            for (var j = 0; j < 6; j++) _triangles[6 * i + j] = (ushort)(2 * i + j switch { 0 => 0, 1 or 3 => 1, 2 or 5 => 2, _ => 3 });
    }

    private readonly record struct Mark(Vector3 Place, double Time);
}
