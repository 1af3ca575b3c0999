using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows a battle stage as a picture in a page. Its layers appear one after another and move against each other for a
/// parallax effect.
/// </summary>
public sealed class StageWindow : Component, IUpdate
{
    /// <summary>The movement of the farthest layer to each side in units, and the period in seconds.</summary>
    private const float Sway = 9, SwaySeconds = 11;

    /// <summary>Layers closer than this would cover the figures.</summary>
    private const float Nearest = -60;

    private readonly List<(StageLayer Layer, SceneObject Sheet)> _sheets = [];
    private string _path = "";
    private Routine? _loading;

    /// <summary>The position of the figures' feet, relative to the middle of the lower edge.</summary>
    [Set] public Vector2 Ground { get; set; }

    [Set] public float Zoom { get; set; } = 1;

    /// <summary>The names of layers to move, such as a building that a narrow window would cut off.</summary>
    [Set] public List<string> MovedLayers { get; init; } = [];

    /// <summary>In units of the stage, Y up.</summary>
    [Set] public Vector2 LayerShift { get; init; }

    /// <summary>Whether nothing moves, so that a <see cref="PaintCache"/> can keep the picture.</summary>
    [Set] public bool IsStill { get; set; }

    /// <summary>The initial stage, such as "stages/tide_pool".</summary>
    [Set] public string Stage { get; set; } = "";

    /// <summary>Shows a configured stage, or another one if the game is older than the content and lacks it.</summary>
    public void Show(Asset stage)
    {
        var path = stage.GetAssetPath();
        var isMissing = string.IsNullOrEmpty(stage.BundleId) && !World.Service<Assets>().Exists(path);
        Show(isMissing ? BattlePlace.StageOf("") : path, stage.BundleId);
    }

    /// <param name="bundleId">The bundle of a stage that may have to be downloaded.</param>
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
            if (stage.Asset is not { } data) yield break;
            yield return World.Service<PicturePreparation>().Copy(data.Layers.Where(IsShown)
                .Select(layer => new PictureUse(layer.Picture, layer.Picture.LimitStretch(Zoom) * World.Renderer.PictureScale)));
            Build(data, bundleId);
        }
        finally { stage.Release(cachePromote: true); }
    }

    private static bool IsShown(StageLayer layer) => layer.Depth >= Nearest;

    private void Build(StageData stage, string? bundleId)
    {
        foreach (var layer in stage.Layers.Where(IsShown))
        {
            var sheet = new SceneObject(layer.Name, Object);
            (sheet.Rect.AnchorMin, sheet.Rect.AnchorMax) = (new(0.5f, 0), new(0.5f, 0));
            sheet.Rect.SizeDelta = layer.Picture.Size * Zoom;
            sheet.Add<Image>();
            sheet.Add<AsyncImage>().Setup(bundleId, $"{_path}/{layer.Name}", AssetType.Environment);
            _sheets.Add((layer, sheet));
        }
        Place();
    }

    protected override void OnEnabled()
    {
        if (_path == "" && Stage != "") Show(Stage);
    }

    public void Update()
    {
        if (!IsStill) Place();
    }

    private void Place()
    {
        var sway = MathF.Sin((float)(Clock.Time / SwaySeconds % 1) * MathF.Tau) * Sway;
        foreach (var (layer, sheet) in _sheets)
        {
            var (place, turn) = layer.At(Clock.Time);
            if (MovedLayers.Contains(layer.Name)) place += LayerShift;
            var shift = sway * layer.Depth / (StageData.EyeDistance + layer.Depth);
            sheet.Rect.AnchoredPosition = Ground + new Vector2(place.X + shift, place.Y) * Zoom;
            if (layer.Moves) sheet.Rect.Turn = turn;
        }
    }
}
