/*
 * Supplies a table with equally sized rows that are spawned from the given pool and handed back to
 * it on recycling. The owner sets the count, sizes and spacing; rows get a name here but no
 * content.
 */
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A table section of banners from one template.</summary>
public sealed class DLCBannerSection(ObjectPool objectPool) : ITableDataSourceSectionProvider
{
    private const string ItemName = "Item-DLCBanner-Item";

    public float Spacing { get; set; }
    public int NumberOfItems { get; set; }
    public Vector2 ItemSize { get; set; }
    public Vector2 SizeForHeader { get; set; }
    public Vector2 SizeForFooter { get; set; }

    /// <summary>
    /// The index is ignored, so a change of ItemSize applies to all rows.
    /// </summary>
    public Vector2 SizeForItem(int index) => ItemSize;

    public SceneObject Item(int index)
    {
        var item = objectPool.SpawnObject();
        item.Name = ItemName;
        return item;
    }

    public void RecycleItem(int index, SceneObject obj) => objectPool.PoolObject(obj);

    /// <summary>
    /// Headers and footers have no objects, so there is nothing to recycle for them either.
    /// </summary>
    public SceneObject? HeaderItem() => null;
    public SceneObject? FooterItem() => null;
    public void RecycleHeader(SceneObject obj) { }
    public void RecycleFooter(SceneObject obj) { }
}
