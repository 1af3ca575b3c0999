using Vantorial.Engine;

namespace QV;

/// <summary>The head of a section of cards: what they are, how they are sorted, and the button for that.</summary>
public sealed class CardTableHead : Component
{
    [Set] public required Label Title { get; init; }
    [Set] public required Label Order { get; init; }
    [Set] public required DarkenButton SortButton { get; init; }

    /// <summary>In place of the other one while the player sees another list than at first.</summary>
    [Set] public required DarkenButton SetSortButton { get; init; }

    public void Setup(Action sort)
    {
        SortButton.Setup(_ => sort());
        SetSortButton.Setup(_ => sort());
    }

    public void Show(string title, CardFilterSpec spec)
    {
        (Title.Text, Order.Text) = (title, CardFilterSpec.LabelForSortType(spec.SelectedSortType));
        SetSortButton.Object.Active = spec.HasSetFilters;
        SortButton.Object.Active = !spec.HasSetFilters;
    }
}
