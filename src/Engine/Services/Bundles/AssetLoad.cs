namespace Vantorial.Engine;

/// <summary>The loading of an asset from a bundle.</summary>
public sealed class AssetLoad<T> : IWait where T : class
{
    private readonly Work<Func<T?>> _work;

    public bool Done => _work.Done;

    /// <summary>The asset. Null until loading is done, or if the bundle has no asset of that path and type.</summary>
    public T? Asset => _work.Done ? _work.Result() : null;

    bool IWait.KeepWaiting => !Done;

    internal AssetLoad(Work<Func<T?>> work) => _work = work;
}
