using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Objects move to the stage when touched. A reset moves all of them back to their places.</summary>
public sealed class MovingObjects : Component
{
    private const float Flight = 0.7f, Arc = 60, Size = 1.6f, Sway = 5;

    private readonly HashSet<SceneObject> _moved = [];

    [Set] public required RoutineHarness Routines { get; set; }

    /// <summary>The objects, and their positions on the stage.</summary>
    [Set] public SceneObject[] Objects { get; set; } = [];
    [Set] public SceneObject[] Targets { get; set; } = [];

    public void Bring(int number)
    {
        var item = Objects[number];
        if (!_moved.Add(item)) return;
        var start = item.Transform.LocalPosition;
        Routines.Add(Play(item.Transform, Targets[number].Transform.Position), after: () =>
        {
            _moved.Remove(item);
            (item.Transform.LocalPosition, item.Transform.LocalScale, item.Transform.Turn) = (start, Vector3.One, 0);
        });
    }

    public void Reset()
    {
        Routines.Object.Active = false;
        Routines.Object.Active = true;
    }

    private IEnumerator Play(Transform item, Vector3 mark)
    {
        var from = item.Position;
        for (var time = 0f; time < Flight; time += Clock.Delta)
        {
            var part = Ease.InOut.At(time / Flight);
            item.Position = Vector3.Lerp(from, mark, part) + new Vector3(0, MathF.Sin(part * MathF.PI) * Arc, 0);
            item.LocalScale = Vector3.One * float.Lerp(1, Size, part);
            yield return null;
        }
        item.Position = mark;
        for (var time = 0f; ; time += Clock.Delta)
        {
            item.Turn = Sway * MathF.Sin(time * 2);
            yield return null;
        }
    }
}
