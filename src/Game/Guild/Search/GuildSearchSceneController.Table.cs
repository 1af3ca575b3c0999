using System.Numerics;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

// The table: a banner, the search, the suggested guilds, and a button for others.
public sealed partial class GuildSearchSceneController : ITableDataSource
{
    private const string GuildSearchItemPrefab = "guilds/row";

    private List<GuildInfo> _suggestions = [];
    private ObjectPool _guildSearchItemPool = null!;
    private SceneObject? _searchBanner;

    public enum Section { Banner, Search, Guilds, Refresh, Num }

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>The parent of what is out of view.</summary>
    [Set] public required SceneObject PrefabContainer { get; init; }

    [Set] public required SceneObject GuildSearchSection { get; init; }
    [Set] public required SceneObject RefreshSection { get; init; }

    /// <summary>Shown in place of suggestions when there are none.</summary>
    [Set] public required SceneObject NobodyText { get; init; }

    /// <summary>Shows the place of the suggested guilds.</summary>
    [Set] public required GuildInfoView LocationView { get; init; }

    public int NumberOfSections(TableRect tableRect) => (int)Section.Num;
    public int NumberOfItems(TableRect tableRect, int section) => (Section)section == Section.Guilds ? _suggestions.Count : 0;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => _guildSearchItemPool.ReferencedObject.Rect.Size;
    public Vector2 SizeForHeader(TableRect tableRect, int section) => HeaderItem(tableRect, section).Live()?.Rect.Size ?? Vector2.Zero;

    public SceneObject? HeaderItem(TableRect tableRect, int section) => (Section)section switch
    {
        Section.Banner => _searchBanner,
        Section.Search => GuildSearchSection,
        Section.Guilds => _suggestions.Count == 0 ? NobodyText : null,
        _ => RefreshSection,
    };

    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => obj.SetParent(PrefabContainer);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var row = _guildSearchItemPool.SpawnObject();
        row.Need<GuildInfoView>().Setup(_suggestions[index], AssetLoader, []);
        row.Need<DarkenButton>().Setup(OnGuildTapped, _suggestions[index]);
        return row;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => PoolableObject.Release(obj);

    protected override void OnDestroyed()
    {
        _guildSearchItemPool?.Destroy();
        base.OnDestroyed();
    }

    private void SetupTable()
    {
        _guildSearchItemPool = ObjectPool.Of(GuildSearchItemPrefab, PrefabContainer);
        _searchBanner = Data.GuildSettings.GuildSearchBannerPrefab is { Length: > 0 } banner
            ? GuildPromoView.SetupPrefab(banner, AssetLoader, PrefabContainer).Live()?.Object : null;
        TableRect.DataSource = this;
    }

    private void ShowSuggestions()
    {
        TableRect.RecycleChildren(recycleAll: true);
        _suggestions = Model.Response?.Payload?.Guilds ?? [];
        TableRect.ReloadInPlace();
    }

    private void ShowLocation()
    {
        var shown = GuildDetailsSceneModel.NewGuild();
        shown.LocationId = Model.LocationId;
        LocationView.Setup(shown, AssetLoader, []);
    }
}
