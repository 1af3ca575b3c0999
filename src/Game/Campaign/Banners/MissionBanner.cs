using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a mission outside of its map.</summary>
public sealed class MissionBanner : Component
{
    public void Setup(Mission mission)
    {
        foreach (var element in Object.GetAllBelow<MissionElement>(inactiveToo: true)) element.Setup(mission, this);
    }
}
