using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A table section of a fixed number of equal rows.</summary>
/// <param name="setup">Fills a row, by its index.</param>
public sealed class RowSection(int count, ObjectPool rows, Action<SceneObject, int> setup) : ITableDataSourceSectionProvider
{
    public float Spacing { get; set; }

    /// <summary>Setting it has no effect.</summary>
    public int NumberOfItems { get => count; set { } }
    public Vector2 SizeForHeader { get => Vector2.Zero; set { } }
    public Vector2 SizeForFooter { get => Vector2.Zero; set { } }

    public Vector2 SizeForItem(int index) => rows.ReferencedObject.Rect.Size;

    public SceneObject Item(int index)
    {
        var row = rows.SpawnObject();
        setup(row, index);
        return row;
    }

    public void RecycleItem(int index, SceneObject obj) => rows.PoolObject(obj);
    public SceneObject? HeaderItem() => null;
    public void RecycleHeader(SceneObject obj) { }
    public SceneObject? FooterItem() => null;
    public void RecycleFooter(SceneObject obj) { }
}
