using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A table section with the leaders of other players.</summary>
/// <param name="name">Used in the names of the cards' objects.</param>
/// <param name="objectPool">Provides the cards.</param>
/// <param name="setup">Fills a card, and sets up its buttons.</param>
/// <param name="store">The parent of headers and footers while they are out of view.</param>
public sealed class HeroListSection(string name, ObjectPool objectPool, Action<SceneObject, Profile.SocialBasicInfo> setup, SceneObject store)
    : ITableDataSourceSectionProvider
{
    /// <summary>The text of the header. Without one, it is empty.</summary>
    public Func<string>? HeaderString { get; init; }
    public ObjectPool? HeaderObjectPool { get; init; }

    public Func<string>? FooterString { get; init; }
    public ObjectPool? FooterObjectPool { get; init; }

    /// <summary>Shown instead of a header from the pool.</summary>
    public SceneObject? HeaderObject { get; init; }

    /// <summary>Shown instead of a footer from the pool.</summary>
    public SceneObject? FooterObject { get; set; }

    public IReadOnlyList<Profile.Hero> Heroes { get; set; } = [];

    public float Spacing { get; set; }
    public Vector2 ItemSize { get; init; } = objectPool.ReferencedObject.Rect.Size;
    public Vector2 SizeForHeader { get => SizeOf(HeaderObject, HeaderObjectPool); set { } }
    public Vector2 SizeForFooter { get => SizeOf(FooterObject, FooterObjectPool); set { } }

    /// <summary>The number of heroes. Setting it has no effect.</summary>
    public int NumberOfItems { get => Heroes.Count; set { } }

    public Vector2 SizeForItem(int index) => ItemSize;

    public SceneObject Item(int index)
    {
        var item = objectPool.SpawnObject();
        item.Name = $"Item-{name}-{index}";
        setup(item, Heroes[index].Owner!);
        return item;
    }

    public void RecycleItem(int index, SceneObject obj) => objectPool.PoolObject(obj);

    public SceneObject? HeaderItem() => HeaderObject.IsAlive() ? HeaderObject : Write(HeaderObjectPool?.SpawnObject(), HeaderString);
    public SceneObject? FooterItem() => FooterObject.IsAlive() ? FooterObject : Write(FooterObjectPool?.SpawnObject(), FooterString);
    public void RecycleHeader(SceneObject obj) => Return(obj, HeaderObjectPool);
    public void RecycleFooter(SceneObject obj) => Return(obj, FooterObjectPool);

    private static Vector2 SizeOf(SceneObject? own, ObjectPool? pool) => own.Live()?.Rect.Size ?? pool?.ReferencedObject.Live()?.Rect.Size ?? Vector2.Zero;

    private static SceneObject? Write(SceneObject? obj, Func<string>? text)
    {
        foreach (var label in obj.Live()?.GetAllBelow<Label>(inactiveToo: true) ?? []) label.Text = text?.Invoke() ?? "";
        return obj;
    }

    private void Return(SceneObject obj, ObjectPool? pool)
    {
        if (pool?.IsAlive(obj) == true) pool.PoolObject(obj);
        else obj.SetParent(store);
    }
}
