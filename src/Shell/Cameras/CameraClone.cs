using Vantorial.Engine;

namespace QV;

/// <summary>
/// Copies the view of another camera, but renders only what lies beyond that camera's far plane. It renders first.
/// </summary>
public sealed class CameraClone : Component
{
    private Camera _camera = null!;

    [Set] public Camera? Original { get; set; }

    protected override void OnEnabled()
    {
        _camera = Object.Need<Camera>();
        _camera.BeforeCulling += Mirror;
    }

    protected override void OnDisabled() => _camera.BeforeCulling -= Mirror;

    private void Mirror(Camera camera)
    {
        if (!Original.IsAlive()) return;
        camera.Background = Original.Background;
        camera.Layers = Original.Layers;
        camera.Orthographic = Original.Orthographic;
        camera.OrthographicSize = Original.OrthographicSize;
        camera.FieldOfView = Original.FieldOfView;
        camera.Viewport = Original.Viewport;
        camera.Depth = Original.Depth - 1;
        camera.Near = Original.Far;
    }
}
