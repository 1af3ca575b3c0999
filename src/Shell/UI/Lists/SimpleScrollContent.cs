using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Whose items a short list shows, all at once. It is held weakly.</summary>
public interface ISimpleScrollDataSource
{
    int NumberOfItems(SceneObject container);
    Vector2 SizeForItem(SceneObject container, int index);
    void RecycleItem(SceneObject container, int index, SceneObject obj);
    SceneObject Item(SceneObject container, int index);
}

/// <summary>One data source for several lists, told apart by their tags.</summary>
public interface ITagDataSource
{
    bool DoesSupportTag(SceneObject container, int tag);
    int NumberOfItems(SceneObject container, int tag);
    Vector2 SizeForItem(SceneObject container, int tag, int index);
    void RecycleItem(SceneObject container, int tag, int index, SceneObject obj);
    SceneObject Item(SceneObject container, int tag, int index);
}

/// <summary>Fills the group beside it with one object for each item; the group places them by their sizes.</summary>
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

/// <summary>The same for screens with several lists.</summary>
public sealed class HorizontalScrollContent : ScrollContent
{
    [Set] public int ContentTag { get; set; }

    public ITagDataSource? DataSource { get; set; }

    protected override int Count => DataSource is { } source && source.DoesSupportTag(Object, ContentTag) ? source.NumberOfItems(Object, ContentTag) : 0;

    protected override (SceneObject Item, Vector2 Size) Make(int index) =>
        (DataSource!.Item(Object, ContentTag, index), DataSource.SizeForItem(Object, ContentTag, index));

    protected override bool Recycle(int index, SceneObject obj)
    {
        DataSource?.RecycleItem(Object, ContentTag, index, obj);
        return DataSource is not null;
    }
}

public abstract class ScrollContent : Component
{
    private readonly List<SceneObject> _items = [];

    protected abstract int Count { get; }

    public void ReloadData()
    {
        RecycleAllItems();
        var count = Count;
        for (var i = 0; i < count; i++)
        {
            var (it, size) = Make(i);
            it.SetParent(Object);
            var element = it.GetOrAdd<LayoutElement>();
            (element.PreferredWidth, element.PreferredHeight) = (size.X, size.Y);
            _items.Add(it);
        }
        this.TouchLayout();
    }

    /// <summary>Each goes back as it came: unturned, in its own size, without a parent.</summary>
    public void RecycleAllItems()
    {
        var items = _items.Where(static it => it.IsAlive()).ToArray();
        _items.Clear();
        for (var i = 0; i < items.Length; i++)
        {
            items[i].SetParent(null);
            items[i].Transform.LocalPosition = Vector3.Zero;
            items[i].Transform.LocalRotation = Quaternion.Identity;
            items[i].Transform.LocalScale = Vector3.One;
            if (!Recycle(i, items[i])) items[i].Destroy();
        }
    }

    protected abstract (SceneObject Item, Vector2 Size) Make(int index);

    /// <returns>Whether there was anybody to take it.</returns>
    protected abstract bool Recycle(int index, SceneObject obj);
}
