using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The data source of a table whose sections are objects of their own. The screen must keep it, since the table only has a weak reference.</summary>
public sealed class TableSections(TableRect table) : ITableDataSource, ITableDataSourceAdditions
{
    private IReadOnlyList<ITableDataSourceSectionProvider> _sections = [];

    /// <summary>The scroll position, within the limits of the list: 1 is the top.</summary>
    public float Position => Math.Clamp(table.VerticalNormalizedPosition, 0, 1);

    /// <summary>Shows the current data of the sections.</summary>
    /// <param name="sections">From the top down.</param>
    /// <param name="position">By default, the list stays where it is.</param>
    public void Reload(IReadOnlyList<ITableDataSourceSectionProvider> sections, float? position = null)
    {
        var target = position ?? Position;
        // Before the change, so that objects return to the sections that have created them.
        table.RecycleChildren(recycleAll: true);
        _sections = sections;
        (table.DataSource, table.DataSourceAdditions) = (this, this);
        table.ReloadData();
        table.VerticalNormalizedPosition = target;
        table.ReloadUI(reloadEverything: false);
    }

    /// <summary>Returns all objects to their sections, before the screen closes.</summary>
    public void Recycle()
    {
        table.SkipUpdateTableRect = true;
        table.RecycleChildren(recycleAll: true);
    }

    public int NumberOfSections(TableRect tableRect) => _sections.Count;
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
}
