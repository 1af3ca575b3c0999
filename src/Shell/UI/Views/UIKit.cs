using Vantorial.Engine;

namespace QV;

/// <summary>
/// Gives a screen or modal its own camera and page, so that they can be switched, covered and measured together.
/// Missing components are created.
/// </summary>
public sealed class UIKit : Component
{
    private Camera? _uiCamera;
    private Canvas? _uiCanvas;
    private int _layerNumber;
    private int _cameraDepth = 5;

    [Set] public Camera? UiCamera { get => _uiCamera; set => _uiCamera = value; }
    [Set] public Canvas? UiCanvas { get => _uiCanvas; set => _uiCanvas = value; }

    public QVLayoutSizer? CanvasScaler { get; private set; }
    public InteractiveItemRaycaster? InteractiveItemRaycaster { get; private set; }

    /// <summary>The only layer that the camera renders.</summary>
    [Set]
    public int LayerNumber
    {
        get => _layerNumber;
        set
        {
            _layerNumber = value;
            if (CanvasScaler.IsAlive()) SetupUiKit();
        }
    }

    /// <summary>Higher values are drawn above others.</summary>
    [Set]
    public int CameraDepth
    {
        get => _cameraDepth;
        set
        {
            if (_cameraDepth == value) return;
            _cameraDepth = value;
            if (_uiCamera.IsAlive()) SetDepthToCamera(value);
        }
    }

    public void SetupUiKit()
    {
        var camera = _uiCamera.Live() ?? (_uiCamera = new SceneObject("UICamera", Object, layout: false).Add(new Camera { Near = -10, Far = 10 }));
        camera.Object.Layer = _layerNumber;
        camera.Layers = 1 << (_layerNumber & 31);
        camera.Orthographic = true;
        camera.Viewport = new(0, 0, 1, 1);
        camera.Background = null;
        camera.Target = null;

        var canvas = _uiCanvas.Live() ?? (_uiCanvas = new SceneObject("UICanvas", Object, layout: true).Add(new Canvas { PlaneDistance = 0 }));
        canvas.Object.Layer = _layerNumber;
        canvas.Camera = camera;
        CanvasScaler = canvas.Object.GetOrAdd<QVLayoutSizer>();
        camera.OrthographicSize = CanvasScaler.ReferenceResolution.Y / 2;
        InteractiveItemRaycaster = canvas.Object.GetOrAdd<InteractiveItemRaycaster>();
        SetDepthToCamera(_cameraDepth);
    }

    public void SetDepthToCamera(int depth) => _uiCamera!.Depth = depth;

    protected override void OnCreated() => SetupUiKit();
}
