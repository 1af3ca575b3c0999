using Vantorial.Engine;

namespace QV;

/// <summary>The map of a region: where its missions are, and how the screen moves about on it.</summary>
public sealed class RegionMap : Component
{
    /// <summary>Its children are the places of the missions, in their order. Its size is that of the map.</summary>
    [Set] public required LayoutRect ButtonAnchorsRoot { get; init; }

    // Parts that stay where they are while the map scrolls.

    [Set] public LayoutRect? MapOverlay { get; set; }
    [Set] public LayoutRect? MapHeader { get; set; }
    [Set] public LayoutRect? MapFooter { get; set; }
    [Set] public LayoutRect? FadeScreenOverlay { get; set; }

    /// <summary>A place with a <see cref="PopoverAnchorGuide"/> has its own.</summary>
    [Set] public PopoverDirection PopoverDirection { get; set; }

    /// <summary>Turns the order of the places around while a layout group arranges them.</summary>
    [Set] public bool ReverseAnchors { get; set; }

    /// <summary>Whether those who come here for the first time are shown around.</summary>
    [Set] public bool ShowIntro { get; set; }

    [Set] public FocusPosition MissionTransitionType { get; set; } = FocusPosition.ScrollToCurrent;

    /// <summary>Whether the map stays when its last mission is won.</summary>
    [Set] public bool DisableRegionAutoProgress { get; set; }

    /// <summary>The story that is told when the last mission is won for the first time.</summary>
    [Set] public string VictoryStory { get; set; } = "";
}
