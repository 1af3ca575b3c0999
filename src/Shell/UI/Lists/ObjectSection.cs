using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A table section of a single object, which is never replaced.</summary>
/// <param name="store">The parent of the object and its header while they are out of view.</param>
public sealed class ObjectSection(SceneObject store) : ITableDataSourceSectionProvider
{
    public SceneObject? Header { get; init; }
    public SceneObject? Item { get; init; }

    /// <summary>Called when the object comes into view, and when it leaves it.</summary>
    public Action? Shown { get; init; }

    /// <inheritdoc cref="Shown"/>
    public Action? Hidden { get; init; }

    public float Spacing { get; set; }
    public Vector2 SizeForHeader { get => SizeOf(Header); set { } }
    public Vector2 SizeForFooter { get => Vector2.Zero; set { } }

    /// <summary>Setting it has no effect.</summary>
    public int NumberOfItems { get => Item.IsAlive() ? 1 : 0; set { } }

    public Vector2 SizeForItem(int index) => SizeOf(Item);
    public SceneObject? HeaderItem() => Header;
    public void RecycleHeader(SceneObject obj) => obj.SetParent(store);
    public SceneObject? FooterItem() => null;
    public void RecycleFooter(SceneObject obj) { }

    SceneObject? ITableDataSourceSectionProvider.Item(int index)
    {
        Shown?.Invoke();
        return Item;
    }

    public void RecycleItem(int index, SceneObject obj)
    {
        Hidden?.Invoke();
        obj.SetParent(store);
    }

    private static Vector2 SizeOf(SceneObject? obj) => obj.Live()?.Rect.Size ?? Vector2.Zero;
}
