using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Whose pieces an endless strip repeats. It is held weakly: the screen has to keep it.</summary>
public interface ICircularLayoutDataSource
{
    int NumberOfItems(CircularLayoutView view);
    Vector2 SizeForItem(CircularLayoutView view, int index);

    /// <summary>A new object each time: an item may be seen more than once.</summary>
    SceneObject Item(CircularLayoutView view, int index);

    /// <summary>Takes it out of the view.</summary>
    void RecycleItem(CircularLayoutView view, int index, SceneObject obj);
}
