using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Whose rows a table shows. The table holds it weakly: the screen has to keep it. Rows are made when they come into view
/// and taken back when they leave it; those that it hands out are active.
/// </summary>
public interface ITableDataSource
{
    int NumberOfSections(TableRect tableRect);
    int NumberOfItems(TableRect tableRect, int section);
    Vector2 SizeForItem(TableRect tableRect, int section, int index);
    void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj);
    SceneObject? Item(TableRect tableRect, int section, int index);

    // Without a size there is no header or footer; without an object its place stays empty.

    Vector2 SizeForHeader(TableRect tableRect, int section) => Vector2.Zero;
    void RecycleHeader(TableRect tableRect, int section, SceneObject obj) { }
    SceneObject? HeaderItem(TableRect tableRect, int section) => null;
    Vector2 SizeForFooter(TableRect tableRect, int section) => Vector2.Zero;
    void RecycleFooter(TableRect tableRect, int section, SceneObject obj) { }
    SceneObject? FooterItem(TableRect tableRect, int section) => null;
}
