using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>Pages through items. The details of the current item are below the cards, its buttons at the bottom edge.</summary>
public sealed class ItemPages : Component, ISimpleScrollDataSource
{
    private const int NeighbourPages = 1;

    /// <summary>The largest number of dots that fit into the row.</summary>
    private const int MostDots = 18;

    /// <summary>Units from the last row to the buttons, or to the lower edge.</summary>
    private const float RoomBelow = 30, ButtonMargin = 8;

    /// <summary>Seconds from one section to the next when the screen opens.</summary>
    private const float SectionDelay = 0.04f;

    private const float DropHeight = 14, DropTurn = 8, DropSeconds = 0.3f;

    /// <summary>The font sizes of button texts, by the number of buttons in the row.</summary>
    private static readonly float[] MaxButtonFontSizes = [16, 16, 13];

    private int _count;
    private Func<int, ItemCard> _make = null!;

    [Set] public required SectionTable Sections { get; init; }
    [Set] public required CardPaginatedScrollRect Pager { get; init; }
    [Set] public required PagingIndicator Dots { get; init; }
    [Set] public required LayoutRect ButtonRows { get; init; }
    [Set] public required SceneObject TopButtonLayout { get; init; }
    [Set] public required SceneObject BottomButtonLayout { get; init; }

    /// <summary>The background of the buttons.</summary>
    [Set] public required LayoutRect TableScrim { get; init; }

    /// <summary>Raised when the player turns to another page.</summary>
    public event Action<int>? PageChanged;

    /// <summary>Shows the pages. Call it after the buttons and sections of the current item were added.</summary>
    /// <param name="make">Makes the card of a page.</param>
    public void Show(int count, int index, bool showDots, Func<int, ItemCard> make)
    {
        (_count, _make) = (count, make);
        Dots.PageCount = count;
        Pager.Setup(this, NeighbourPages);
        Pager.SetupAtIndex(index);
        Pager.Object.Need<ScrollView>().Horizontal = count > 1;
        Pager.WillGotoPage += OnPageChanged;
        ArrangeButtons();
        Dots.Object.Active = showDots && count is > 1 and <= MostDots;
        Sections.Show();
    }

    /// <summary>Plays the animation of the picture and the sections, when the screen opens.</summary>
    public void Appear()
    {
        Sections.FadeIn(SectionDelay);
        if (Pager.CardAt(Pager.Page)?.GetBelow<AsyncImage>()?.Rect is not { } picture) return;
        var place = picture.AnchoredPosition;
        picture.AnchoredPosition += new Vector2(0, DropHeight);
        picture.Turn = DropTurn;
        picture.MoveTo(place, DropSeconds, Ease.BackOut);
        picture.TurnTo(0, DropSeconds, Ease.BackOut);
    }

    /// <summary>Shows the sections of another item.</summary>
    public void ShowNext()
    {
        Sections.ShowAgain();
        Sections.FadeIn(0);
    }

    /// <summary>Adds a button. A row has at most three.</summary>
    public static DarkenButton AddButton(SceneObject row, string text, bool isMain) => WithText(row.Make(isMain ? "items/buttonMain" : "items/button"), text);

    /// <summary>Adds a button with a price: see <see cref="CurrencyLabel"/>.</summary>
    public static DarkenButton AddSellButton(SceneObject row, string text) => WithText(row.Make("items/buttonSell"), text);

    /// <summary>Returns all cards, for a screen that closes.</summary>
    public void Recycle()
    {
        Pager.WillGotoPage -= OnPageChanged;
        Sections.Recycle();
        Pager.Recycle();
    }

    int ISimpleScrollDataSource.NumberOfItems(SceneObject container) => _count;
    Vector2 ISimpleScrollDataSource.SizeForItem(SceneObject container, int index) => Pager.Rect.Size;
    SceneObject ISimpleScrollDataSource.Item(SceneObject container, int index) => _make(index).Object;
    void ISimpleScrollDataSource.RecycleItem(SceneObject container, int index, SceneObject obj) => obj.Destroy();

    private static DarkenButton WithText(SceneObject button, string text)
    {
        button.NeedBelow<Label>().Text = text.ToCapitals();
        return button.Need<DarkenButton>();
    }

    /// <summary>Gives the buttons their sizes, and hides rows without any.</summary>
    private void ArrangeButtons()
    {
        foreach (var row in new[] { TopButtonLayout, BottomButtonLayout })
        {
            var buttons = row.Children;
            row.Active = buttons.Count > 0;
            foreach (var label in buttons.SelectMany(static button => button.GetAllBelow<Label>(inactiveToo: true)))
                label.FontSize = MaxButtonFontSizes[Math.Min(buttons.Count, MaxButtonFontSizes.Length) - 1];
        }
        ButtonRows.Object.Active = TableScrim.Object.Active = TopButtonLayout.Active || BottomButtonLayout.Active;
        World.Layout.Rebuild(ButtonRows);
        var height = ButtonRows.Object.Active ? ButtonRows.Height + ButtonMargin : 0;
        TableScrim.SetSize(Axis.Vertical, height + ButtonMargin);
        Sections.Table.BottomMargin = RoomBelow + height;
    }

    private void OnPageChanged(CardPaginatedScrollRect pager, int page) => PageChanged?.Invoke(page);
}
