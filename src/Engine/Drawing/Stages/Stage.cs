using System.Numerics;

namespace Vantorial.Engine;

/// <summary>
/// Shows a place in depth to a camera with perspective. Figures stand on its origin, and left, right and behind of it.
/// Its layers become objects below its own.
/// </summary>
public sealed class Stage : Component, IUpdate
{
    private readonly List<StageCard> _cards = [];
    private StageData? _data;
    private bool _isBuilt;

    [Set]
    public StageData? Data
    {
        get => _data;
        set
        {
            if (_data == value) return;
            _data = value;
            if (_isBuilt) Build();
        }
    }

    /// <summary>Shows only the layers between these depths.</summary>
    [Set] public float DepthFrom { get; init; } = float.NegativeInfinity;
    [Set] public float DepthTo { get; init; } = float.PositiveInfinity;

    /// <summary>A camera that is put where the stage looks as it was drawn. It may move from there.</summary>
    [Set] public Camera? Camera { get; set; }

    /// <summary>Puts a camera at rest. The width of the view fills the camera's.</summary>
    public void Frame(Camera camera)
    {
        if (_data is null) return;
        camera.Orthographic = false;
        camera.Transform.Position = Transform.ToWorld(new(0, _data.EyeHeight, -StageData.EyeDistance));
        camera.Transform.Rotation = Transform.Rotation;
        camera.FieldOfView = 2 * float.RadiansToDegrees(MathF.Atan(_data.View.X / camera.Aspect / 2 / StageData.EyeDistance));
    }

    public void Update()
    {
        foreach (var card in _cards) card.Move();
    }

    protected override void OnCreated()
    {
        _isBuilt = true;
        // A copied stage brings its cards along.
        foreach (var child in Object.Children)
            if (child.Get<StageCard>() is not null) child.Destroy();
        Build();
    }

    private void Build()
    {
        foreach (var card in _cards) card.Object.Destroy();
        _cards.Clear();
        if (_data is null) return;
        // The first frame waits for them, but they are painted side by side.
        _ = _data.Prepare(World.Renderer.PictureScale);
        foreach (var layer in _data.Layers)
        {
            if (layer.Depth < DepthFrom || layer.Depth >= DepthTo) continue;
            var card = new SceneObject(layer.Name, Object, layout: false).Add<StageCard>();
            card.Show(layer, _data);
            _cards.Add(card);
        }
        if (Camera.IsAlive()) Frame(Camera);
    }
}
