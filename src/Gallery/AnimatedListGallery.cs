using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a list in the gallery whose rows are added and removed with animations.</summary>
public sealed class AnimatedListGallery : Component, IAnimationDataSource, IComparer<object>
{
    private static readonly string[] Senders = ["Hazel Thornbury", "Captain Mallow", "Pip Moonmoth", "Nettie Shade", "Old Grandroot"];
    private static readonly string[] Presents = ["gift", "gem", "gold", "ticket", "stamina"];

    private readonly AnimationDataSource _source = new();
    private readonly List<object> _presents = [.. Enumerable.Range(0, 5).Cast<object>()];
    private ObjectPool _rows = null!;
    private int _next = 5;

    [Set] public required TableRect Table { get; set; }

    public void Receive()
    {
        _presents.Insert(World.Random.Next(_presents.Count + 1), _next++);
        _source.ReloadAllSections();
    }

    IReadOnlyList<object> IAnimationDataSource.ModelsForSection(AnimationDataSource source, int section) => _presents;
    IComparer<object> IAnimationDataSource.ComparerForSection(AnimationDataSource source, int section) => this;
    Vector2 IAnimationDataSource.SizeForItem(AnimationDataSource source, int section, object model) => new(304, 56);
    void IAnimationDataSource.RecycleItem(AnimationDataSource source, int section, object model, SceneObject obj) => _rows.PoolObject(obj);

    SceneObject IAnimationDataSource.Item(AnimationDataSource source, int section, object model)
    {
        var (row, number) = (_rows.SpawnObject(), (int)model);
        row.Find("icon")!.Need<Image>().Picture = World.Service<Assets>().Get<Picture>($"pictures/icons/{Presents[number % Presents.Length]}");
        row.Find("title")!.Need<Label>().Text = $"A present from {Senders[number % Senders.Length]}";
        row.Find("text")!.Need<Label>().Text = $"Number {number + 1}";
        row.Find("end")!.NeedBelow<DarkenButton>().Setup(Claim, model);
        return row;
    }

    int IComparer<object>.Compare(object? one, object? other) => ((int)one!).CompareTo((int)other!);

    protected override void OnFirstFrame()
    {
        _rows = ObjectPool.Of("gallery/presentRow", Table.Object);
        Table.LineSpacing = 4;
        _source.Setup(this, Table, 1);
        _source.ReloadAllSections();
    }

    private void Claim(object? model)
    {
        _presents.Remove(model!);
        _source.ReloadAllSections();
    }
}
