using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a mission's node or popover. The <see cref="MissionNodeView"/> above it sets the mission.</summary>
public abstract class MissionNodeElement : Component
{
    protected static Data Data => ConfigManager.Data;

    /// <param name="source">Runs the routines that load assets.</param>
    public abstract void Setup(Mission mission, AssetLoader? loader, Component source);
}
