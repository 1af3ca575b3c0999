using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Renders the camera beside it to a texture that other components show.</summary>
public sealed class CameraRenderTexture : Component
{
    /// <summary>In pixels.</summary>
    [Set] public Vector2 Dimensions { get; set; } = new(256, 256);

    public RenderTarget? RenderTexture { get; private set; }

    protected override void OnCreated() => Object.Need<Camera>().Target = RenderTexture =
        World.Renderer.TakeTarget((int)MathF.Round(Dimensions.X), (int)MathF.Round(Dimensions.Y));

    protected override void OnDestroyed()
    {
        if (Get<Camera>() is { } camera) camera.Target = null;
        if (RenderTexture is not null) World.Renderer.Release(RenderTexture);
        RenderTexture = null;
    }
}
