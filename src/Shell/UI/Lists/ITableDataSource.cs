using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Provides the rows of a table. The table holds it by a weak reference, so the screen has to keep it. Rows are
/// requested when they scroll into view and returned when they leave it; they have to be active.
/// </summary>
public interface ITableDataSource
{
    int NumberOfSections(TableRect tableRect);
    int NumberOfItems(TableRect tableRect, int section);
    Vector2 SizeForItem(TableRect tableRect, int section, int index);
    void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj);
    SceneObject? Item(TableRect tableRect, int section, int index);

    // A header or footer with size 0 is omitted; one without an object leaves its space empty.

    Vector2 SizeForHeader(TableRect tableRect, int section) => Vector2.Zero;
    void RecycleHeader(TableRect tableRect, int section, SceneObject obj) { }
    SceneObject? HeaderItem(TableRect tableRect, int section) => null;
    Vector2 SizeForFooter(TableRect tableRect, int section) => Vector2.Zero;
    void RecycleFooter(TableRect tableRect, int section, SceneObject obj) { }
    SceneObject? FooterItem(TableRect tableRect, int section) => null;
}
