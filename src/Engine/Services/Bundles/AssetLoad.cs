namespace Vantorial.Engine;

/// <summary>An asset on its way out of its bundle.</summary>
public sealed class AssetLoad<T> : IWait where T : class
{
    private readonly Work<Func<T?>> _work;

    public bool Done => _work.Done;

    /// <summary>Null until it is done, and if the bundle has nothing of that path and kind.</summary>
    public T? Asset => _work.Done ? _work.Result() : null;

    bool IWait.KeepWaiting => !Done;

    internal AssetLoad(Work<Func<T?>> work) => _work = work;
}
