using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>What glows or drips around a hero: an effect template hung on the figure beside it, its parts on the figure's joints.</summary>
public sealed class AsyncAmbientFX : Component
{
    private SceneObject? _ambientFx;
    private string? _assetPath, _shownPath;

    public void Setup(Asset? asset) => Setup(asset?.GetAssetPath());

    /// <summary>Made when the figure is seen.</summary>
    public void Setup(string? assetPath)
    {
        _assetPath = assetPath;
        if (IsRunning) Attach();
    }

    public void Reset() => Setup((string?)null);

    protected override void OnEnabled() => Attach();

    private void Attach()
    {
        if (_assetPath == _shownPath) return;
        _ambientFx.Live()?.Destroy();
        _ambientFx = null;
        _shownPath = _assetPath;
        if (string.IsNullOrEmpty(_assetPath)) return;
        _ambientFx = Object.Make(_assetPath);
        var figure = Object.Need<Figure>();
        foreach (var follower in _ambientFx.GetAllBelow<BoneFollower>(inactiveToo: true))
        {
            // Effects are drawn on a stand-in, which has had its time.
            if (follower.Figure.Live() is { } standIn && standIn != figure) standIn.Destroy();
            follower.Figure = figure;
        }
        // It begins as if it had burnt for a while.
        _ambientFx.SendDown("SendEvent", "BurnComplete");
    }
}
