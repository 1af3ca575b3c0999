using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Whose items a short list shows, all at once. It is held weakly.</summary>
public interface ISimpleScrollDataSource
{
    int NumberOfItems(SceneObject container);
    Vector2 SizeForItem(SceneObject container, int index);
    void RecycleItem(SceneObject container, int index, SceneObject obj);
    SceneObject Item(SceneObject container, int index);
}
