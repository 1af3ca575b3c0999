using Vantorial.Engine;

namespace QV;

/// <summary>Shows parts of one camera's texture in several proxies.</summary>
public sealed class ProxyTextures : Component
{
    [Set] public required CameraRenderTexture Source { get; set; }

    protected override void OnFirstFrame()
    {
        foreach (var proxy in Object.GetAllBelow<UIProxy>()) proxy.SetTexture(Source.RenderTexture!.Picture);
    }
}
