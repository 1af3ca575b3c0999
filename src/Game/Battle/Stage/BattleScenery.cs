using Vantorial.Engine;

namespace QV;

/// <summary>
/// Scenery along the path of the battle's camera, which never ends: what is far away goes with the camera, and near layers
/// pass by while those of the next place come up behind them.
/// </summary>
public sealed class BattleScenery : Component, ILateUpdate
{
    /// <summary>Layers from this depth on are far away.</summary>
    private const float FarDepth = 300;

    /// <summary>Units by which the camera comes closer to the far layers on each walk.</summary>
    private const float FarLag = 12;

    /// <summary>Parts of a walk in which the next place appears, and in which the last one disappears.</summary>
    private const float AppearFrom = 0.02f, AppearTo = 0.4f, LeaveFrom = 0.2f, LeaveTo = 0.85f;

    private readonly Place[] _places = new Place[2];
    private SceneObject _far = null!;

    [Set] public required StageData Data { get; init; }

    /// <summary>Units between two camera anchors.</summary>
    [Set] public float Stride { get; init; } = 300;

    /// <summary>The camera, or what it hangs from.</summary>
    [Set] public Transform? Viewer { get; set; }

    public void LateUpdate() => Follow();

    protected override void OnCreated()
    {
        _far = new SceneObject("far", Object, layout: false);
        _far.Add(new Stage { Data = Data, DepthFrom = FarDepth });
        for (var i = 0; i < _places.Length; i++)
        {
            var near = new SceneObject($"near{i}", Object, layout: false);
            _places[i] = new(near, near.Add<Group>());
            near.Add(new Stage { Data = Data, DepthTo = FarDepth });
        }
        Follow();
    }

    private void Follow()
    {
        var way = Viewer.IsAlive() ? (Transform.ToLocal(Viewer.Position).Z + StageData.EyeDistance) / Stride : 0;
        var stop = (int)MathF.Floor(way);
        var part = way - stop;
        _far.Transform.LocalPosition = new(0, 0, way * (Stride - FarLag));
        Put(stop, 1 - Util.Unlerp(LeaveFrom, LeaveTo, part, clamp: true));
        Put(stop + 1, Util.Unlerp(AppearFrom, AppearTo, part, clamp: true));
    }

    /// <summary>Every other place is the mirror image, so that two in a row don't look the same.</summary>
    private void Put(int stop, float opacity)
    {
        var place = _places[stop & 1];
        place.Near.Transform.LocalPosition = new(0, 0, stop * Stride);
        place.Near.Transform.LocalScale = new((stop & 1) == 0 ? 1 : -1, 1, 1);
        place.Group.Opacity = opacity;
        place.Near.Active = opacity > 0;
    }

    private readonly record struct Place(SceneObject Near, Group Group);
}
