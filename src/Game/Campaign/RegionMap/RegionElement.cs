using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a template that shows a region. The <see cref="RegionView"/> above it sets the region.</summary>
public abstract class RegionElement : Component
{
    public abstract void Setup(Region region, AssetLoader? loader, Component source);
}
