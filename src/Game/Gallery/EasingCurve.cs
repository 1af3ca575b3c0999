using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Draws an easing curve from the lower left to the upper right of its rectangle, and lets a dot run along it.</summary>
public sealed class EasingCurve : Mesh, IUpdate
{
    private const int Steps = 40;
    private const float LineWidth = 1.5f, Lap = 1.4f, Rest = 0.5f;

    private PennerEasingFunctions.PennerEasingFunction _curve = PennerEasingFunctions.Linear;

    [Set] public PennerEasingFunctionType Type { get; set; }
    [Set] public required LayoutRect Dot { get; set; }

    public void Update() => Dot.AnchoredPosition = At(Math.Clamp((float)(Clock.Time % (Lap + 2 * Rest)) - Rest, 0, Lap) / Lap) - Rect.Box.Center;

    protected override void OnFirstFrame()
    {
        _curve = PennerEasingFunctions.GetFunction(Type);
        (Vertices, Triangles) = (new Vector2[2 * Steps + 2], new ushort[6 * Steps]);
        for (var i = 0; i <= Steps; i++)
        {
            var along = At((i + 0.5f) / Steps) - At((i - 0.5f) / Steps);
            var side = Vector2.Normalize(new(-along.Y, along.X)) * LineWidth / 2;
            (Vertices[2 * i], Vertices[2 * i + 1]) = (At((float)i / Steps) + side, At((float)i / Steps) - side);
            if (i == Steps) break;
            ReadOnlySpan<int> corners = [0, 1, 2, 1, 2, 3];
            for (var corner = 0; corner < 6; corner++) Triangles[6 * i + corner] = (ushort)(2 * i + corners[corner]);
        }
        Changed();
    }

    private Vector2 At(float progress) => Rect.Box.Min + Rect.Box.Size * new Vector2(progress, _curve(progress, 0, 1, 1));
}
