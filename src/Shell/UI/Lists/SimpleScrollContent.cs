using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the layout group beside it with one object per item.</summary>
public sealed class SimpleScrollContent : ScrollContent
{
    private Weak<ISimpleScrollDataSource> _dataSource;

    public ISimpleScrollDataSource? DataSource { get => _dataSource.Target; set => _dataSource = new(value); }

    protected override int Count => DataSource?.NumberOfItems(Object) ?? 0;

    protected override (SceneObject Item, Vector2 Size) Make(int index)
    {
        var source = DataSource!;
        return (source.Item(Object, index), source.SizeForItem(Object, index));
    }

    protected override bool Recycle(int index, SceneObject obj)
    {
        if (DataSource is not { } source) return false;
        source.RecycleItem(Object, index, obj);
        return true;
    }
}
