namespace QV;

/// <summary>The world's service that knows the platform's store.</summary>
public sealed class StoreProvider
{
    public IStore Store { get; set; } = new UnsupportedStore();
}
