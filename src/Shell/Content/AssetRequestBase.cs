using QV.Config;
using Vantorial.Engine;

namespace QV;

public abstract class AssetRequestBase(BundleRequest? bundleRequest, string assetPath, AssetType assetType, BundleManager manager) : IWait
{
    /// <summary>Null for assets that ship with the game.</summary>
    public BundleRequest? BundleRequest => bundleRequest;

    public string AssetPath => assetPath;
    public AssetType AssetType => assetType;
    public int References { get; private set; }

    /// <summary>Whether loading has ended, successfully or not.</summary>
    public abstract bool Done { get; }

    bool IWait.KeepWaiting => !Done;

    internal abstract (BundleRequest?, string, Type) Key { get; }

    public void Retain() => References++;

    /// <param name="cachePromote">Whether to keep the asset cached, since it will soon be needed again.</param>
    public void Release(bool cachePromote)
    {
        if (--References == 0) manager.LetGo(this, cachePromote);
    }
}
