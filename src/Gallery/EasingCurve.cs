using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Draws an easing curve in its rectangle, with a dot that moves along it.</summary>
public sealed class EasingCurve : Mesh, IUpdate
{
    private const int Steps = 40;
    private const float LineWidth = 1.5f, Lap = 1.4f, Rest = 0.5f;

    private PennerEasingFunctions.PennerEasingFunction _curve = PennerEasingFunctions.Linear;
    private Box _drawn;

    [Set] public PennerEasingFunctionType Type { get; set; }
    [Set] public required LayoutRect Dot { get; set; }

    public void Update()
    {
        if (_drawn != Rect.Box) DrawCurve();
        Dot.AnchoredPosition = At(Math.Clamp((float)(Clock.Time % (Lap + 2 * Rest)) - Rest, 0, Lap) / Lap) - _drawn.Center;
    }

    protected override void OnCreated() => _curve = PennerEasingFunctions.GetFunction(Type);

    private void DrawCurve()
    {
        _drawn = Rect.Box;
        var (corners, triangles) = (new Vector2[2 * Steps + 2], new List<ushort>());
        for (ushort i = 0; i <= Steps; i++)
        {
            var (before, after) = (At(MathF.Max(i - 0.5f, 0) / Steps), At(MathF.Min(i + 0.5f, Steps) / Steps));
            var side = Vector2.Normalize(new(before.Y - after.Y, after.X - before.X)) * LineWidth / 2;
            (corners[2 * i], corners[2 * i + 1]) = (At((float)i / Steps) + side, At((float)i / Steps) - side);
            var first = (ushort)(2 * i);
            if (i < Steps) triangles.AddRange([first, (ushort)(first + 1), (ushort)(first + 2), (ushort)(first + 1), (ushort)(first + 2), (ushort)(first + 3)]);
        }
        (Vertices, Triangles) = (corners, [.. triangles]);
    }

    private Vector2 At(float progress) => _drawn.Min + _drawn.Size * new Vector2(progress, _curve(progress, 0, 1, 1));
}
