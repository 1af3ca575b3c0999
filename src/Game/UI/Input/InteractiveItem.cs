using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Makes its object's rectangle something that a finger can hit, whether or not anything is drawn there.</summary>
public sealed class InteractiveItem : Component, ITouchTarget, IRaycastFilter, IParentChanged
{
    private Canvas? _canvas;

    /// <summary>Whether the canvas' list has it.</summary>
    public bool Registered { get; internal set; }

    /// <summary>Larger is further in front; -1 while it has no place yet.</summary>
    public int Depth { get; internal set; } = -1;

    public Canvas? Canvas => _canvas.Live() ?? (_canvas = Object.GetAbove<Canvas>());

    public bool CanvasGroupInteractable => Group.IsInteractable(Object);

    bool ITouchTarget.Touchable => true;

    public void ResetDepth() => Depth = -1;

    /// <summary>Where it is scrolled out of view it can't be hit.</summary>
    public bool IsRaycastLocationValid(Vector2 screenPoint)
    {
        if (!IsRunning || !CanvasGroupInteractable || World.Pointer.ToLocal(Rect, screenPoint) is not { } at || !Rect.Box.Contains(at)) return false;
        for (var above = Object.Parent; above is not null; above = above.Parent)
        {
            var components = above.Components;
            for (var i = 0; i < components.Count; i++)
                if (components[i] is (ScrollView or ClipBox) and IRaycastFilter window && components[i].IsRunning && !window.IsRaycastLocationValid(screenPoint)) return false;
        }
        return true;
    }

    /// <summary>Numbers the registered items of a canvas as they are painted, from the back to the front.</summary>
    public static void UpdateDepths(Canvas canvas, List<InteractiveItem> list)
    {
        foreach (var item in list) item.ResetDepth();
        Number(canvas.Object, 0);
    }

    void IParentChanged.ParentChanged()
    {
        Unregister();
        if (IsRunning) Register();
    }

    protected override void OnEnabled() => Register();

    /// <summary>One that was only switched off keeps its place in the list.</summary>
    protected override void OnDisabled()
    {
        if (Enabled) Unregister();
    }

    /// <returns>The number for the next item.</returns>
    private static int Number(SceneObject at, int depth)
    {
        if (!at.ActiveInTree) return depth;
        if (at.Get<InteractiveItem>() is { Registered: true } item) item.Depth = depth++;
        foreach (var child in at.Children) depth = Number(child, depth);
        return depth;
    }

    private void Register()
    {
        _canvas = null;
        InteractiveItemRegistry.Instance.RegisterDraggableItemForCanvas(Canvas, this);
    }

    private void Unregister() => InteractiveItemRegistry.Instance.UnregisterDraggableItemForCanvas(_canvas, this);
}
