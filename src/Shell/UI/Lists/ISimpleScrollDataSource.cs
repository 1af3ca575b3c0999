using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Provides the items of a short list, which shows all of them. The list holds it by a weak reference.
/// </summary>
public interface ISimpleScrollDataSource
{
    int NumberOfItems(SceneObject container);
    Vector2 SizeForItem(SceneObject container, int index);
    void RecycleItem(SceneObject container, int index, SceneObject obj);
    SceneObject Item(SceneObject container, int index);
}
