using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists all contents of a pack, those of a loot box by their groups.</summary>
public sealed class GachaSummaryTable : Component, ITableDataSource, IStaticLocalizer
{
    private const float HeaderHeight = 44, FooterHeight = 20, TextMargin = 8;

    private static readonly LocalizedString LeftFormat = LocalizedString.CreateString("{0} of {1} left");
    private static readonly GachaPrizeOrder Order = new();

    private readonly List<Section> _sections = [];
    private readonly Dictionary<string, ObjectPool> _ownHeaders = [];
    private AssetLoader? _loader;
    private ObjectPool? _smallRows, _mediumRows, _headers, _texts;
    private GachaOffer? _offer;

    [Set] public required TableRect Table { get; init; }

    private ObjectPool Texts => _texts ??= ObjectPool.Of("packs/summaryText", Table.Content!.Object);

    /// <param name="loader">Has loaded the headings of <see cref="PrefetchAssets"/>.</param>
    /// <param name="footerHeight">Kept free below the table.</param>
    public void Show(GachaResultsModel model, AssetLoader loader, float footerHeight)
    {
        (_loader, Table.Rect.OffsetMin) = (loader, new(0, footerHeight));
        _offer = model.GachaOffer;
        _sections.Clear();
        if ($"{_offer.LootBox?.SummaryHeaderText}" is { Length: > 0 } text) _sections.Add(new(text, null, []));
        // The configuration hides groups with a negative order.
        _sections.AddRange(from prize in model.Prizes
                           where prize.Group is not { DisplayOrder: < 0 }
                           group prize by prize.Group into part
                           orderby part.Key?.DisplayOrder ?? int.MaxValue
                           select new Section("", part.Key, [.. part.Order(Order)]));
        Table.DataSource = this;
        Table.ReloadDataAndUI();
        Table.VerticalNormalizedPosition = 1;
    }

    /// <summary>Requests the headings that the groups of a loot box bring with them.</summary>
    public static void PrefetchAssets(GachaOffer offer, AssetLoader loader) => TemplateUtilities.PrefetchAssets(loader,
    [
        .. from id in BoxOf(offer)?.Progress.Keys ?? Enumerable.Empty<string>()
           where PrefabOf(ConfigManager.Data.LootBoxGroups.GetValueOrDefault(id)) is not null
           select new TemplatePrefetch(TemplateSymbolType.TemplatePrefab, ConfigManager.Data.LootBoxGroups[id].SummaryHeaderPrefabId),
    ]);

    /// <summary>Returns the cards to their pools.</summary>
    public void Clear()
    {
        _sections.Clear();
        if (Table.DataSource is not null) Table.ReloadDataAndUI();
    }

    int ITableDataSource.NumberOfSections(TableRect table) => _sections.Count;

    int ITableDataSource.NumberOfItems(TableRect table, int section) =>
        _sections[section] is { Text: "" } part ? (part.Prizes.Count + PerRow(part) - 1) / PerRow(part) : 1;

    Vector2 ITableDataSource.SizeForItem(TableRect table, int section, int index) =>
        new(table.Rect.Width, _sections[section] is { Text: "" } part ? RowsOf(part).ReferencedObject.Rect.Height : HeightOf(_sections[section].Text));

    SceneObject ITableDataSource.Item(TableRect table, int section, int index)
    {
        var part = _sections[section];
        if (part.Text != "")
        {
            var line = Texts.SpawnObject();
            line.Need<Label>().Text = part.Text;
            return line;
        }
        var (row, cards) = (RowsOf(part).SpawnObject(), PerRow(part));
        row.Need<GachaResultsModernRewardRow>().Setup([.. part.Prizes.Skip(index * cards).Take(cards)]);
        return row;
    }

    void ITableDataSource.RecycleItem(TableRect table, int section, int index, SceneObject row) => row.Need<PoolableObject>().Destroy();

    Vector2 ITableDataSource.SizeForHeader(TableRect table, int section) =>
        _sections[section].Group is not { } group ? Vector2.Zero
        : new(table.Rect.Width, PrefabOf(group) is { } prefab ? PoolOf(prefab).ReferencedObject.Rect.Height : HeaderHeight);

    SceneObject? ITableDataSource.HeaderItem(TableRect table, int section)
    {
        if (_sections[section].Group is not { } group) return null;
        if (PrefabOf(group) is { } prefab)
        {
            var own = PoolOf(prefab).SpawnObject();
            own.Need<TemplateAssetView>().Setup(_loader, prefab.TemplateIds);
            return own;
        }
        var header = (_headers ??= ObjectPool.Of("packs/summaryHeader", Table.Content!.Object)).SpawnObject();
        var left = BoxOf(_offer!) is { } box && box.Progress.ContainsKey(group.LootBoxGroupId)
            ? LeftFormat.Format(box.Remaining(group.LootBoxGroupId), box.Total(group.LootBoxGroupId)) : "";
        header.Need<GachaSummaryHeader>().Setup(group, left);
        return header;
    }

    void ITableDataSource.RecycleHeader(TableRect table, int section, SceneObject header) => header.Need<PoolableObject>().Destroy();

    Vector2 ITableDataSource.SizeForFooter(TableRect table, int section) => _sections[section].Text == "" ? new(table.Rect.Width, FooterHeight) : Vector2.Zero;

    /// <summary>Returns the height of the label's template, or more for a text that needs it.</summary>
    private float HeightOf(string text)
    {
        var label = Texts.ReferencedObject.Need<Label>();
        label.Text = text;
        return MathF.Max(label.Rect.Height, label.GetPreferredSize(label.Rect.Width).Y + 2 * TextMargin);
    }

    private ObjectPool RowsOf(Section part) =>
        part.Group is { DisplayType: LootBoxGroupSummaryDisplayType.Medium }
            ? _mediumRows ??= ObjectPool.Of("packs/rowMedium", Table.Content!.Object)
            : _smallRows ??= ObjectPool.Of("packs/rowSmall", Table.Content!.Object);

    private int PerRow(Section part) => RowsOf(part).ReferencedObject.Need<GachaResultsModernRewardRow>().Cards.Count;

    /// <summary>Returns the template of a group's own heading, or null if it has the standard one.</summary>
    private static TemplatePrefab? PrefabOf(LootBoxGroup? group) => ConfigManager.Data.TemplatePrefabs.GetValueOrDefault(group?.SummaryHeaderPrefabId ?? "");

    private ObjectPool PoolOf(TemplatePrefab prefab)
    {
        if (_ownHeaders.TryGetValue(prefab.AssetId, out var pool)) return pool;
        var pattern = _loader.NeedAsset<ObjectTemplate>(prefab.AssetId).Make(Table.Content!.Object);
        pattern.Active = false;
        return _ownHeaders[prefab.AssetId] = new(pattern, 0, Table.Content!.Object);
    }

    private static LootBoxInfo? BoxOf(GachaOffer offer) => GachaResultsModel.ShownLootBoxes?.GetValueOrDefault(offer.LootBoxId ?? "");

    /// <summary>A text, or the contents that come from one group.</summary>
    private sealed record Section(string Text, LootBoxGroup? Group, List<GachaPrize> Prizes);
}
