using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows the ambient effect of a hero: an effect template attached to the figure beside it, with its parts on the
/// figure's joints.
/// </summary>
public sealed class AsyncAmbientFX : AsyncAssetView<ObjectTemplate>
{
    private Figure _figure = null!;
    private SceneObject? _ambientFx;

    protected override void FindTarget() => _figure = Object.Need<Figure>();

    protected override void Show(ObjectTemplate? asset)
    {
        if (asset is null) return;
        _ambientFx = asset.Make(Object);
        BoneFollower.Attach(_ambientFx, _figure);
        // Skips the effect's start-up phase.
        _ambientFx.SendDown("SendEvent", "BurnComplete");
    }

    protected override void Clear()
    {
        _ambientFx.Live()?.Destroy();
        _ambientFx = null;
    }
}
