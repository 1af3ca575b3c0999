using System.Collections;
using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The data source of a table whose sections are objects of their own. The screen must keep it, since the table only has a weak reference.</summary>
public sealed class TableSections(TableRect table) : ITableDataSource, ITableDataSourceAdditions
{
    private IReadOnlyList<ITableDataSourceSectionProvider> _sections = [];

    /// <summary>Shows the current data of the sections. The list stays where it is.</summary>
    /// <param name="sections">From the top down.</param>
    public void Reload(IReadOnlyList<ITableDataSourceSectionProvider> sections)
    {
        // Before the change, so that objects return to the sections that have created them.
        table.RecycleChildren(recycleAll: true);
        _sections = sections;
        (table.DataSource, table.DataSourceAdditions) = (this, this);
        table.ReloadInPlace();
    }

    /// <summary>Returns all objects to their sections, before the screen closes.</summary>
    public void Recycle()
    {
        table.SkipUpdateTableRect = true;
        table.RecycleChildren(recycleAll: true);
    }

    /// <summary>
    /// Calls back when a value changes that nobody reports, such as one that depends on the time. It waits while the player touches the screen,
    /// so that no item moves away from the finger.
    /// </summary>
    public IEnumerator Watch<T>(Func<T> value, Action changed)
    {
        for (var shown = value(); ;)
        {
            yield return Wait.Seconds(1);
            if (table.World.Pointer.Touches.Count > 0 || value() is var now && Equals(now, shown)) continue;
            shown = now;
            changed();
        }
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
