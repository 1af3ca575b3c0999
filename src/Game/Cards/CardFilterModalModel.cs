using QV.Config;

namespace QV;

/// <summary>The window in which players sort and filter a list of cards.</summary>
public sealed class CardFilterModalModel : SceneModel, IStaticLocalizer
{
    public static readonly LocalizedString SORT_HEROES = LocalizedString.Create("SORT_HEROES", "Sort Heroes");
    public static readonly LocalizedString SORT_DEFENDERS = LocalizedString.Create("SORT_DEFENDERS", "Sort Defenders");
    public static readonly LocalizedString SORT_RELICS = LocalizedString.Create("SORT_RELICS", "Sort Relics");
    public static readonly LocalizedString SORT_GAMBITS = LocalizedString.CreateString("Sort Gambits");
    public static readonly LocalizedString SORT_SCROLLS = LocalizedString.Create("SORT_SCROLLS", "Sort Scrolls");
    public static readonly LocalizedString SORT_SKINS = LocalizedString.Create("SORT_SKINS", "Sort Skins");

    /// <summary>A copy of the screen's own: the window changes it.</summary>
    public required CardFilterSpec FilterSpec { get; init; }

    /// <summary>Called when the player applies or clears the filters.</summary>
    public Action<CardFilterSpec>? FilterUpdatedCallback { get; init; }

    /// <summary>Called after each choice.</summary>
    public Action<CardFilterSpec>? FilterChangedCallback { get; init; }

    public required LocalizedString Heading { get; init; }

    /// <summary>Whether the player can search for effects of gear by text.</summary>
    public bool ShowSearchBar { get; init; }

    public override Scene Scene => Scene.CardFilterModal;
    public override bool IsModal => true;

    /// <summary>Opens the window over a list.</summary>
    /// <param name="choosing">Gets the settings after each choice, before the window counts what is left.</param>
    /// <returns>The settings when the player applies or clears them. The screen copies them into its own.</returns>
    public static ModalAnswer<CardFilterSpec> Open(CardFilterSpec spec, LocalizedString heading, Action<CardFilterSpec>? choosing = null)
    {
        var screen = SceneManager.Instance.CurrentSceneModel;
        Analytics.Instance.NavigationButtonPress($"{screen.Scene}", screen.AnalyticsDetails, $"{Scene.CardFilterModal}", "");
        return new(changed => ModalManager.Instance.PushModal(new CardFilterModalModel
        {
            FilterSpec = spec.Copy(),
            Heading = heading,
            FilterUpdatedCallback = changed,
            FilterChangedCallback = choosing,
            ShowSearchBar = spec.Type is CardFilterSpec.CardType.Relic or CardFilterSpec.CardType.Gambit
        }));
    }
}
