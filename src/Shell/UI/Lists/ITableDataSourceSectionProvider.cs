using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Provides one section, for tables that combine several sources.</summary>
public interface ITableDataSourceSectionProvider
{
    float Spacing { get; set; }
    int NumberOfItems { get; set; }
    Vector2 SizeForItem(int index);
    void RecycleItem(int index, SceneObject obj);
    SceneObject? Item(int index);
    Vector2 SizeForHeader { get; set; }
    void RecycleHeader(SceneObject obj);
    SceneObject? HeaderItem();
    Vector2 SizeForFooter { get; set; }
    void RecycleFooter(SceneObject obj);
    SceneObject? FooterItem();
}
