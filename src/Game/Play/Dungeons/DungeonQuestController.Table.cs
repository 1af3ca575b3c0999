using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

// The table: the dungeon's banner, and a section of missions whose header stays in view.
public sealed partial class DungeonQuestController : ITableDataSource
{
    private const float BottomMargin = 18;
    private const int InitialRows = 5;

    private readonly Dictionary<string, ObjectPool> _missionRowPools = [];
    private readonly Dictionary<string, Vector2> _missionRowSizes = [];
    private List<string> _missionIds = [];
    private SceneObject? _infoSection, _missionSectionHeader;
    private Vector2 _infoSectionSize, _missionSectionHeaderSize, _offscreenPos;

    private enum Section { Info, Mission, Num }

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of idle rows.</summary>
    [Set] public required SceneObject ObjectPoolRoot { get; init; }

    public int NumberOfSections(TableRect tableRect) => (int)Section.Num;

    public int NumberOfItems(TableRect tableRect, int section) => (Section)section switch
    {
        Section.Info => 1,
        Section.Mission => _missionIds.Count,
        _ => 0,
    };

    public Vector2 SizeForItem(TableRect tableRect, int section, int index) =>
        (Section)section == Section.Info ? _infoSectionSize : _missionRowSizes[_missionIds[index]];

    public SceneObject? Item(TableRect tableRect, int section, int index)
    {
        if ((Section)section == Section.Info) return _infoSection;
        var row = _missionRowPools[GetMissionRowAssetId(Data.Missions[_missionIds[index]])].SpawnObject();
        ConfigureMissionCell(row, index);
        return row;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if ((Section)section == Section.Info)
        {
            obj.Rect.AnchoredPosition = _offscreenPos;
            return;
        }
        RecycleChildren(obj);
        _missionRowPools.Values.FirstOrDefault(pool => pool.IsAlive(obj))?.PoolObject(obj);
    }

    public Vector2 SizeForHeader(TableRect tableRect, int section) => (Section)section == Section.Mission ? _missionSectionHeaderSize : Vector2.Zero;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => (Section)section == Section.Mission ? _missionSectionHeader : null;
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => obj.Rect.AnchoredPosition = _offscreenPos;

    protected override void OnDestroyed()
    {
        DestroyRows();
        base.OnDestroyed();
    }

    private void DestroyRows()
    {
        foreach (var pool in _missionRowPools.Values) pool.Destroy();
        _missionRowPools.Clear();
    }

    private void ClearTable()
    {
        TableRect.RecycleChildren(recycleAll: true);
        DestroyRows();
        foreach (var part in new[] { _infoSection, _missionSectionHeader, _infoButton.Live()?.Object }) part.Live()?.Destroy();
        _infoButton = null;
    }

    private void SetupTable()
    {
        _offscreenPos = LayoutUtils.OffscreenPositionFromRT(MainPanel!);
        _infoSection = AssetLoader.NeedAsset<ObjectTemplate>(Dungeon.AssetId).Make(TableRect.Content.Object);
        _missionSectionHeader = _infoSection.NeedBelow<DungeonQuestSectionHeader>(inactiveToo: true).Object;
        _missionSectionHeaderSize = Park(_missionSectionHeader);
        _infoSectionSize = Park(_infoSection);
        MeasureRows();

        TableRect.DataSource = this;
        TableRect.BottomMargin = BottomMargin;
        TableRect.StickyHeaders = true;
        TableRect.ReloadDataAndUI();
    }

    /// <summary>Keeps a part of the banner's template outside of the view until the table asks for it.</summary>
    /// <returns>Its size.</returns>
    private Vector2 Park(SceneObject part)
    {
        part.SetParent(TableRect.Content.Object);
        part.Rect.AnchoredPosition = _offscreenPos;
        ConfigureDungeonQuestBannerCell(part);
        World.Layout.Rebuild(part.Rect);
        return LayoutUtils.GetPreferredSizeLayoutRectFallback(part.Rect);
    }

    /// <summary>The height of a row depends on the state of its mission.</summary>
    private void MeasureRows()
    {
        foreach (var mission in _missionIds.Select(static id => Data.Missions[id]))
        {
            var asset = GetMissionRowAssetId(mission);
            if (!_missionRowPools.TryGetValue(asset, out var pool))
            {
                var template = AssetLoader.NeedAsset<ObjectTemplate>(asset).Make(ObjectPoolRoot);
                template.Active = false;
                _missionRowPools[asset] = pool =
                    new(template, asset == Dungeon.MissionRowAssetId ? Math.Min(_missionIds.Count, InitialRows) : 1, ObjectPoolRoot);
            }
            _missionRowSizes[mission.MissionId] = pool.ReferencedObject.Need<DungeonQuestMissionRow>().SizeForMission(mission);
        }
    }

    /// <summary>Shows the current state of the missions in all rows that exist.</summary>
    private void RefreshMissionCells()
    {
        foreach (var path in TableRect.VisibleIndexPaths(includeOffscreen: true, fullyContained: false))
            if (path.Section == (int)Section.Mission && TableRect.ItemAt(path) is { } row) ConfigureMissionCell(row, path.Index);
        MeasureRows();
        TableRect.ReflowUI();
    }

    private void ConfigureMissionCell(SceneObject obj, int index)
    {
        var mission = Data.Missions[_missionIds[index]];
        RecycleChildren(obj);
        // Own cards of heroes and gear would have letters that are too small to read.
        var card = DungeonQuestMissionRow.HasFeaturedReward(mission) ? ChromeManager.Instance.Cards.MakeCard<RewardCard>(track: true) : null;
        card.Live()?.Setup(Reward.FromConfig(mission.FeaturedFirstVictoryRewardTypes![0], mission.FeaturedFirstVictoryRewardIds![0],
            mission.FeaturedFirstVictoryRewardAmounts![0]));
        if (card.IsAlive()) card.Button.Enabled = false;
        obj.Need<DungeonQuestMissionRow>().SetupForDungeonQuestMission(Dungeon, mission, AssetLoader, card.Live()?.Object);

        var button = obj.GetOrAdd<DarkenButton>();
        button.Disabled = false;
        button.Setup(OnMissionPressed, mission.MissionId);
        button.Enabled = mission.IsUnlocked();
    }

    private static void RecycleChildren(SceneObject row)
    {
        foreach (var child in row.Need<DungeonQuestMissionRow>().RecycleList()) PoolableObject.Release(child);
    }

    private string GetMissionRowAssetId(Mission mission) => mission.MissionRowAssetId is { Length: > 0 } own ? own : Dungeon.MissionRowAssetId;
}
