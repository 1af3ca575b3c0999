using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A heading from a pool, without rows.</summary>
public sealed class HeadingSection(ObjectPool headings, Action<SceneObject> setup) : ITableDataSourceSectionProvider
{
    public float Spacing { get; set; }

    /// <summary>Setting it has no effect.</summary>
    public int NumberOfItems { get => 0; set { } }
    public Vector2 SizeForHeader { get => headings.ReferencedObject!.Rect.Size; set { } }
    public Vector2 SizeForFooter { get => Vector2.Zero; set { } }
    public Vector2 SizeForItem(int index) => Vector2.Zero;
    public SceneObject? Item(int index) => null;
    public void RecycleItem(int index, SceneObject obj) { }

    public SceneObject HeaderItem()
    {
        var heading = headings.SpawnObject();
        setup(heading);
        return heading;
    }

    public void RecycleHeader(SceneObject obj) => headings.PoolObject(obj);
    public SceneObject? FooterItem() => null;
    public void RecycleFooter(SceneObject obj) { }
}
