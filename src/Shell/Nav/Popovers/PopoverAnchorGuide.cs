using Vantorial.Engine;

namespace QV;

/// <summary>At a place of a map whose popover must lie on another side than those around it.</summary>
public sealed class PopoverAnchorGuide : Component
{
    [Set] public PopoverDirection PopoverDirection { get; set; }
}
