namespace Vantorial.Engine;

/// <summary>Shows a layered background for a camera with perspective. Figures stand around its origin. Each layer becomes an object.</summary>
public sealed class Stage : Component, IUpdate
{
    private readonly List<StageCard> _cards = [];
    private readonly List<SceneObject> _resting = [];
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

    /// <summary>Shows only layers from this depth on.</summary>
    [Set] public float DepthFrom { get; init; } = float.NegativeInfinity;
    [Set] public float DepthTo { get; init; } = float.PositiveInfinity;

    /// <summary>A camera that is moved to the default position of the stage. It can be moved afterwards.</summary>
    [Set] public Camera? Camera { get; set; }

    /// <summary>Moves a camera to the default position, where the stage's view fills the width of the camera's.</summary>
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
        // A copied stage already contains its layers, so remove them first.
        foreach (var child in Object.Children)
            if (child.GetBelow<StageCard>(inactiveToo: true) is not null) child.Destroy();
        Build();
    }

    /// <summary>Draws successive layers that don't move as a single bitmap while the camera rests too.</summary>
    private void ShowResting(List<StageLayer> layers)
    {
        if (layers is [.., var nearest])
        {
            // Ground layers must lie at the origin of their parent. They are always the nearest ones.
            var depth = nearest.IsFlat ? 0 : nearest.Depth;
            var rest = new SceneObject("resting", Object, layout: false);
            rest.Transform.LocalPosition = new(0, 0, depth);
            // Invisible: only its order is needed, which puts the bitmap behind the figures.
            rest.Add(new Image { Order = nearest.Order, Visible = false });
            rest.Add<PaintCache>();
            _resting.Add(rest);
            foreach (var layer in layers) Show(layer, rest, depth);
        }
        layers.Clear();
    }

    private void Show(StageLayer layer, SceneObject parent, float parentDepth)
    {
        var card = new SceneObject(layer.Name, parent, layout: false).Add<StageCard>();
        card.Show(layer, _data!, parentDepth);
        _cards.Add(card);
    }

    private void Build()
    {
        foreach (var card in _cards) card.Object.Destroy();
        foreach (var rest in _resting) rest.Destroy();
        _cards.Clear();
        _resting.Clear();
        if (_data is null) return;
        // Render the layers in parallel. The first frame still waits for them.
        _ = _data.Prepare(World.Renderer.PictureScale);
        List<StageLayer> resting = [];
        foreach (var layer in _data.Layers)
        {
            if (layer.Depth < DepthFrom || layer.Depth >= DepthTo) continue;
            if (layer is { Moves: false, IsBehindFigures: true })
            {
                resting.Add(layer);
                continue;
            }
            ShowResting(resting);
            Show(layer, Object, 0);
        }
        ShowResting(resting);
        if (Camera.IsAlive()) Frame(Camera);
    }
}
