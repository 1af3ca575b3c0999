using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The camera's own way from a stop to the next one, on the object of the stop. Its children are the points of the path, from
/// this stop to the next, with the camera's rotation at each of them.
/// </summary>
public sealed class CameraPath : Component
{
    /// <summary>Returns a point of the smooth curve through all points.</summary>
    /// <param name="part">From 0 to 1.</param>
    public Vector3 GetPosition(float part)
    {
        var (index, rest) = Find(part);
        var (from, to) = (PointAt(index), PointAt(index + 1));
        // The curve runs through each point in parallel to the line between its neighbours.
        return BezierPath.Bend(from, from + (to - PointAt(index - 1)) / 6, to - (PointAt(index + 2) - from) / 6, to, rest);
    }

    public Quaternion GetRotation(float part)
    {
        var (index, rest) = Find(part);
        return Quaternion.Slerp(ChildAt(index).Transform.Rotation, ChildAt(index + 1).Transform.Rotation, rest);
    }

    private (int Index, float Offset) Find(float part)
    {
        var place = Math.Clamp(part, 0, 1) * (Object.Children.Count - 1);
        var index = Math.Min((int)place, Object.Children.Count - 2);
        return (index, place - index);
    }

    private Vector3 PointAt(int index) => ChildAt(index).Transform.Position;

    private SceneObject ChildAt(int index) => Object.Children[Math.Clamp(index, 0, Object.Children.Count - 1)];
}
