using System.Numerics;
using Vantorial.Engine;

namespace QV;

// The table: the activity, the bosses, and a note if there are none.
public sealed partial class RaidBossListController : ITableDataSource
{
    private const int InfoSection = 0, BossSection = 1, EmptySection = 2, NumSections = 3;

    public int NumberOfSections(TableRect tableRect) => NumSections;

    public int NumberOfItems(TableRect tableRect, int section) => section switch
    {
        InfoSection => _info.IsAlive() ? 1 : 0,
        BossSection => Rows.Count,
        _ => Rows.Exists(static row => row.IsActive) ? 0 : 1,
    };

    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => section switch
    {
        InfoSection => _info!.Rect.Size,
        BossSection => ViewsFor(Rows[index]).ReferencedObject.Rect.Size * new Vector2(1, Rows[index].HeightFactor),
        _ => EmptyList.Rect.Size,
    };

    public SceneObject? Item(TableRect tableRect, int section, int index)
    {
        if (section == BossSection) return Rows[index].GetItem(ViewsFor(Rows[index]), this);
        var item = section == InfoSection ? _info! : EmptyList;
        item.Active = true;
        return item;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if (section != BossSection) Park(obj);
        // The rows may have been reordered or removed since the table asked for the view.
        else if (Rows.Find(row => row.HasView(obj)) is { } row) row.EjectItem();
        else PoolableObject.Release(obj);
    }

    public Vector2 SizeForHeader(TableRect tableRect, int section) => section == BossSection ? SectionHeader.Rect.Size : Vector2.Zero;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => section == BossSection ? SectionHeader : null;
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => Park(obj);

    private void Park(SceneObject obj)
    {
        obj.Active = false;
        obj.SetParent(Store);
    }

    /// <summary>Returns the views of the bosses that look alike.</summary>
    private ObjectPool ViewsFor(RaidBossListRow row)
    {
        var asset = row.Boss.ConfigRaidBoss!.ListAssetId;
        if (_rowAssets.TryGetValue(asset, out var pool)) return pool;
        return _rowAssets[asset] = new(AssetLoader.NeedAsset<ObjectTemplate>(asset).Make(Store), initialSize: 0, Store);
    }
}
