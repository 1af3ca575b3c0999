using Vantorial.Engine;

namespace QV;

/// <summary>
/// An image that shows the output of cameras. The cameras are disabled while there is no render target, since they
/// would render to the window.
/// </summary>
internal sealed class PaintedImage
{
    private readonly RawImage _image;
    private readonly IReadOnlyList<Camera> _cameras;
    private RenderTarget? _buffer;

    public PaintedImage(RawImage image, IReadOnlyList<Camera> cameras)
    {
        (_image, _cameras) = (image, cameras);
        foreach (var camera in cameras) camera.Enabled = false;
    }

    /// <summary>In pixels. No-op if the size is unchanged.</summary>
    public void Resize(int width, int height)
    {
        if (_buffer is { } there && there.Width == width && there.Height == height) return;
        Release();
        _buffer = _image.World.Renderer.TakeTarget(width, height);
        _buffer.Clear();
        Show(_buffer);
    }

    public void Release()
    {
        if (_buffer is not { } previous) return;
        _buffer = null;
        Show(null);
        _image.World.Renderer.Release(previous);
    }

    private void Show(RenderTarget? buffer)
    {
        foreach (var camera in _cameras)
            if (camera.IsAlive()) (camera.Target, camera.Enabled) = (buffer, buffer is not null);
        _image.Texture = buffer?.Picture;
    }
}
