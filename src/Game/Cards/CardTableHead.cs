using Vantorial.Engine;

namespace QV;

/// <summary>The header of a section of cards. It shows their kind and sort order, and has a button to change the order.</summary>
public sealed class CardTableHead : Component
{
    [Set] public required Label Title { get; init; }
    [Set] public required Label Order { get; init; }
    [Set] public required DarkenButton SortButton { get; init; }

    /// <summary>Replaces the normal button while the settings differ from the defaults.</summary>
    [Set] public required DarkenButton SetSortButton { get; init; }

    /// <summary>Returns the title above the player's own heroes: how many there are, and how many there can be.</summary>
    public static string YourHeroes() =>
        LocalizedCardStrings.HERO_SECTION_HEADER_TITLE_FORMAT.Format(ProfileManager.Player.Heroes?.Count ?? 0, ProfileManager.Player.Stats?.MaxHeroes ?? 0);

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
