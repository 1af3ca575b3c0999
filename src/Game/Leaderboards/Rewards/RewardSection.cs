using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The rewards of a ribbon, three in a row below a heading.</summary>
/// <param name="headings">Provides the heading.</param>
public sealed class RewardSection(IEnumerable<ILeaderboardReward>? rewards, ObjectPool cells, ObjectPool headings, Action<SceneObject> setupHeading)
    : ITableDataSourceSectionProvider
{
    private readonly List<RewardList.Entry> _rewards = RewardList.Find(rewards);

    public float Spacing { get; set; } = 10;

    /// <summary>The number of rewards. Setting it has no effect.</summary>
    public int NumberOfItems { get => _rewards.Count; set { } }
    public Vector2 SizeForHeader { get => headings.ReferencedObject!.Rect.Size; set { } }
    public Vector2 SizeForFooter { get => Vector2.Zero; set { } }

    public Vector2 SizeForItem(int index) => cells.ReferencedObject!.Rect.Size;

    public SceneObject Item(int index)
    {
        var cell = cells.SpawnObject();
        cell.Need<LeaderboardRewardView>().Setup(_rewards[index].Reward, _rewards[index].Copies);
        return cell;
    }

    public void RecycleItem(int index, SceneObject obj) => cells.PoolObject(obj);

    public SceneObject HeaderItem()
    {
        var heading = headings.SpawnObject();
        setupHeading(heading);
        return heading;
    }

    public void RecycleHeader(SceneObject obj) => headings.PoolObject(obj);
    public SceneObject? FooterItem() => null;
    public void RecycleFooter(SceneObject obj) { }
}
