using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A place of the theatre as a picture in a page. Its sheets of card come one after the other, and sway against each other,
/// so that one sees how deep it is.
/// </summary>
public sealed class StageWindow : Component, IUpdate
{
    /// <summary>Units by which the farthest sheet goes to each side, and the seconds of there and back.</summary>
    private const float Sway = 9, SwaySeconds = 11;

    /// <summary>What stands nearer than this would hide who stands on the stage.</summary>
    private const float Nearest = -60;

    private readonly List<(StageLayer Layer, SceneObject Sheet)> _sheets = [];
    private string _path = "";
    private Routine? _loading;

    /// <summary>Where the feet of figures are, from the middle of the lower edge.</summary>
    [Set] public Vector2 Ground { get; set; }

    [Set] public float Zoom { get; set; } = 1;

    /// <summary>What it shows until somebody says otherwise, such as "stages/tide_pool".</summary>
    [Set] public string Stage { get; set; } = "";

    /// <param name="bundleId">Of a stage that may have to be downloaded first.</param>
    public void Show(string path, string? bundleId = null)
    {
        if (path == _path) return;
        _path = path;
        _loading?.Stop();
        foreach (var (_, sheet) in _sheets) sheet.Destroy();
        _sheets.Clear();
        _loading = StartRoutine(Load(bundleId));
    }

    private IEnumerator Load(string? bundleId)
    {
        var stage = BundleManager.Instance.GetAsset<StageData>(bundleId, _path, AssetType.Environment);
        try
        {
            while (!stage.Done) yield return null;
            if (stage.Asset is { } data) Build(data, bundleId);
        }
        finally { stage.Release(cachePromote: true); }
    }

    private void Build(StageData stage, string? bundleId)
    {
        foreach (var layer in stage.Layers)
        {
            if (layer.Depth < Nearest) continue;
            var sheet = new SceneObject(layer.Name, Object);
            (sheet.Rect.AnchorMin, sheet.Rect.AnchorMax) = (new(0.5f, 0), new(0.5f, 0));
            sheet.Rect.SizeDelta = layer.Picture.Size * Zoom;
            sheet.Add(new Image { Touchable = false });
            sheet.Add<AsyncImage>().Setup(bundleId, $"{_path}/{layer.Name}", AssetType.Environment);
            _sheets.Add((layer, sheet));
        }
        Update();
    }

    protected override void OnEnabled()
    {
        if (_path == "" && Stage != "") Show(Stage);
    }

    public void Update()
    {
        var sway = MathF.Sin((float)(Clock.Time / SwaySeconds % 1) * MathF.Tau) * Sway;
        foreach (var (layer, sheet) in _sheets)
        {
            var (place, turn) = layer.At(Clock.Time);
            var shift = sway * layer.Depth / (StageData.EyeDistance + layer.Depth);
            sheet.Rect.AnchoredPosition = Ground + new Vector2(place.X + shift, place.Y) * Zoom;
            if (layer.Moves) sheet.Rect.Turn = turn;
        }
    }
}
