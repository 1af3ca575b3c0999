using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// A list of sections whose rows fit their contents. All rows exist at once, since there are few. Above them are rows that stay when the
/// sections change.
/// </summary>
public sealed class SectionTable : Component, ITableDataSource, ILateUpdate
{
    private const float FadeSeconds = 0.15f;

    private readonly List<Section> _sections = [];

    [Set] public required TableRect Table { get; init; }

    /// <summary>The parent of rows that are out of view.</summary>
    [Set] public required SceneObject Store { get; init; }

    /// <summary>The rows that stay. Hidden ones are left out.</summary>
    [Set] public List<SceneObject> FirstRows { get; init; } = [];

    /// <summary>Replaces the sections. They are shown by <see cref="Show"/> or <see cref="ShowAgain"/>.</summary>
    /// <param name="fill">Adds the sections.</param>
    public void Fill(Action fill)
    {
        Table.RecycleChildren(recycleAll: true);
        foreach (var section in _sections.Skip(1))
        {
            section.Header.Live()?.Destroy();
            foreach (var row in section.Rows) row.Live()?.Destroy();
        }
        _sections.Clear();
        _sections.Add(new(null, []));
        fill();
    }

    /// <summary>Adds a section, unless it has no rows.</summary>
    /// <param name="header">Stays in view while its section does. None if it is empty.</param>
    public void AddSection(string header, params IEnumerable<SceneObject> rows)
    {
        var list = rows.ToList();
        if (list.Count == 0) return;
        SceneObject? head = null;
        if (header != "")
        {
            head = Store.Make("items/header");
            head.Need<TableRectSectionHeader>().Text.Text = header;
        }
        foreach (var row in list) World.Layout.Rebuild(row.Rect);
        _sections.Add(new(head, list));
    }

    /// <summary>Makes a row for <see cref="AddSection"/>.</summary>
    public SceneObject MakeRow(string template) => Store.Make(template);

    public void Show()
    {
        _sections[0] = new(null, FirstRows.FindAll(static row => row.Active));
        Table.DataSource = this;
        Table.SkipUpdateTableRect = false;
        Table.ReloadDataAndUI();
    }

    /// <summary>Shows the sections after they have changed. Keeps the scroll position, within the limits of the list.</summary>
    public void ShowAgain()
    {
        var above = Table.Content.AnchoredPosition.Y;
        Show();
        Table.Content.AnchoredPosition = new(Table.Content.AnchoredPosition.X, Math.Clamp(above, 0, Math.Max(0, Table.Content.Height - Table.Rect.Height)));
        Table.ReloadUI(reloadEverything: false);
    }

    /// <summary>Lets the sections appear one after another.</summary>
    /// <param name="delay">Seconds between them.</param>
    public void FadeIn(float delay)
    {
        foreach (var (place, section) in _sections.Skip(1).Index())
            foreach (var row in section.Rows)
            {
                var group = row.GetOrAdd<Group>();
                group.Opacity = 0;
                group.FadeTo(1, FadeSeconds, delay: delay * place);
            }
    }

    /// <summary>Stops updates, for a screen that closes.</summary>
    public void Recycle()
    {
        Table.SkipUpdateTableRect = true;
        Table.RecycleChildren(recycleAll: true);
    }

    /// <summary>Shows a header's background only while rows pass behind it.</summary>
    public void LateUpdate()
    {
        var top = Table.Content.AnchoredPosition.Y;
        foreach (var section in _sections)
            if (section.Header.Live() is { } head && head.Parent == Table.Content.Object)
                head.Children[0].Active = top > 1 && MathF.Abs(top + head.Rect.AnchoredPosition.Y + (1 - head.Rect.Pivot.Y) * head.Rect.Height) < 1;
    }

    int ITableDataSource.NumberOfSections(TableRect tableRect) => _sections.Count;
    int ITableDataSource.NumberOfItems(TableRect tableRect, int section) => _sections[section].Rows.Count;
    Vector2 ITableDataSource.SizeForItem(TableRect tableRect, int section, int index) => _sections[section].Rows[index].Rect.Size;
    SceneObject? ITableDataSource.Item(TableRect tableRect, int section, int index) => _sections[section].Rows[index];
    void ITableDataSource.RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => obj.SetParent(Store);
    Vector2 ITableDataSource.SizeForHeader(TableRect tableRect, int section) => _sections[section].Header.Live()?.Rect.Size ?? Vector2.Zero;
    SceneObject? ITableDataSource.HeaderItem(TableRect tableRect, int section) => _sections[section].Header;
    void ITableDataSource.RecycleHeader(TableRect tableRect, int section, SceneObject obj) => obj.SetParent(Store);

    private sealed record Section(SceneObject? Header, List<SceneObject> Rows);
}
