using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a configured hero or enemy with its idle animation on the figure beside it.</summary>
public sealed class AsyncSkeleton : AsyncAssetView<FigureData>
{
    private Figure _figure = null!;

    protected override void FindTarget() => _figure = Object.Need<Figure>();

    protected override void Show(FigureData? asset)
    {
        _figure.Data = asset;
        var idle = asset?.Animations.FirstOrDefault(animation => animation.Name.Equals("idle", StringComparison.OrdinalIgnoreCase));
        if (idle is not null) _figure.Play(idle.Name, loops: true, mix: 0);
    }

    protected override void Clear() => _figure.Data = null;

    protected override IEnumerator Appear()
    {
        if (_figure.ShownPicture is null) yield break;
        _figure.Visible = false;
        try { yield return World.Service<PicturePreparation>().Copy([World.Renderer.UseOf(_figure)]); }
        finally { _figure.Visible = true; }
    }
}
