using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Positions a popover next to its anchor. It touches the anchor from outside and moves with it.</summary>
public static class PopoverUtil
{
    private const float PresentedDistance = 40;

    private static readonly Vector2[] Sides = [new(0, 0), new(-1, 0), new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(1, 1), new(0, 1), new(-1, 1)];

    /// <summary>Returns -1, 0 or 1 for each axis. Invalid values count as the centre.</summary>
    public static Vector2 SideOf(PopoverDirection direction) => (uint)direction < (uint)Sides.Length ? Sides[(int)direction] : Vector2.Zero;

    /// <summary>Relative to the centre of the anchor.</summary>
    public static Vector2 GetPopoverOffset(PopoverDirection direction, Box anchorRect) =>
        SideOf(direction) * new Vector2(anchorRect.Width, anchorRect.Height) / 2;

    /// <summary>Returns the point of the panel that touches the anchor.</summary>
    public static Vector2 PivotOf(PopoverDirection direction) => (Vector2.One - SideOf(direction)) / 2;

    /// <summary>Creates an empty panel that fits its content.</summary>
    public static SceneObject CreateContainer(SceneObject anchor, PopoverDirection direction)
    {
        var container = new SceneObject("MissionPopover-Container", anchor, layout: true);
        container.Add(new ContentFitter { Width = ContentFit.Preferred, Height = ContentFit.Preferred });
        Place(container.Rect, direction, GetPopoverOffset(direction, anchor.Rect.Box));
        return container;
    }

    /// <summary>Sets the final position of the panel's animator, if it has one.</summary>
    public static void Rest(SceneObject container, PopoverDirection direction)
    {
        if (container.GetBelow<PopoverAnimator>(inactiveToo: true) is not { } animator) return;
        (animator.TargetPosition, animator.Container, animator.PopDirection) = (container.Rect.AnchoredPosition, container.Rect, direction);
    }

    /// <summary>
    /// Shows the details of a mission next to its place on a map. The caller has to destroy the view.
    /// </summary>
    /// <param name="loader">Contains the assets of the popover.</param>
    public static TemplateMissionView CreateMissionPopover(Mission mission, SceneObject anchor, PopoverDirection direction, AssetLoader loader)
    {
        var container = CreateContainer(anchor, direction);
        var view = container.Add<TemplateMissionView>();
        container.Add(new TemplateMissionSubview { PopoverDirection = direction });
        view.Setup(mission, loader, []);
        Rest(container, direction);
        return view;
    }

    /// <summary>
    /// Shows a configured template to the right of an element's centre. The caller has to destroy the view.
    /// </summary>
    public static TemplateAssetView PresentPopover(string contentPrefabId, SceneObject anchor, AssetLoader loader)
    {
        var container = CreateContainer(anchor, PopoverDirection.Right);
        container.Rect.AnchoredPosition = new(PresentedDistance, 0);
        var view = container.Add<TemplateAssetView>();
        container.Add(new TemplateAssetSubview { TemplatePrefabId = contentPrefabId });
        view.Setup(loader, []);
        return view;
    }

    private static void Place(LayoutRect panel, PopoverDirection direction, Vector2 offset)
    {
        panel.AnchorMin = panel.AnchorMax = new(0.5f);
        panel.Pivot = PivotOf(direction);
        panel.AnchoredPosition = offset;
    }
}
