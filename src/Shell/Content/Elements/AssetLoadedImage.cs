using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A picture that follows from the configuration and the player. Without one there is none.</summary>
public abstract class AssetLoadedImage : AssetLoadedElement
{
    public override void Setup(Component source) => Object.GetOrAdd<AsyncImage>().Setup(GetAsset());

    protected abstract Asset? GetAsset();
}
