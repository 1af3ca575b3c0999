using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows an asset that may still be on its way. A view that is not active asks for nothing: it does when it appears. Each
/// request holds one reference, which goes back with the next <see cref="Reset"/>.
/// </summary>
public abstract class AsyncAssetView<T> : Component where T : class
{
    private AssetRequest<T>? _assetRequest;
    private Routine? _loading;
    private (string? BundleId, string? AssetPath, AssetType AssetType)? _delayedSetup;
    private (string BundleId, string AssetPath)? _asked;
    private bool _hasEnabled;

    protected bool HasAsked => _asked is not null;
    protected bool IsLoading => _loading is not null;

    public void Setup(Asset? asset) => Setup(asset?.BundleId, asset?.GetAssetPath(), asset?.AssetType ?? AssetType.Unique);

    public void Setup(string? bundleId, string? assetPath, AssetType assetType = AssetType.Unique)
    {
        if (!_hasEnabled || !Object.ActiveInTree)
        {
            Reset();
            _delayedSetup = (bundleId, assetPath, assetType);
            return;
        }
        if (string.IsNullOrEmpty(assetPath)) Reset();
        else if (_asked == (bundleId ?? "", assetPath)) ShowAgain();
        else
        {
            Reset();
            _asked = (bundleId ?? "", assetPath);
            _assetRequest = BundleManager.Instance.GetAsset<T>(bundleId, assetPath, assetType);
            if (_assetRequest.Done) Show(_assetRequest.Asset);
            else
            {
                ShowWaiting();
                _loading = StartRoutineFast(Load(_assetRequest));
            }
        }
    }

    public void Reset()
    {
        if (!_hasEnabled) return;
        _loading?.Stop();
        _loading = null;
        _assetRequest?.Release(cachePromote: true);
        _assetRequest = null;
        _asked = null;
        Clear();
    }

    protected override void OnEnabled()
    {
        if (!_hasEnabled) FindTarget();
        _hasEnabled = true;
        if (_delayedSetup is { } waiting)
        {
            _delayedSetup = null;
            Setup(waiting.BundleId, waiting.AssetPath, waiting.AssetType);
        }
        // The load went on while the view was away.
        else if (_loading is { Ended: true } && _assetRequest is { } request) _loading = StartRoutineFast(Load(request));
    }

    protected override void OnDestroyed() => Reset();

    /// <summary>Once, when the view is first there.</summary>
    protected abstract void FindTarget();

    protected abstract void Show(T? asset);
    protected abstract void Clear();
    protected virtual void ShowWaiting() { }

    /// <summary>Asked for what it has, or waits for, already.</summary>
    protected virtual void ShowAgain() { }

    /// <summary>After an asset that the player had to wait for.</summary>
    protected virtual IEnumerator? Appear() => null;

    private IEnumerator Load(AssetRequest<T> request)
    {
        var hadToWait = !request.Done;
        while (!request.Done) yield return null;
        Show(request.Asset);
        if (hadToWait && Appear() is { } appearing) yield return appearing;
        _loading = null;
    }
}
