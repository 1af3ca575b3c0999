using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Provides the items of an endless strip, which holds it by a weak reference. The screen has to keep it.
/// </summary>
public interface ICircularLayoutDataSource
{
    int NumberOfItems(CircularLayoutView view);
    Vector2 SizeForItem(CircularLayoutView view, int index);

    /// <summary>Returns a new object on each call, since an item can be visible more than once.</summary>
    SceneObject Item(CircularLayoutView view, int index);

    /// <summary>Called when an item's object is no longer needed.</summary>
    void RecycleItem(CircularLayoutView view, int index, SceneObject obj);
}
