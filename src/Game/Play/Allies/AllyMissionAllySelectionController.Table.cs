using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

// The table: the mission's banner, its task, and the two lists of allies.
public sealed partial class AllyMissionAllySelectionController : ITableDataSource, ITableDataSourceAdditions
{
    private const string CardPrefab = "allies/ally", SectionHeaderPrefab = "ui/listHead", DarkGrayTextPrefab = "allies/note", HeaderMissionDetailsPrefab = "allies/errand";
    private const float SectionSpacing = 10, BannerSpacing = 6;

    private ITableDataSourceSectionProvider[] _sections = [];
    private DLCBannerSection? _dlcBannerSection;
    private MissionSelectionSection _missionSelectionSection = null!;
    private HeroListSection _guildSection = null!, _friendSection = null!;
    private ObjectPool _cardObjectPool = null!, _sectionHeaderObjectPool = null!, _darkGrayTextObjectPool = null!;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of objects that are out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    public int NumberOfSections(TableRect tableRect) => _sections.Length;
    public float SpacingForSection(TableRect tableRect, int section) => _sections[section].Spacing;
    public int NumberOfItems(TableRect tableRect, int section) => _sections[section].NumberOfItems;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => _sections[section].SizeForItem(index);
    public SceneObject? Item(TableRect tableRect, int section, int index) => _sections[section].Item(index);
    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _sections[section].RecycleItem(index, obj);
    public Vector2 SizeForHeader(TableRect tableRect, int section) => _sections[section].SizeForHeader;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => _sections[section].HeaderItem();
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => _sections[section].RecycleHeader(obj);
    public Vector2 SizeForFooter(TableRect tableRect, int section) => _sections[section].SizeForFooter;
    public SceneObject? FooterItem(TableRect tableRect, int section) => _sections[section].FooterItem();
    public void RecycleFooter(TableRect tableRect, int section, SceneObject obj) => _sections[section].RecycleFooter(obj);

    protected override void OnDestroyed()
    {
        foreach (var pool in new[] { _cardObjectPool, _sectionHeaderObjectPool, _darkGrayTextObjectPool }) pool?.Destroy();
        base.OnDestroyed();
    }

    private void SetupSections()
    {
        _cardObjectPool = ObjectPool.Of(CardPrefab, PrefabContainer);
        _sectionHeaderObjectPool = ObjectPool.Of(SectionHeaderPrefab, PrefabContainer);
        _darkGrayTextObjectPool = ObjectPool.Of(DarkGrayTextPrefab, PrefabContainer);
        var (offscreen, settings) = (LayoutUtils.OffscreenPositionFromRT(MainPanel!), Data.Settings);

        _dlcBannerSection = SetupPromoAd();
        var details = TableRect.Content.Object.Make(HeaderMissionDetailsPrefab);
        details.Need<AllyMissionAllySelectionHeader>().Setup(Mission);
        details.Rect.AnchoredPosition = offscreen;
        _missionSelectionSection = new() { Header = details, SizeForHeader = details.Rect.Size, OffscreenPos = offscreen, Spacing = SectionSpacing };

        _guildSection = SectionOf("Guildmember", GuildHeaderString, FooterText(HELPER_SELECTION_GUILDS_GET_FORMAT, settings.GuildHonorPoints), SetupGuildAd());
        _friendSection = SectionOf("Friend", FriendHeaderString, _allFriends.Count == 0 ? FooterText(HELPER_SELECTION_ADD_FRIENDS_FORMAT, 0) : FooterText(HELPER_SELECTION_FRIENDS_GET_FORMAT, settings.FriendHonorPoints));

        HeroListSection SectionOf(string name, Func<string> header, string footer, SceneObject? footerObject = null)
        {
            if (footerObject.IsAlive()) footerObject.Rect.AnchoredPosition = offscreen;
            return new(name, _cardObjectPool)
            {
                ItemSize = SizeOf(_cardObjectPool), ItemTapped = OnAllyTapped, Spacing = SectionSpacing, OffscreenPos = offscreen,
                HeaderString = header, HeaderObjectPool = _sectionHeaderObjectPool, SizeForHeader = SizeOf(_sectionHeaderObjectPool),
                FooterString = footer, FooterObjectPool = _darkGrayTextObjectPool, FooterObject = footerObject, SizeForFooter = footerObject.Live()?.Rect.Size ?? SizeOf(_darkGrayTextObjectPool),
            };
        }
    }

    private string GuildHeaderString() => GuildHeader.Format(_guildSection.Heroes.Count, _allGuildMembers.Count);
    private string FriendHeaderString() => FriendHeader.Format(_friendSection.Heroes.Count, _allFriends.Count);

    private void Reload(float position)
    {
        TableRect.DataSource = this;
        TableRect.DataSourceAdditions = this;
        TableRect.ReloadData();
        TableRect.VerticalNormalizedPosition = position;
        TableRect.ReloadUI(reloadEverything: false);
    }

    /// <summary>The mission's own banner. Not every mission has one.</summary>
    private DLCBannerSection? SetupPromoAd()
    {
        if (Mission.AssetId is not { Length: > 0 } asset) return null;
        var banner = AssetLoader.NeedAsset<ObjectTemplate>(asset).Make(PrefabContainer);
        banner.Need<TemplateAssetView>().Setup(AssetLoader, Mission.TemplateIds ?? []);
        return new(new(banner, initialSize: 0, PrefabContainer)) { NumberOfItems = 1, ItemSize = banner.Rect.Size, Spacing = BannerSpacing };
    }

    /// <summary>For players without a guild, or alone in theirs. Null for all others.</summary>
    private SceneObject? SetupGuildAd()
    {
        if (_allGuildMembers.Count > 0) return null;
        return Player.InGuild
            ? GuildInfoView.SetupPrefab(GuildAdPrefab, Player.GuildInfo, AssetLoader, TableRect.Content.Object).Object
            : GuildPromoView.SetupPrefab(GuildAdPrefab, AssetLoader, TableRect.Content.Object).Live()?.Object;
    }

    private static Vector2 SizeOf(ObjectPool pool) => pool.ReferencedObject!.Rect.Size;

    private static string FooterText(LocalizedString text, int amount)
    {
        var honor = Data.Currencies[Data.Settings.HonorPointsCurrencyId].Display;
        return Util.Format($"{text}".Replace("{currencyName", "{0", StringComparison.Ordinal).Replace("{currencyAmount", "{1", StringComparison.Ordinal), $"{honor}", amount);
    }
}
