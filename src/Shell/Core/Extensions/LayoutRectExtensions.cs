using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Measures layout rectangles and positions them within their parent.</summary>
public static class LayoutRectExtensions
{
    public static Vector2 GetSize(this LayoutRect rt) => rt.Size;
    public static float GetWidth(this LayoutRect rt) => rt.Width;
    public static float GetHeight(this LayoutRect rt) => rt.Height;

    public static Vector3 GetCenterWorldPosition(this LayoutRect rt)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rt.GetWorldCorners(corners);
        var (min, max) = (corners[0], corners[0]);
        foreach (var corner in corners) (min, max) = (Vector3.Min(min, corner), Vector3.Max(max, corner));
        return (min + max) / 2;
    }

    public static Vector3 GetCenterLocalPosition(this LayoutRect rt) => new(rt.Box.Center, 0);

    public static Box GetRectInWorldSpace(this LayoutRect rt)
    {
        Span<Vector3> corners = stackalloc Vector3[4];
        rt.GetWorldCorners(corners);
        var scale = rt.WorldScale;
        return new(corners[0].X, corners[0].Y, scale.X * rt.Width, scale.Y * rt.Height);
    }

    public static Box3 GetBoundsInWorldSpace(this LayoutRect rt) =>
        new(rt.GetCentroid(), new Vector3(rt.WorldScale.X * rt.Width, rt.WorldScale.Y * rt.Height, 0) / 2);

    /// <summary>Relative to the parent's lower left corner.</summary>
    public static Box GetRectInParentSpace(this LayoutRect rt)
    {
        var origin = rt.OffsetMin;
        if (rt.Object.Parent?.Transform is LayoutRect parent) origin += rt.AnchorMin * parent.Size;
        return new(origin.X, origin.Y, rt.Width, rt.Height);
    }

    /// <summary>
    /// Returns the inset that <see cref="LayoutRect.SetInset"/> would need to keep the rectangle in place.
    /// </summary>
    public static float GetInsetFromParentEdge(this LayoutRect? rt, Edge edge)
    {
        if (!rt.IsAlive() || rt.Object.Parent?.Transform is not LayoutRect parent) return 0;
        return edge switch
        {
            Edge.Left => parent.Width * rt.AnchorMin.X + rt.OffsetMin.X,
            Edge.Bottom => parent.Height * rt.AnchorMin.Y + rt.OffsetMin.Y,
            Edge.Right => parent.Width - (parent.Width * rt.AnchorMax.X + rt.OffsetMax.X),
            _ => parent.Height - (parent.Height * rt.AnchorMax.Y + rt.OffsetMax.Y),
        };
    }

    public static void SetInsetAndSize(this LayoutRect trans, float leftInset, float topInset, float width, float height)
    {
        trans.SetInset(Edge.Left, leftInset, width);
        trans.SetInset(Edge.Top, topInset, height);
    }

    public static void SetParentAndInsetAndSize(this LayoutRect trans, SceneObject parent, float leftInset, float topInset, float width, float height)
    {
        trans.Object.SetParent(parent);
        trans.SetInsetAndSize(leftInset, topInset, width, height);
    }

    public static void SetParentAndFill(this LayoutRect trans, SceneObject parent)
    {
        trans.Object.SetParent(parent);
        trans.Fill();
    }

    public static void SetParentAndCenter(this LayoutRect trans, SceneObject parent)
    {
        trans.Object.SetParent(parent);
        trans.AnchorMin = trans.AnchorMax = trans.Pivot = new(0.5f, 0.5f);
        trans.AnchoredPosition = Vector2.Zero;
    }

    public static void SetDimensionsWithCurrentAnchors(this LayoutRect trans, float width, float height)
    {
        trans.SetSize(Axis.Horizontal, width);
        trans.SetSize(Axis.Vertical, height);
    }

    /// <param name="sizePercent">A fraction of the parent's size: 1 is all of it.</param>
    public static void SetInsetAndSizePercentFromParentEdge(this LayoutRect rt, Edge edge, float inset, float sizePercent)
    {
        if (rt.Object.Parent?.Transform is LayoutRect parent)
            rt.SetInset(edge, inset, sizePercent * (edge is Edge.Left or Edge.Right ? parent.Width : parent.Height));
    }

    /// <summary>Slides the rectangle in or out at an edge.</summary>
    public static IEnumerator MoveFromParentEdge(this LayoutRect rt, Edge edge, float insetFrom, float insetTo, float duration, float delay = 0,
        bool sceneObjectActive = true, PennerEasingFunctionType easing = PennerEasingFunctionType.Linear, bool realTime = false)
    {
        var clock = rt.World.Clock;
        double Now() => realTime ? clock.RealTime : clock.Time;
        var size = edge is Edge.Left or Edge.Right ? rt.Width : rt.Height;
        if (delay > 0) yield return realTime ? Wait.Real(delay) : Wait.Seconds(delay);

        rt.Object.Active = true;
        var ease = PennerEasingFunctions.GetFunction(easing);
        for (var start = Now(); Now() - start < duration;)
        {
            rt.SetInset(edge, insetFrom + (insetTo - insetFrom) * ease((float)(Now() - start) / duration, 0, 1, 1), size);
            yield return null;
        }
        rt.SetInset(edge, insetTo, size);
        if (rt.Object.ActiveInTree != sceneObjectActive) rt.Object.Active = sceneObjectActive;
    }
}
