using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>One data source for several lists, told apart by their tags.</summary>
public interface ITagDataSource
{
    bool DoesSupportTag(SceneObject container, int tag);
    int NumberOfItems(SceneObject container, int tag);
    Vector2 SizeForItem(SceneObject container, int tag, int index);
    void RecycleItem(SceneObject container, int tag, int index, SceneObject obj);
    SceneObject Item(SceneObject container, int tag, int index);
}
