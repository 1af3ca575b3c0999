using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The rows and headers of a list of other players, such as guild mates and friends.</summary>
/// <param name="setupRow">Fills a row for a player.</param>
internal sealed class PlayerTable(SceneObject screen, string rowTemplate, Action<SceneObject, SocialBasicInfo> setupRow) : ITableDataSource
{
    private readonly List<(LocalizedString Title, List<SocialBasicInfo> Players)> _sections = [];
    private readonly ObjectPool _rows = ObjectPool.Of(rowTemplate, screen, initialSize: 4);
    private readonly ObjectPool _headers = ObjectPool.Of("ui/sectionHeader", screen, initialSize: 1);

    public bool IsEmpty => _sections.Count == 0;
    public IEnumerable<SocialBasicInfo> Players => _sections.SelectMany(static section => section.Players);

    /// <summary>Adds a section, unless it would be empty.</summary>
    public void Add(LocalizedString title, IEnumerable<SocialBasicInfo> players)
    {
        var listed = players.ToList();
        if (listed.Count > 0) _sections.Add((title, listed));
    }

    public int NumberOfSections(TableRect tableRect) => _sections.Count;
    public int NumberOfItems(TableRect tableRect, int section) => _sections[section].Players.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => _rows.ReferencedObject!.Rect.Size;
    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _rows.PoolObject(obj);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var row = _rows.SpawnObject();
        setupRow(row, _sections[section].Players[index]);
        return row;
    }

    public Vector2 SizeForHeader(TableRect tableRect, int section) => _headers.ReferencedObject!.Rect.Size;
    public void RecycleHeader(TableRect tableRect, int section, SceneObject obj) => _headers.PoolObject(obj);

    public SceneObject HeaderItem(TableRect tableRect, int section)
    {
        var header = _headers.SpawnObject();
        header.GetBelow<Label>(inactiveToo: true)!.Text = $"{_sections[section].Title}";
        return header;
    }
}
