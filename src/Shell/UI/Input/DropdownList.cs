using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The open list of a <see cref="Dropdown"/>, above everything else on the page. A tap outside closes it.</summary>
public sealed class DropdownList : Component, ITableDataSource
{
    private const float Gap = 2;

    private Dropdown _owner = null!;
    private ObjectPool _rows = null!;

    /// <summary>The frame of the list.</summary>
    [Set] public required LayoutRect Panel { get; init; }

    [Set] public required TableRect Table { get; init; }

    /// <summary>The units around the table, within the frame.</summary>
    [Set] public float Border { get; init; }

    /// <summary>The list scrolls if its options need more.</summary>
    [Set] public float LargestHeight { get; init; }

    /// <summary>Shows the list below the field, or above it if there is no room.</summary>
    public void Open(Dropdown owner)
    {
        _owner = owner;
        _rows = ObjectPool.Of("ui/dropdownRow", Table.Object);
        var (field, page) = (owner.Rect.Box, Rect.Box);
        var corner = owner.Transform.ToSpaceOf(Transform, new(field.Left, field.Bottom, 0));
        var height = MathF.Min(LargestHeight, owner.Options.Count * _rows.ReferencedObject.Rect.Height + 2 * Border);
        var (above, below) = (page.Top - corner.Y - field.Height, corner.Y - page.Bottom);
        Panel.SetInset(Edge.Left, corner.X - page.Left, field.Width);
        Panel.SetInset(Edge.Top, below >= height + Gap || below > above ? page.Top - corner.Y + Gap : above - height - Gap, height);
        Table.DataSource = this;
        Table.ReloadData();
        // Shows the selected option in the middle.
        var hidden = Table.NeededHeight - Table.Rect.Height;
        if (hidden > 0) Table.VerticalNormalizedPosition = 1 - Math.Clamp(((owner.Value + 0.5f) * RowSize.Y - Table.Rect.Height / 2) / hidden, 0, 1);
        Table.ReloadUI(reloadEverything: false);
    }

    public void Close() => Object.Destroy();

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => _owner.Options.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => RowSize;
    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => _rows.PoolObject(obj);

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var row = _rows.SpawnObject();
        row.NeedBelow<Label>(inactiveToo: true).Text = _owner.Options[index];
        row.Get<Image>()!.Visible = index == _owner.Value;
        row.Need<DarkenButton>().Setup(_ =>
        {
            Close();
            _owner.Choose(index);
        });
        return row;
    }

    private Vector2 RowSize => new(Table.Rect.Width, _rows.ReferencedObject.Rect.Height);
}
