using Vantorial.Engine;

namespace QV;

/// <summary>What glows or drips around a hero: an effect template hung on the figure beside it, its parts on the figure's joints.</summary>
public sealed class AsyncAmbientFX : AsyncAssetView<ObjectTemplate>
{
    private Figure _figure = null!;
    private SceneObject? _ambientFx;

    protected override void FindTarget() => _figure = Object.Need<Figure>();

    protected override void Show(ObjectTemplate? asset)
    {
        if (asset is null) return;
        _ambientFx = asset.Make(Object);
        foreach (var follower in _ambientFx.GetAllBelow<BoneFollower>(inactiveToo: true))
        {
            // Effects are drawn on a stand-in, which has had its time.
            if (follower.Figure.Live() is { } standIn && standIn != _figure) standIn.Destroy();
            follower.Figure = _figure;
        }
        // It begins as if it had burnt for a while.
        _ambientFx.SendDown("SendEvent", "BurnComplete");
    }

    protected override void Clear()
    {
        _ambientFx.Live()?.Destroy();
        _ambientFx = null;
    }
}
