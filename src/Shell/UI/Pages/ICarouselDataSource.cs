using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Whose pages a carousel shows. It is held weakly: the screen has to keep it.</summary>
public interface ICarouselDataSource
{
    int NumberOfItems(CarouselView view);
    Vector2 SizeForItem(CarouselView view, int index);

    /// <summary>A new object each time: to go round in a circle, an item is shown on several pages.</summary>
    SceneObject Item(CarouselView view, int index);
    void RecycleItem(CarouselView view, int index, SceneObject obj);
}
