using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a thousand rows in sections in the gallery.</summary>
public sealed class ListGallery : Component, ITableDataSource, ITableDelegate
{
    private static readonly string[] Affinities = ["fire", "earth", "water", "light", "dark"];
    private static readonly string[] Names =
        ["Cinder Poll", "Barnaby Husk", "Ottoline Brook", "Oriel Dawn", "Pip Moonmoth", "Tansy Wick", "Hazel Thornbury", "Captain Mallow"];

    private ObjectPool _rows = null!, _headers = null!;
    private int _shownObjects;

    [Set] public required TableRect Table { get; set; }
    [Set] public Label? Objects { get; set; }

    /// <summary>The number of rows per section.</summary>
    [Set] public int Rows { get; set; } = 40;
    [Set] public int Sections { get; set; } = 25;

    public int NumberOfSections(TableRect tableRect) => Sections;
    public int NumberOfItems(TableRect tableRect, int section) => Rows;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => new(304, 56);
    public Vector2 SizeForHeader(TableRect tableRect, int section) => new(304, 30);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var row = _rows.SpawnObject();
        var view = row.Need<SampleRow>();
        view.Icon.Setup(null, $"pictures/icons/affinity_{Affinities[section % Affinities.Length]}");
        view.Title.Text = Names[(section + index) % Names.Length];
        view.Text.Text = Util.Format("{0:N0}", (long)(section * Rows + index + 1) * 1234);
        return row;
    }

    public SceneObject HeaderItem(TableRect tableRect, int section)
    {
        var header = _headers.SpawnObject();
        header.Need<TableRectSectionHeader>().Text.Text = $"Act {section + 1}";
        return header;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _rows.PoolObject(obj);
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => _headers.PoolObject(obj);

    public void ToTop() => Table.ScrollTarget = 1;
    public void ToEnd() => Table.ScrollTarget = 0;

    public void LayoutDidChange(TableRect tableRect)
    {
        var objects = _rows.AliveObjects.Count + _rows.PooledObjects.Count;
        if (objects == _shownObjects || !Objects.IsAlive()) return;
        _shownObjects = objects;
        Objects.Text = Util.Format("{0:N0} rows, {1} objects", Sections * Rows, objects);
    }

    protected override void OnFirstFrame()
    {
        _rows = ObjectPool.Of("gallery/sampleRow", Table.Object);
        _headers = ObjectPool.Of("ui/sectionHeader", Table.Object);
        _rows.OptimizeForUi(6, Table.Rect);
        Table.DataSource = this;
        Table.TableDelegate = this;
        Table.LineSpacing = 4;
        Table.ReloadDataAndUI();
    }
}
