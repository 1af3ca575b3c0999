using System.Numerics;
using QV.Config;
using QV.Protocol.Leaderboard;
using QV.Wire;
using Vantorial.Engine;

namespace QV;

/// <summary>The rows of a ribbon. Those that are not known yet are empty until their page arrives.</summary>
/// <param name="rows">Provides the rows.</param>
/// <param name="headings">Provides the ribbon's banner.</param>
/// <param name="setupRow">Fills a row for a position. The last argument is whether the row has come into view.</param>
/// <param name="openRewards">Called when the banner is pressed.</param>
public sealed class StandingsSection<TPage, TRow>(
    StandingsSource<TPage, TRow> source, ILeaderboardRibbon ribbon, ObjectPool rows, ObjectPool headings, Action<SceneObject, int, bool> setupRow,
    Action<ILeaderboardRibbon> openRewards)
    : ITableDataSourceSectionProvider where TPage : Record, ILeaderboardPage<TRow>, new() where TRow : class
{
    public float Spacing { get; set; } = 8;

    /// <summary>Setting it has no effect.</summary>
    public int NumberOfItems { get => source.CountRows(ribbon); set { } }
    public Vector2 SizeForHeader { get => headings.ReferencedObject.Rect.Size; set { } }
    public Vector2 SizeForFooter { get => Vector2.Zero; set { } }

    public ILeaderboardRibbon Ribbon => ribbon;

    public int PositionOf(int index) => ribbon.PositionStart - 1 + index;

    public Vector2 SizeForItem(int index) => rows.ReferencedObject.Rect.Size;

    public SceneObject Item(int index)
    {
        var row = rows.SpawnObject();
        setupRow(row, PositionOf(index), true);
        return row;
    }

    public void RecycleItem(int index, SceneObject obj) => rows.PoolObject(obj);

    public SceneObject HeaderItem()
    {
        var heading = headings.SpawnObject();
        heading.Need<LeaderboardRibbonBanner>().Setup(ribbon, isButton: ribbon.HasRewards);
        var button = heading.GetOrAdd<DarkenButton>();
        button.Setup(_ => openRewards(ribbon));
        button.Enabled = ribbon.HasRewards;
        return heading;
    }

    public void RecycleHeader(SceneObject obj) => headings.PoolObject(obj);
    public SceneObject? FooterItem() => null;
    public void RecycleFooter(SceneObject obj) { }
}
