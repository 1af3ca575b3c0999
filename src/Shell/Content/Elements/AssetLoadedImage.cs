using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>An image that depends on the configuration and the player. Hidden if there is no picture.</summary>
public abstract class AssetLoadedImage : AssetLoadedElement
{
    public override void Setup(Component source) => Object.GetOrAdd<AsyncImage>().Setup(GetAsset());

    protected abstract Asset? GetAsset();
}
