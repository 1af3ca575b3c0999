using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Puts a bubble beside the thing that it is about. It touches it from outside, and goes with it.</summary>
public static class PopoverUtil
{
    private const float PresentedDistance = 40;

    private static readonly Vector2[] Sides = [new(0, 0), new(-1, 0), new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(1, 1), new(0, 1), new(-1, 1)];

    /// <summary>-1, 0 or 1 along each axis. What is no direction counts as the middle.</summary>
    public static Vector2 SideOf(PopoverDirection direction) => (uint)direction < (uint)Sides.Length ? Sides[(int)direction] : Vector2.Zero;

    /// <summary>From the middle of the anchor.</summary>
    public static Vector2 GetPopoverOffset(PopoverDirection direction, Box anchorRect) => SideOf(direction) * new Vector2(anchorRect.Width, anchorRect.Height) / 2;

    /// <summary>The point of the panel that touches the anchor.</summary>
    public static Vector2 PivotOf(PopoverDirection direction) => (Vector2.One - SideOf(direction)) / 2;

    /// <summary>An empty panel as large as what will be in it.</summary>
    public static SceneObject CreateContainer(SceneObject anchor, PopoverDirection direction)
    {
        var container = new SceneObject("MissionPopover-Container", anchor, layout: true);
        container.Add(new ContentFitter { Width = ContentFit.Preferred, Height = ContentFit.Preferred });
        Place(container.Rect, direction, GetPopoverOffset(direction, anchor.Rect.Box));
        return container;
    }

    /// <summary>Tells the panel where it rests, if it is one that moves.</summary>
    public static void Rest(SceneObject container, PopoverDirection direction)
    {
        if (container.GetBelow<PopoverAnimator>(inactiveToo: true) is not { } animator) return;
        (animator.TargetPosition, animator.Container, animator.PopDirection) = (container.Rect.AnchoredPosition, container.Rect, direction);
    }

    /// <summary>What there is to know about a mission, on one side of its place on a map. Its owner destroys it.</summary>
    /// <param name="loader">Has what the mission's popover needs.</param>
    public static TemplateMissionView CreateMissionPopover(Mission mission, SceneObject anchor, PopoverDirection direction, AssetLoader loader)
    {
        var container = CreateContainer(anchor, direction);
        var view = container.Add<TemplateMissionView>();
        container.Add(new TemplateMissionSubview { PopoverDirection = direction });
        view.Setup(mission, loader, []);
        Rest(container, direction);
        return view;
    }

    /// <summary>Any template of the configuration, to the right of the middle of a thing. Its owner destroys it.</summary>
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
