using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

// The table: the mission's banner, its task, and the two lists of allies.
public sealed partial class AllyMissionAllySelectionController : ITableDataSource, ITableDataSourceAdditions
{
    private const string CardTemplate = "allies/ally", HeaderTemplate = "ui/listHead", NoteTemplate = "allies/note", ErrandTemplate = "allies/errand";
    private const float SectionSpacing = 10, BannerSpacing = 6;

    private ITableDataSourceSectionProvider[] _sections = [];
    private DLCBannerSection? _dlcBannerSection;
    private MissionSelectionSection _missionSelectionSection = null!;
    private HeroListSection _guildSection = null!, _friendSection = null!;
    private ObjectPool _cards = null!, _headers = null!, _notes = null!;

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
        foreach (var pool in new[] { _cards, _headers, _notes }) pool?.Destroy();
        base.OnDestroyed();
    }

    private void SetupSections()
    {
        _cards = ObjectPool.Of(CardTemplate, PrefabContainer);
        _headers = ObjectPool.Of(HeaderTemplate, PrefabContainer);
        _notes = ObjectPool.Of(NoteTemplate, PrefabContainer);
        var (offscreen, settings) = (LayoutUtils.OffscreenPositionFromRT(MainPanel!), Data.Settings);

        _dlcBannerSection = Banner();
        var errand = TableRect.Content.Object.Make(ErrandTemplate);
        errand.Need<AllyMissionAllySelectionHeader>().Setup(Mission);
        errand.Rect.AnchoredPosition = offscreen;
        _missionSelectionSection = new() { Header = errand, SizeForHeader = errand.Rect.Size, OffscreenPos = offscreen, Spacing = SectionSpacing };

        var guildBanner = GuildBanner(offscreen);
        _guildSection = new("Guildmember", _cards)
        {
            ItemSize = SizeOf(_cards), ItemTapped = OnAllyTapped, Spacing = SectionSpacing, OffscreenPos = offscreen,
            HeaderString = () => GuildHeader.Format(_guildSection.Heroes.Count, _allGuildMembers.Count), HeaderObjectPool = _headers, SizeForHeader = SizeOf(_headers),
            FooterString = Note(HELPER_SELECTION_GUILDS_GET_FORMAT, settings.GuildHonorPoints), FooterObjectPool = _notes, FooterObject = guildBanner, SizeForFooter = guildBanner?.Rect.Size ?? SizeOf(_notes),
        };
        _friendSection = new("Friend", _cards)
        {
            ItemSize = SizeOf(_cards), ItemTapped = OnAllyTapped, Spacing = SectionSpacing, FooterObjectPool = _notes, SizeForFooter = SizeOf(_notes),
            HeaderString = () => FriendHeader.Format(_friendSection.Heroes.Count, _allFriends.Count), HeaderObjectPool = _headers, SizeForHeader = SizeOf(_headers),
            FooterString = _allFriends.Count == 0 ? Note(HELPER_SELECTION_ADD_FRIENDS_FORMAT, 0) : Note(HELPER_SELECTION_FRIENDS_GET_FORMAT, settings.FriendHonorPoints),
        };
    }

    private void Reload(float position)
    {
        TableRect.DataSource = this;
        TableRect.DataSourceAdditions = this;
        TableRect.ReloadData();
        TableRect.VerticalNormalizedPosition = position;
        TableRect.ReloadUI(reloadEverything: false);
    }

    /// <summary>The mission's own banner. Not every mission has one.</summary>
    private DLCBannerSection? Banner()
    {
        if (Mission.AssetId is not { Length: > 0 } asset) return null;
        var banner = AssetLoader.NeedAsset<ObjectTemplate>(asset).Make(PrefabContainer);
        banner.Need<TemplateAssetView>().Setup(AssetLoader, Mission.TemplateIds ?? []);
        return new(new(banner, initialSize: 0, PrefabContainer)) { NumberOfItems = 1, ItemSize = banner.Rect.Size, Spacing = BannerSpacing };
    }

    /// <summary>For players without a guild, or alone in theirs. Null for all others.</summary>
    private SceneObject? GuildBanner(Vector2 offscreen)
    {
        if (_allGuildMembers.Count > 0) return null;
        var isOpen = ActivityMapController.IsBuilt(QV.Scene.GuildSearch) && (Player.InGuild || Player.UnlockedJoinGuild);
        var banner = TableRect.Content.Object.Make(!isOpen ? "allies/guildLocked" : Player.InGuild ? "allies/guildInvite" : "allies/guildJoin");
        banner.Rect.AnchoredPosition = offscreen;
        return banner;
    }

    private static Vector2 SizeOf(ObjectPool pool) => pool.ReferencedObject!.Rect.Size;

    private static string Note(LocalizedString text, int amount)
    {
        var honor = Data.Currencies[Data.Settings.HonorPointsCurrencyId].Display;
        return Util.Format($"{text}".Replace("{currencyName", "{0", StringComparison.Ordinal).Replace("{currencyAmount", "{1", StringComparison.Ordinal), $"{honor}", amount);
    }
}
