using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A data source for several lists, which are distinguished by tags.</summary>
public interface ITagDataSource
{
    bool DoesSupportTag(SceneObject container, int tag);
    int NumberOfItems(SceneObject container, int tag);
    Vector2 SizeForItem(SceneObject container, int tag, int index);
    void RecycleItem(SceneObject container, int tag, int index, SceneObject obj);
    SceneObject Item(SceneObject container, int tag, int index);
}
