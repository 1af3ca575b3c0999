using Vantorial.Engine;

namespace QV;

/// <summary>Overrides the side of the popover for one place on a map.</summary>
public sealed class PopoverAnchorGuide : Component
{
    [Set] public PopoverDirection PopoverDirection { get; set; }
}
