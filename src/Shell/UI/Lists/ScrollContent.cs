using System.Numerics;
using Vantorial.Engine;

namespace QV;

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
            var (item, size) = Make(i);
            item.SetParent(Object);
            var element = item.GetOrAdd<LayoutElement>();
            (element.PreferredWidth, element.PreferredHeight) = (size.X, size.Y);
            _items.Add(item);
        }
        this.TouchLayout();
    }

    /// <summary>Resets the rotation, scale and parent of each item before returning it.</summary>
    public void RecycleAllItems()
    {
        var items = _items.Where(static item => item.IsAlive()).ToArray();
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

    /// <returns>Whether the data source still exists.</returns>
    protected abstract bool Recycle(int index, SceneObject obj);
}
