using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class CardPagerTests : ScreenTest, ISimpleScrollDataSource
{
    private readonly CardPaginatedScrollRect _pager;
    private readonly List<string> _given = [];

    public CardPagerTests()
    {
        Open(new ActivityMapModel());
        var view = new SceneObject("pager", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        view.Rect.Fill();
        var content = new SceneObject("content", view, layout: true);
        (content.Rect.AnchorMin, content.Rect.AnchorMax, content.Rect.Pivot) = (Vector2.Zero, new(0, 1), new(0, 0.5f));
        view.Add(new ScrollView { Content = content.Rect });
        _pager = view.Add(new CardPaginatedScrollRect());
        _pager.Setup(this, 1);
    }

    private string Cards => string.Join(' ', Enumerable.Range(0, 9).Where(page => _pager.CardAt(page) is not null));

    [Fact]
    public void Only_cards_around_the_present_page_exist()
    {
        _pager.SetupAtIndex(3);
        Assert.Equal((3, "3"), (_pager.Page, Cards));
        World.Run(2);
        Assert.Equal((3, "2 3 4"), (_pager.Page, Cards));
        Assert.Equal(_pager.Rect.Width, _pager.CardAt(3)!.Rect.Width, 0.01f);

        _pager.GoToPage(4, snap: false);
        World.Run(60);
        Assert.Equal((4, "3 4 5"), (_pager.Page, Cards));
        Assert.Equal(["2"], _given);
        // The card of the current page is centred in the view.
        Assert.Equal(World.Pointer.PlaceOf(_pager.Object).X, World.Pointer.PlaceOf(_pager.CardAt(4)!).X, 0.5f);

        _pager.Recycle();
        Assert.Equal("", Cards);
    }

    [Fact]
    public void Cards_below_each_other_follow_a_drag_upwards_one_at_a_time()
    {
        var view = new SceneObject("column", SceneManager.Instance.SceneController!.SceneObject, layout: true);
        view.Rect.Fill();
        var content = new SceneObject("content", view, layout: true);
        (content.Rect.AnchorMin, content.Rect.AnchorMax, content.Rect.Pivot) = (new(0, 1), Vector2.One, new(0.5f, 1));
        view.Add(new ScrollView { Content = content.Rect });
        view.Add(new InteractiveItem());
        var pager = view.Add(new CardPaginatedScrollRectVertical());
        pager.Setup(this, 1);
        pager.SetupAtIndex(2);
        var (middle, height) = (World.Pointer.PlaceOf(view), World.Screen.Height);

        World.Drag(middle, middle + new Vector2(0, height * 0.7f));
        World.Run(60);
        Assert.Equal(3, pager.Page);
        Assert.Equal(World.Pointer.PlaceOf(view).Y, World.Pointer.PlaceOf(pager.CardAt(3)!).Y, 0.5f);
        // Drags to the side are for the cards.
        World.Drag(middle, middle + new Vector2(200, 20));
        World.Run(60);
        Assert.Equal(3, pager.Page);
    }

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => 9;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => container.Rect.Size;
    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index) => new($"{index}", container, layout: true);

    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj)
    {
        _given.Add(obj.Name);
        obj.Destroy();
    }
}
