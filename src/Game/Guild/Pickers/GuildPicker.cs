using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The content of dialogs in which the player chooses by a press on a picture. Each choice is shown as a guild that has it.</summary>
public abstract class GuildPicker : Component, ITableDataSource
{
    private ObjectPool _cells = null!;
    private ObjectPool? _dividers;
    private IReadOnlyList<IReadOnlyList<string>> _sections = [];
    private Action<string, CardPlace>? _chosen;

    [Set] public required TableRect TableRect { get; init; }

    /// <summary>Sets the height of the dialog.</summary>
    [Set] public required LayoutElement Room { get; init; }

    [Set] public required string CellPrefab { get; init; }

    /// <summary>The template between sections.</summary>
    [Set] public string? DividerPrefab { get; init; }

    /// <summary>Longer lists scroll.</summary>
    [Set] public float MaxHeight { get; init; } = 576;

    public int NumberOfSections(TableRect tableRect) => _sections.Count;
    public int NumberOfItems(TableRect tableRect, int section) => _sections[section].Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => _cells.ReferencedObject.Rect.Size;
    public Vector2 SizeForHeader(TableRect tableRect, int section) => _dividers?.ReferencedObject.Rect.Size ?? Vector2.Zero;
    public SceneObject? HeaderItem(TableRect tableRect, int section) => _dividers?.SpawnObject();
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => PoolableObject.Release(obj);
    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => PoolableObject.Release(obj);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var (cell, id, guild) = (_cells.SpawnObject(), _sections[section][index], GuildDetailsSceneModel.NewGuild());
        Show(guild, id);
        cell.Need<GuildInfoView>().Setup(guild, null, []);
        cell.Need<DarkenButton>().Setup(_ => _chosen?.Invoke(id, CardPlace.Of(cell.Rect)));
        return cell;
    }

    protected abstract void Show(GuildInfo guild, string id);

    /// <summary>Opens a dialog that closes when the player has chosen.</summary>
    /// <param name="setup">Calls <see cref="Setup"/>.</param>
    protected static IWait Open<T>(string analyticsName, LocalizedString title, string prefab, Action<T> setup) where T : GuildPicker =>
        new GenericPrefabModel(analyticsName)
        {
            TitleText = $"{title}", Prefab = prefab, TopPaddingHeight = 0, OverridePopupWidth = 304, ConfigureCB = (content, _) => setup(content.Need<T>()),
        }.OpenByButton();

    /// <param name="focused">Is in the middle when the dialog opens.</param>
    /// <param name="chosen">Called with the id, and where its cell was.</param>
    protected void Setup(IReadOnlyList<IReadOnlyList<string>> sections, string? focused, Action<string, CardPlace> chosen)
    {
        _sections = sections;
        _chosen = (id, place) =>
        {
            ModalManager.Instance.PopModal();
            chosen(id, place);
        };
        _cells = ObjectPool.Of(CellPrefab, Object);
        if (DividerPrefab is not null) _dividers = ObjectPool.Of(DividerPrefab, Object);
        TableRect.DataSource = this;
        TableRect.ReloadData();
        Room.PreferredHeight = MathF.Min(TableRect.NeededHeight, MaxHeight);
        Rect.SetSize(Axis.Vertical, Room.PreferredHeight);
        foreach (var (section, ids) in sections.Index())
        {
            if (focused is null || !ids.Contains(focused)) continue;
            var place = new TableRect.IndexPath(section, ids.Index().First(id => id.Item == focused).Index);
            TableRect.VerticalNormalizedPosition = TableRect.GetVerticalNormalizedPositionToIndexPath(place, TableRect.TableRectScrollPosition.Middle);
        }
        TableRect.ReloadUI(reloadEverything: false);
    }

    protected override void OnDestroyed()
    {
        _cells?.Destroy();
        _dividers?.Destroy();
    }
}
