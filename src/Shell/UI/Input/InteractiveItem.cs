using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes the rectangle of its object a touch target, even if nothing is drawn there.</summary>
public sealed class InteractiveItem : Component, ITouchTarget, IRaycastFilter
{
    bool ITouchTarget.Touchable => true;

    /// <summary>Parts that are scrolled out of view can't be hit.</summary>
    public bool IsRaycastLocationValid(Vector2 screenPoint)
    {
        if (!IsRunning || !Group.IsInteractable(Object) || World.Pointer.ToLocal(Rect, screenPoint) is not { } at || !Rect.Box.Contains(at)) return false;
        for (var above = Object.Parent; above is not null; above = above.Parent)
        {
            var components = above.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is (ScrollView or ClipBox) and IRaycastFilter window && components[i].IsRunning
                    && !window.IsRaycastLocationValid(screenPoint))
                    return false;
        }
        return true;
    }
}
