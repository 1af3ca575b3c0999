using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

// The rows of the list: news in a section of their own, then everything that waits for the player.
public sealed partial class MessageCenterController : ITableDataSource
{
    private const float SidePadding = 8, BottomPadding = 9;

    private readonly Dictionary<SceneObject, InboxRows> _owners = [];
    private InboxTemplateRows<TemplatePrefab> _banner = null!;
    private InboxTemplateRows<VipPrefab> _vip = null!;
    private InboxMessageRows _messages = null!;

    /// <summary>The rows below the banner, in their order.</summary>
    private InboxRows[] _rows = null!;

    private ObjectPool _headers = null!;

    private static MessageCenterSettings? News => ConfigManager.Data.MessageCenterSettings is { Enabled: true } settings ? settings : null;

    private IReadOnlyList<InboxMessage> Messages => _messages.Messages;

    private int RowCount => _rows.Sum(static rows => rows.Count);

    protected override void OnCreated()
    {
        base.OnCreated();
        _headers = ObjectPool.Of("ui/listHead", Object, initialSize: 1);
        _banner = TemplateRows("DLCBanner", static () => News is { } news ? [news.SectionBannerPrefabId] : []);
        _messages = new(Object, OnMessageCellButtonPressed);
        _vip = VipRows();
        _rows =
        [
            TemplateRows("DLC", static () => News?.MessageItems ?? []), CampaignRows(), _vip,
            new RecurringProductRows(Object, OnRecurringPressed), new GuildInviteRows(Object, OnGuildInviteCellButtonPressed), _messages,
        ];
    }

    private InboxTemplateRows<TemplatePrefab> TemplateRows(string name, Func<IEnumerable<string>> ids) => new(Object, name,
        () => ids().Distinct().Select(static id => ConfigManager.Data.TemplatePrefabs.Need(id)).Where(static prefab => Gate2Helpers.ShouldShow(prefab.Gate2)),
        static prefab => new(prefab.TemplatePrefabId!, prefab.AssetId, prefab.TemplatePrefetch),
        static (row, prefab, loader) => row.Need<TemplateAssetView>().Setup(loader, prefab.TemplateIds));

    private InboxTemplateRows<InboxCampaign> CampaignRows() => new(Object, "InboxCampaign",
        static () => InboxCampaign.FindVisibleCampaigns(ConfigManager.Data, ProfileManager.Player).Where(static campaign => campaign.AssetId != ""),
        static campaign => new(campaign.InboxCampaignId, campaign.AssetId, campaign.TemplatePrefetch),
        static (row, campaign, loader) => row.Need<InboxCampaignView>().Setup(campaign, loader, campaign.TemplateIds));

    /// <summary>An invitation to subscribe, or to do so again.</summary>
    private InboxTemplateRows<VipPrefab> VipRows() => new(Object, "VipTrial",
        static () => ConfigManager.Data is { VipSettings: { HideVipUI: false } settings } data
            && ProfileManager.Player?.VipInfo is { Active: false } info && (info.DisplayActivate || info.DisplayLapsed)
            ? [data.VipPrefabs.Need(info.DisplayActivate ? settings.InboxActivatePrefab : settings.InboxLapsedPrefab)] : [],
        static prefab => new(prefab.VipPrefabId, prefab.AssetId, prefab.TemplatePrefetch),
        static (row, prefab, loader) =>
        {
            var view = row.Need<VipInfoView>();
            view.AnalyticsInfo = prefab.AssetId;
            view.Setup(ProfileManager.Player.VipInfo, loader, prefab.TemplateIds);
        });

    private void RequestRows()
    {
        foreach (var rows in _rows.Prepend(_banner)) rows.Request(RefreshAssetLoader);
    }

    private void RefreshRows()
    {
        Table.RecycleChildren(recycleAll: true);
        foreach (var rows in _rows.Prepend(_banner)) rows.Refresh(RefreshAssetLoader);
    }

    private bool IsNews(int section) => section == 0 && _banner.Count > 0;

    private (InboxRows Rows, int Index) Find(int section, int index)
    {
        if (IsNews(section)) return (_banner, index);
        foreach (var rows in _rows)
        {
            if (index < rows.Count) return (rows, index);
            index -= rows.Count;
        }
        throw new ArgumentOutOfRangeException(nameof(index));
    }

    int ITableDataSource.NumberOfSections(TableRect tableRect) => _banner.Count > 0 ? 2 : 1;
    int ITableDataSource.NumberOfItems(TableRect tableRect, int section) => IsNews(section) ? _banner.Count : RowCount;
    Vector2 ITableDataSource.SizeForItem(TableRect tableRect, int section, int index) =>
        Find(section, index) is var (rows, place) ? rows.SizeOf(place) : default;

    SceneObject ITableDataSource.Item(TableRect tableRect, int section, int index)
    {
        var (rows, place) = Find(section, index);
        var row = rows.Make(place);
        _owners[row] = rows;
        return row;
    }

    void ITableDataSource.RecycleItem(TableRect tableRect, int section, int index, SceneObject obj)
    {
        if (_owners.Remove(obj, out var rows)) rows.Recycle(obj);
    }

    Vector2 ITableDataSource.SizeForHeader(TableRect tableRect, int section)
    {
        // The banner fills the whole width.
        tableRect.LeftMargin = tableRect.RightMargin = IsNews(section) ? 0 : SidePadding;
        return _headers.ReferencedObject.Rect.Size;
    }

    SceneObject ITableDataSource.HeaderItem(TableRect tableRect, int section)
    {
        var (header, count) = (_headers.SpawnObject(), GetClaimableCount());
        header.NeedBelow<Label>(inactiveToo: true).Text = IsNews(section)
            ? $"{News!.SectionDisplay}"
            : MESSAGE_CENTER_INBOX_COUNT_FORMAT.Format(count, count + ConfigManager.Data.Settings.MaxGiftMessages - Messages.Count);
        return header;
    }

    void ITableDataSource.RecycleHeader(TableRect tableRect, int section, SceneObject obj) => _headers.PoolObject(obj);
}
