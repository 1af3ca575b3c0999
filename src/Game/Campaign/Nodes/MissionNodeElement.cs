using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a mission's node or popover. A <see cref="MissionNodeView"/> above it says which mission.</summary>
public abstract class MissionNodeElement : Component
{
    protected static Data Data => ConfigManager.Data;

    /// <param name="source">Runs loads that take time.</param>
    public abstract void Setup(Mission mission, AssetLoader? loader, Component source);
}
