using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Repeats its pieces endlessly in the strip beside it, such as clouds that drift over the map.</summary>
public sealed class ActivityMapBackgroundElement : TemplateAssetElement, ICircularLayoutDataSource
{
    /// <summary>Animated objects in the background move slowly.</summary>
    private const float AnimatorSpeed = 0.5f;

    private readonly List<ObjectPool> _pools = [];
    private CircularLayoutView? _circularView;

    /// <summary>The tiles in their order. They are copied, and not shown themselves.</summary>
    [Set] public LayoutRect[] Pieces { get; set; } = [];

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source)
    {
        StartUpdatingTiles();
        foreach (var randomizer in Object.GetAllBelow<RandomizeLayoutRectPosition>())
        {
            if (randomizer is { RandomizeOnStart: false, RandomizeCount: 0 }) randomizer.RandomizeLocation();
            if (randomizer.Object.Get<Animator>() is { } animator) animator.Speed = AnimatorSpeed;
        }
    }

    public void StartUpdatingTiles()
    {
        Initialize();
        _circularView.Live()?.StartCircularLayout();
    }

    public void StopUpdatingTiles() => _circularView.Live()?.StopCircularLayout();

    public void Initialize()
    {
        if (_circularView.IsAlive() || Pieces.Length == 0) return;
        var poolRoot = new SceneObject("PoolRoot", Object, layout: true);
        poolRoot.Transform.LocalScale = Vector3.Zero;
        foreach (var piece in Pieces)
        {
            _pools.Add(new(piece.Object, initialSize: 1, poolRoot));
            piece.Object.Active = false;
        }
        _circularView = Object.GetOrAdd<CircularLayoutView>();
        _circularView.Source = this;
        _circularView.Setup();
    }

    int ICircularLayoutDataSource.NumberOfItems(CircularLayoutView view) => Pieces.Length;
    Vector2 ICircularLayoutDataSource.SizeForItem(CircularLayoutView view, int index) => Pieces[index].Size;
    SceneObject ICircularLayoutDataSource.Item(CircularLayoutView view, int index) => _pools[index].SpawnObject(onlyFromPool: false)!;
    void ICircularLayoutDataSource.RecycleItem(CircularLayoutView view, int index, SceneObject obj) => _pools[index].PoolObject(obj);

    protected override void OnDestroyed()
    {
        foreach (var pool in _pools) pool.Destroy();
        _pools.Clear();
    }
}
