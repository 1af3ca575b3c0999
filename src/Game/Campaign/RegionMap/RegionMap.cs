using Vantorial.Engine;

namespace QV;

/// <summary>The map of a region: the positions of its missions, and its settings for scrolling and popovers.</summary>
public sealed class RegionMap : Component
{
    /// <summary>Its children are the positions of the missions, in order. Its size is that of the map.</summary>
    [Set] public required LayoutRect ButtonAnchorsRoot { get; init; }

    // These parts don't scroll with the map. The overlays fill the screen; header and footer keep their size.

    [Set] public LayoutRect? MapOverlay { get; set; }
    [Set] public LayoutRect? MapHeader { get; set; }
    [Set] public LayoutRect? MapFooter { get; set; }
    [Set] public LayoutRect? FadeScreenOverlay { get; set; }

    /// <summary>The default direction. A <see cref="PopoverAnchorGuide"/> on a mission's position overrides it.</summary>
    [Set] public PopoverDirection PopoverDirection { get; set; }

    /// <summary>Whether to reverse the order of the positions while a layout group arranges them.</summary>
    [Set] public bool ReverseAnchors { get; set; }

    /// <summary>Whether to play an introduction on the player's first visit.</summary>
    [Set] public bool ShowIntro { get; set; }

    [Set] public FocusPosition MissionTransitionType { get; set; } = FocusPosition.ScrollToCurrent;

    /// <summary>Whether the map stays open when its last mission is won.</summary>
    [Set] public bool DisableRegionAutoProgress { get; set; }

    /// <summary>The story to show when the last mission is won for the first time.</summary>
    [Set] public string VictoryStory { get; set; } = "";
}
