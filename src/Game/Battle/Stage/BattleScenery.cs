using Vantorial.Engine;

namespace QV;

/// <summary>
/// Endless scenery along the path of the battle's camera: distant layers move with the camera, and near layers
/// pass by while those of the next stop appear behind them.
/// </summary>
public sealed class BattleScenery : Component, ILateUpdate
{
    /// <summary>The units by which the camera approaches the distant layers on each walk.</summary>
    private const float FarLag = 12;

    /// <summary>The depth from which layers count as distant.</summary>
    private const float FarDepth = 300;

    /// <summary>
    /// The near layers of a stop. The ground stays until that of the next stop reaches the camera. Layers in front of
    /// the enemies must not cover the next stop.
    /// </summary>
    private static readonly Band[] Bands =
    [
        new(float.NegativeInfinity, 0, new(0.65f, 1), new(0, 0.3f)),
        new(0, 1, new(0.02f, 0.3f), new(0.8f, 0.98f)),
        new(1, FarDepth, new(0.02f, 0.4f), new(0.2f, 0.75f)),
    ];

    private readonly Group[][] _places = new Group[2][];
    private SceneObject _far = null!;

    [Set] public required StageData Data { get; init; }

    /// <summary>Units between two camera anchors.</summary>
    [Set] public float Stride { get; init; } = 300;

    /// <summary>The camera, or its parent.</summary>
    [Set] public Transform? Viewer { get; set; }

    public void LateUpdate() => Follow();

    protected override void OnCreated()
    {
        _far = new SceneObject("far", Object, layout: false);
        _far.Add(new Stage { Data = Data, DepthFrom = FarDepth });
        for (var i = 0; i < _places.Length; i++) _places[i] = [.. Bands.Select(MakeBand)];
        Follow();
    }

    private Group MakeBand(Band band)
    {
        var near = new SceneObject("near", Object, layout: false);
        near.Add(new Stage { Data = Data, DepthFrom = band.From, DepthTo = band.To });
        return near.Add<Group>();
    }

    private void Follow()
    {
        var distance = Viewer.IsAlive() ? (Transform.ToLocal(Viewer.Position).Z + StageData.EyeDistance) / Stride : 0;
        var stop = (int)MathF.Floor(distance);
        var part = distance - stop;
        _far.Transform.LocalPosition = new(0, 0, distance * (Stride - FarLag));
        for (var i = 0; i < Bands.Length; i++)
        {
            PlaceBand(i, stop, 1 - Bands[i].Leaves.At(part));
            PlaceBand(i, stop + 1, Bands[i].Appears.At(part));
        }
    }

    /// <summary>Mirrors the scenery at every other stop, for variety.</summary>
    private void PlaceBand(int band, int stop, float opacity)
    {
        var group = _places[stop & 1][band];
        group.Transform.LocalPosition = new(0, 0, stop * Stride);
        group.Transform.LocalScale = new((stop & 1) == 0 ? 1 : -1, 1, 1);
        group.Opacity = opacity;
        group.Object.Active = opacity > 0;
    }

    /// <param name="From">The depth from which its layers lie, up to <paramref name="To"/>.</param>
    private sealed record Band(float From, float To, Span Appears, Span Leaves);

    /// <summary>A part of a walk.</summary>
    private readonly record struct Span(float From, float To)
    {
        public float At(float part) => Util.Unlerp(From, To, part, clamp: true);
    }
}
