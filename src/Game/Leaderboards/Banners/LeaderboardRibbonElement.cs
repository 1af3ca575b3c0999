using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>A part of a ribbon's banner.</summary>
public abstract class LeaderboardRibbonElement : Component
{
    /// <param name="source">Runs the element's routines.</param>
    public abstract void Setup(ILeaderboardRibbon ribbon, Component source);
}
