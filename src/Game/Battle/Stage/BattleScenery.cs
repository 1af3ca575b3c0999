using Vantorial.Engine;

namespace QV;

/// <summary>
/// Repeats a stage along the path of the battle's camera. The stage that the camera leaves fades out while the next one
/// fades in, so the path has no end.
/// </summary>
public sealed class BattleScenery : Component, ILateUpdate
{
    /// <summary>Parts of a walk in which the next stage appears, and in which the last one disappears.</summary>
    private const float AppearFrom = 0.05f, AppearTo = 0.55f, LeaveFrom = 0.45f, LeaveTo = 0.95f;

    private readonly Stop[] _stops = new Stop[2];

    [Set] public required StageData Data { get; init; }

    /// <summary>Units between two camera anchors.</summary>
    [Set] public float Stride { get; init; } = 190;

    /// <summary>The camera, or what it hangs from.</summary>
    [Set] public Transform? Viewer { get; set; }

    public void LateUpdate() => Follow();

    protected override void OnCreated()
    {
        for (var i = 0; i < _stops.Length; i++)
        {
            var stage = new SceneObject($"stage{i}", Object, layout: false);
            _stops[i] = new(stage, stage.Add<Group>());
            stage.Add(new Stage { Data = Data });
        }
        Follow();
    }

    private void Follow()
    {
        var way = Viewer.IsAlive() ? (Transform.ToLocal(Viewer.Position).Z + StageData.EyeDistance) / Stride : 0;
        var stop = (int)MathF.Floor(way);
        var part = way - stop;
        Place(_stops[stop & 1], stop, 1 - Util.Unlerp(LeaveFrom, LeaveTo, part, clamp: true));
        Place(_stops[stop + 1 & 1], stop + 1, Util.Unlerp(AppearFrom, AppearTo, part, clamp: true));
    }

    private void Place(Stop stop, int index, float opacity)
    {
        stop.Stage.Transform.LocalPosition = new(0, 0, index * Stride);
        stop.Group.Opacity = opacity;
        stop.Stage.Active = opacity > 0;
    }

    private readonly record struct Stop(SceneObject Stage, Group Group);
}
