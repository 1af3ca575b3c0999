using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets touches of its object through to an open popover below it.</summary>
public sealed class PopoverGap : Component, IRaycastFilter
{
    public TemplateMissionView? Popover { get; set; }

    public bool IsRaycastLocationValid(Vector2 screenPoint) => Popover.Live() is not { } popover
        || World.Pointer.ToLocal(popover.Rect, screenPoint) is not { } at || !popover.Rect.Box.Contains(at);
}
