using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>A table section with the leaders of other players.</summary>
/// <param name="name">Used in the names of the cards' objects.</param>
/// <param name="objectPool">Provides cards with a <see cref="HelperSelectionHeroCard"/>.</param>
public sealed class HeroListSection(string name, ObjectPool objectPool) : ITableDataSourceSectionProvider
{
    /// <summary>The text of the header. Without one, it is empty.</summary>
    public Func<string>? HeaderString { get; init; }
    public ObjectPool? HeaderObjectPool { get; init; }

    public string FooterString { get; init; } = "";
    public ObjectPool? FooterObjectPool { get; init; }

    /// <summary>Shown instead of a footer from the pool.</summary>
    public SceneObject? FooterObject { get; init; }

    /// <summary>The position of <see cref="FooterObject"/> while it is out of view.</summary>
    public Vector2 OffscreenPos { get; init; }

    /// <summary>Gets the owner of the tapped hero.</summary>
    public Action<Profile.SocialBasicInfo>? ItemTapped { get; init; }

    /// <summary>Whether to show resting and inactive players like all others.</summary>
    public bool SuppressOverlays { get; init; }

    public IReadOnlyList<Profile.Hero> Heroes { get; set; } = [];

    public float Spacing { get; set; }
    public Vector2 ItemSize { get; init; }
    public Vector2 SizeForHeader { get; set; }
    public Vector2 SizeForFooter { get; set; }

    /// <summary>The number of heroes. Setting it has no effect.</summary>
    public int NumberOfItems { get => Heroes.Count; set { } }

    public Vector2 SizeForItem(int index) => ItemSize;

    public SceneObject Item(int index)
    {
        var (item, owner) = (objectPool.SpawnObject(), Heroes[index].Owner!);
        item.Name = $"Item-{name}-{index}";
        item.GetOrAdd<DarkenButton>().Setup(_ => ItemTapped?.Invoke(owner));
        item.Need<HelperSelectionHeroCard>().Setup(owner, SuppressOverlays);
        return item;
    }

    public void RecycleItem(int index, SceneObject obj) => objectPool.PoolObject(obj);

    public SceneObject? HeaderItem() => Write(HeaderObjectPool?.SpawnObject(), HeaderString?.Invoke() ?? "");

    public void RecycleHeader(SceneObject obj) => HeaderObjectPool?.PoolObject(obj);

    public SceneObject? FooterItem()
    {
        if (!FooterObject.IsAlive()) return Write(FooterObjectPool?.SpawnObject(), FooterString);
        FooterObject.Active = true;
        return FooterObject;
    }

    public void RecycleFooter(SceneObject obj)
    {
        if (obj != FooterObject.Live())
        {
            FooterObjectPool?.PoolObject(obj);
            return;
        }
        obj.Rect.AnchoredPosition = OffscreenPos;
        obj.Active = false;
    }

    private static SceneObject? Write(SceneObject? obj, string text)
    {
        foreach (var label in obj.Live()?.GetAllBelow<Label>(inactiveToo: true) ?? []) label.Text = text;
        return obj;
    }
}
