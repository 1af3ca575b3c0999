using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a mission's node or popover. The <see cref="MissionNodeView"/> above it sets the mission.</summary>
public abstract class MissionNodeElement : Component
{
    protected static Data Data => ConfigManager.Data;

    /// <param name="source">Runs the routines that load assets.</param>
    public abstract void Setup(Mission mission, AssetLoader? loader, Component source);

    /// <summary>Shows a mission in all elements below a node. Failures are logged and don't affect the other elements.</summary>
    public static void SetupAll(Component node, Mission mission, AssetLoader? loader, Component source)
    {
        foreach (var element in node.Object.GetAllBelow<MissionNodeElement>(inactiveToo: true))
        {
            try { element.Setup(mission, loader, source); }
            catch (Exception error) { TemplateUtilities.Complain($"the node of {mission.MissionId}", element, error); }
        }
    }
}
