using Vantorial.Engine;

namespace QV;

/// <summary>Shows what one camera paints, cut to pieces, wherever somebody stands in for it.</summary>
public sealed class StandIns : Component
{
    [Set] public required CameraRenderTexture Original { get; set; }

    protected override void OnFirstFrame()
    {
        foreach (var proxy in Object.GetAllBelow<UIProxy>()) proxy.SetTexture(Original.RenderTexture!.Picture);
    }
}
