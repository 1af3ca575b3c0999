using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A point of the window on an object that the main camera sees.</summary>
/// <param name="Point">In the world.</param>
/// <param name="Normal">The direction of the surface towards the viewer.</param>
internal readonly record struct ObjectPick(Vector3 Point, Vector3 Normal)
{
    public static Camera? MainCamera => World.Current.FindByTag("MainCamera")?.Get<Camera>();

    /// <summary>Returns null if nothing that the object draws lies at this point, or if it is too far from the camera.</summary>
    public static ObjectPick? Find(SceneObject target, Vector2 screenPoint, float distance)
    {
        if (MainCamera.Live() is not { } camera) return null;
        foreach (var drawable in target.GetAllBelow<Drawable>())
        {
            if (!drawable.Visible || World.Current.Pointer.ToLocal(drawable.Transform, screenPoint) is not { } at || !drawable.Bounds.Contains(at)) continue;
            var point = drawable.Transform.ToWorld(new(at, 0));
            if (Vector3.Distance(point, camera.Transform.Position) <= distance)
                return new(point, Vector3.Transform(-Vector3.UnitZ, drawable.Transform.Rotation));
        }
        return null;
    }
}
