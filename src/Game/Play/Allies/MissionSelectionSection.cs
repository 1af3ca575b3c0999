using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A table section that consists of a header alone.</summary>
public sealed class MissionSelectionSection : ITableDataSourceSectionProvider
{
    /// <summary>The position of the header while it is out of view.</summary>
    public Vector2 OffscreenPos { get; init; }

    public SceneObject? Header { get; init; }

    public float Spacing { get; set; }
    public Vector2 SizeForHeader { get; set; }
    public Vector2 SizeForFooter { get; set; }

    /// <summary>Always 0. Setting it has no effect.</summary>
    public int NumberOfItems { get => 0; set { } }

    public Vector2 SizeForItem(int index) => Vector2.Zero;
    public SceneObject? Item(int index) => null;
    public void RecycleItem(int index, SceneObject obj) { }

    public SceneObject? HeaderItem() => Header;
    public void RecycleHeader(SceneObject obj) => obj.Rect.AnchoredPosition = OffscreenPos;

    public SceneObject? FooterItem() => null;
    public void RecycleFooter(SceneObject obj) { }
}
