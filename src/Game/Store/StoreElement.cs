using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows something about the store of the <see cref="StoreView"/> above it. It is set up each time the shelf is refreshed.</summary>
public abstract class StoreElement : Component
{
    public abstract void Setup(Store store);
}
