using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Objects move to the stage when touched. A reset moves all of them back to their places.</summary>
public sealed class PropTable : Component
{
    private const float Flight = 0.7f, Arc = 60, Size = 1.6f, Sway = 5;

    private readonly HashSet<SceneObject> _onStage = [];

    [Set] public required RoutineHarness Stagehands { get; set; }

    /// <summary>The objects, and their positions on the stage.</summary>
    [Set] public SceneObject[] Props { get; set; } = [];
    [Set] public SceneObject[] Marks { get; set; } = [];

    public void Bring(int number)
    {
        var prop = Props[number];
        if (!_onStage.Add(prop)) return;
        var home = prop.Transform.LocalPosition;
        Stagehands.Add(Play(prop.Transform, Marks[number].Transform.Position), after: () =>
        {
            _onStage.Remove(prop);
            (prop.Transform.LocalPosition, prop.Transform.LocalScale, prop.Transform.Turn) = (home, Vector3.One, 0);
        });
    }

    public void Curtain()
    {
        Stagehands.Object.Active = false;
        Stagehands.Object.Active = true;
    }

    private IEnumerator Play(Transform prop, Vector3 mark)
    {
        var from = prop.Position;
        for (var time = 0f; time < Flight; time += Clock.Delta)
        {
            var part = Ease.InOut.At(time / Flight);
            prop.Position = Vector3.Lerp(from, mark, part) + new Vector3(0, MathF.Sin(part * MathF.PI) * Arc, 0);
            prop.LocalScale = Vector3.One * float.Lerp(1, Size, part);
            yield return null;
        }
        prop.Position = mark;
        for (var time = 0f; ; time += Clock.Delta)
        {
            prop.Turn = Sway * MathF.Sin(time * 2);
            yield return null;
        }
    }
}
