using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Heads the rows of a ribbon. Its elements below show what the ribbon is called, and its places.</summary>
public sealed class LeaderboardRibbonBanner : Component
{
    /// <summary>The part that invites to the rewards. Pages that show them already hide it.</summary>
    [Set] public required SceneObject ButtonAnchor { get; init; }

    /// <summary>The places at the right end, on pages without that part.</summary>
    [Set] public required SceneObject Places { get; init; }

    /// <param name="isButton">Whether the banner opens the rewards.</param>
    public void Setup(ILeaderboardRibbon ribbon, bool isButton)
    {
        (ButtonAnchor.Active, Places.Active) = (isButton, !isButton);
        foreach (var element in Object.GetAllBelow<LeaderboardRibbonElement>(inactiveToo: true)) element.Setup(ribbon, this);
    }
}
