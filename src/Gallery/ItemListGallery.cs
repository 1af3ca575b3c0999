using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Moves items between lists in the gallery, and shows which ones were packed.</summary>
public sealed class ItemListGallery : Component, ITagDataSource, ISimpleScrollDataSource
{
    private static readonly (string Thing, string Title, string Subtitle)[] Wanted =
    [
        ("relics/mended_mask", "Another face", "In the second act, Pip is somebody else"),
        ("relics/clockwork_mouse", "Somebody to wind up", "Marlow wants an evening off"),
        ("potions/potion_water", "Half a sea", "The other half comes by post"),
    ];

    private readonly List<string>[] _shelves =
    [
        ["relics/bent_spoon", "relics/brass_key", "relics/button_shield", "relics/clockwork_mouse", "relics/glass_marble",
            "relics/mended_mask", "relics/music_box"],
        ["potions/potion_fire", "potions/potion_earth", "potions/potion_water", "potions/potion_light", "potions/potion_dark"],
    ];

    private readonly List<string> _packed = [];
    private bool _isShut;

    [Set] public required SceneObject List { get; set; }
    [Set] public required HorizontalScrollContent[] Shelves { get; set; }
    [Set] public required SimpleScrollContent Packed { get; set; }
    [Set] public required HighlightToggleButton Lid { get; set; }

    bool ITagDataSource.DoesSupportTag(SceneObject container, int tag) => tag < _shelves.Length;
    int ITagDataSource.NumberOfItems(SceneObject container, int tag) => _shelves[tag].Count;
    Vector2 ITagDataSource.SizeForItem(SceneObject container, int tag, int index) => new(50, 50);
    SceneObject ITagDataSource.Item(SceneObject container, int tag, int index) => Show(container, _shelves[tag][index]);
    void ITagDataSource.RecycleItem(SceneObject container, int tag, int index, SceneObject obj) => obj.Destroy();

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => _packed.Count;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => new(50, 50);
    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index) => Show(container, _packed[index]);
    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj) => obj.Destroy();

    protected override void OnFirstFrame()
    {
        foreach (var shelf in Shelves) shelf.DataSource = this;
        Packed.DataSource = this;
        Lid.Object.Need<DarkenButton>().Setup(_ =>
        {
            _isShut = !_isShut;
            Lid.SetButtonState(_isShut ? HighlightToggleButton.ButtonState.Highlighted : HighlightToggleButton.ButtonState.Regular);
        });
        Refresh();
    }

    private void Move(object? item)
    {
        if (_isShut) return;
        var name = (string)item!;
        var shelf = _shelves[name.StartsWith("relics", StringComparison.Ordinal) ? 0 : 1];
        if (_packed.Remove(name)) shelf.Add(name);
        else if (_packed.Count < 5 && shelf.Remove(name)) _packed.Add(name);
        Refresh();
    }

    private void Refresh()
    {
        foreach (var shelf in Shelves) shelf.ReloadData();
        Packed.ReloadData();
        foreach (var (row, (item, title, subtitle)) in List.GetAllBelow<CheckboxRowView>().Zip(Wanted))
            row.Setup(new() { Title = title, Subtitle = subtitle, IsChecked = _packed.Contains(item) }, null, []);
        Lid.SetLabel($"{Wanted.Count(wanted => _packed.Contains(wanted.Thing))}");
    }

    private SceneObject Show(SceneObject container, string item)
    {
        var view = container.Make("gallery/thing");
        view.Find("picture")!.Need<Image>().Picture = World.Service<Assets>().Get<Picture>($"pictures/icons/items/{item}");
        view.Need<DarkenButton>().Setup(Move, item);
        return view;
    }
}
