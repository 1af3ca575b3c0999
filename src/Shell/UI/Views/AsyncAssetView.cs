using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Shows an asset that is loaded asynchronously. Inactive views start loading when they are enabled. Each request
/// holds one reference, which is released by the next <see cref="Reset"/>.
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
        // The load continued while the view was inactive.
        else if (_loading is { Ended: true } && _assetRequest is { } request) _loading = StartRoutineFast(Load(request));
    }

    protected override void OnDestroyed() => Reset();

    /// <summary>Called once when the view is first enabled.</summary>
    protected abstract void FindTarget();

    protected abstract void Show(T? asset);
    protected abstract void Clear();
    protected virtual void ShowWaiting() { }

    /// <summary>Called if the requested asset is already shown or loading.</summary>
    protected virtual void ShowAgain() { }

    /// <summary>Called after an asset that wasn't available immediately.</summary>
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
