using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Provides the pages of a carousel, which holds it by a weak reference. The screen has to keep it.
/// </summary>
public interface ICarouselDataSource
{
    int NumberOfItems(CarouselView view);
    Vector2 SizeForItem(CarouselView view, int index);

    /// <summary>Returns a new object on each call, since an item can appear on several pages.</summary>
    SceneObject Item(CarouselView view, int index);
    void RecycleItem(CarouselView view, int index, SceneObject obj);
}
