using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The rewards of a ribbon, three in a row below a heading. Several lists have a caption each.</summary>
/// <param name="headings">Provides the heading.</param>
public sealed class RewardSection(ObjectPool cells, ObjectPool headings, Action<SceneObject> setupHeading) : ITableDataSourceSectionProvider
{
    /// <summary>Captions and rewards.</summary>
    private readonly List<(string? Caption, RewardList.Entry Reward)> _items = [];

    public RewardSection(IEnumerable<ILeaderboardReward>? rewards, ObjectPool cells, ObjectPool headings, Action<SceneObject> setupHeading)
        : this(cells, headings, setupHeading) => Add(rewards);

    /// <summary>Provides the captions. Required if there are any.</summary>
    public ObjectPool? Captions { get; init; }

    public float Spacing { get; set; } = 10;

    /// <summary>Setting it has no effect.</summary>
    public int NumberOfItems { get => _items.Count; set { } }
    public Vector2 SizeForHeader { get => headings.ReferencedObject.Rect.Size; set { } }
    public Vector2 SizeForFooter { get => Vector2.Zero; set { } }

    /// <summary>Adds a list of rewards. Without visible ones, it has no caption either.</summary>
    public void Add(IEnumerable<ILeaderboardReward>? rewards, string? caption = null)
    {
        var shown = RewardList.Find(rewards);
        if (caption is not null && shown.Count > 0) _items.Add((caption, default));
        _items.AddRange(shown.Select(static reward => ((string?)null, reward)));
    }

    public Vector2 SizeForItem(int index) => PoolOf(index).ReferencedObject.Rect.Size;

    public SceneObject Item(int index)
    {
        var (item, (caption, entry)) = (PoolOf(index).SpawnObject(), _items[index]);
        if (caption is null) item.Need<LeaderboardRewardView>().Setup(entry.Reward, entry.Copies);
        else item.NeedBelow<Label>().Text = caption;
        return item;
    }

    public void RecycleItem(int index, SceneObject obj) => PoolOf(index).PoolObject(obj);

    public SceneObject HeaderItem()
    {
        var heading = headings.SpawnObject();
        setupHeading(heading);
        return heading;
    }

    public void RecycleHeader(SceneObject obj) => headings.PoolObject(obj);
    public SceneObject? FooterItem() => null;
    public void RecycleFooter(SceneObject obj) { }

    private ObjectPool PoolOf(int index) => _items[index].Caption is null ? cells : Captions!;
}
