using System.Collections;
using QV.Config;
using Vantorial.Engine;
using Mode = QV.CollectionSceneModel.CollectionMode;

namespace QV;

/// <summary>Lists a player's heroes, skins and gear, with a tab for each.</summary>
public sealed class CollectionSceneController : SceneController<CollectionSceneModel>, IStaticLocalizer
{
    private const float FadeSeconds = 0.1f;

    public static readonly LocalizedString COLLECTION_TITLE = LocalizedString.Create("COLLECTION_TITLE", "Collection");

    // For an empty list: of the player, of somebody without a name, and of others.
    private static readonly LocalizedString YOU_NO_HEROES = LocalizedString.Create("YOU_NO_HEROES", "You do not own any heroes");
    private static readonly LocalizedString NO_HEROES_FOUND = LocalizedString.Create("NO_HEROES_FOUND", "No heroes found");
    private static readonly LocalizedString OTHER_NO_HEROES = LocalizedString.Create("OTHER_NO_HEROES", "{0} does not own any heroes");
    private static readonly LocalizedString YOU_NO_RELICS = LocalizedString.Create("YOU_NO_RELICS", "You do not own any relics");
    private static readonly LocalizedString NO_RELICS_FOUND = LocalizedString.Create("NO_RELICS_FOUND", "No relics found");
    private static readonly LocalizedString OTHER_NO_RELICS = LocalizedString.Create("OTHER_NO_RELICS", "{0} does not own any relics");
    private static readonly LocalizedString YouNoGambits = LocalizedString.CreateString("You do not own any gambits");
    private static readonly LocalizedString NoGambitsFound = LocalizedString.CreateString("No gambits found");
    private static readonly LocalizedString OtherNoGambits = LocalizedString.CreateString("{0} does not own any gambits");
    private static readonly LocalizedString YOU_NO_SKINS = LocalizedString.Create("YOU_NO_SKINS", "You do not own any skins");
    private static readonly LocalizedString NO_SKINS_FOUND = LocalizedString.Create("NO_SKINS_FOUND", "No skins found");
    private static readonly LocalizedString OTHER_NO_SKINS = LocalizedString.Create("OTHER_NO_SKINS", "{0} does not own any skins");
    private static readonly LocalizedString COLLECTION_HEAD_FORMAT = LocalizedString.Create("COLLECTION_HEAD_FORMAT", "{0} ({1:N0})");

    /// <summary>In button order.</summary>
    private static readonly Mode[] Tabs = [Mode.Heroes, Mode.Skins, Mode.Gear];

    private Dictionary<Mode, CardTableSection[]> _sections = [];
    private bool _keepHeroSortSpec;

    [Set] public required SegmentedBar SegmentedBar { get; init; }
    [Set] public required CardTable Cards { get; init; }

    /// <summary>Fades while the tab changes.</summary>
    [Set] public required Group CardsGroup { get; init; }

    [Set] public required CardTableHead HeroesHeader { get; init; }
    [Set] public required CardTableHead RelicsHeader { get; init; }
    [Set] public required CardTableHead GambitsHeader { get; init; }
    [Set] public required CardTableHead SkinsHeader { get; init; }

    public override SceneModel DebugSceneModel() => new CollectionSceneModel(ProfileManager.Player);

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        SetupNavigationBar();
        yield return CardUtil.WaitForSeenItems();
        var model = Model;
        model.UpdateOwnCards();
        _sections = new()
        {
            [Mode.Heroes] = [Section(HeroesHeader, LocalizedCardStrings.HEROES, model.HeroSortSpec, CardFilterModalModel.SORT_HEROES,
                NothingOwned(YOU_NO_HEROES, NO_HEROES_FOUND, OTHER_NO_HEROES))],
            [Mode.Gear] =
            [
                Section(RelicsHeader, LocalizedCardStrings.RELICS, model.RelicSortSpec, CardFilterModalModel.SORT_RELICS,
                    NothingOwned(YOU_NO_RELICS, NO_RELICS_FOUND, OTHER_NO_RELICS)),
                Section(GambitsHeader, LocalizedCardStrings.GAMBITS, model.GambitSortSpec, CardFilterModalModel.SORT_GAMBITS,
                    NothingOwned(YouNoGambits, NoGambitsFound, OtherNoGambits)),
            ],
            [Mode.Skins] = [Section(SkinsHeader, LocalizedCardStrings.SKINS, model.SkinSortSpec, CardFilterModalModel.SORT_SKINS,
                NothingOwned(YOU_NO_SKINS, NO_SKINS_FOUND, OTHER_NO_SKINS))],
        };
        SegmentedBar.ButtonCount = Tabs.Length;
        SegmentedBar.SetButtonText([$"{LocalizedCardStrings.HEROES}", $"{LocalizedCardStrings.SKINS}", $"{LocalizedCardStrings.GEAR}"]);
        foreach (var (button, tab) in SegmentedBar.Buttons.Zip(Tabs)) button.DarkenButton.Setup(_ => OnTabPressed(tab));
        ShowTab();
        StartRoutine(SetupTutorial());
        yield return null;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    /// <summary>The sorted hero list is only kept while the player views the details of one hero.</summary>
    public override void ControllerDidDisappear()
    {
        if (!_keepHeroSortSpec) Model.HeroSortSpec.ResetToDefaults();
        Cards.Recycle();
    }

    private string NothingOwned(LocalizedString yours, LocalizedString ofNobody, LocalizedString ofOther)
    {
        var name = Model.Player.BasicInfo?.Display ?? "";
        return Model.IsYou ? $"{yours}" : name == "" ? $"{ofNobody}" : ofOther.Format(name);
    }

    private CardTableSection Section(CardTableHead head, LocalizedString name, CardFilterSpec spec, LocalizedString sortTitle, string nothingOwned)
    {
        var section = new CardTableSection
        {
            Header = head.Object,
            Spec = spec,
            NothingOwned = nothingOwned,
            SetupCard = (card, item) => card.Button.Setup(_ => OnCardPressed(item))
        };
        section.Filter();
        Cards.SetupHead(head, section, () => COLLECTION_HEAD_FORMAT.Format(name, section.Cards.Count), sortTitle, changed: null);
        return section;
    }

    private void OnCardPressed(object item)
    {
        _keepHeroSortSpec = item is Profile.Hero;
        if (_keepHeroSortSpec) CardPages.OpenHeroes(Cards.Sections[0].Cards, item, (heroes, index) => new()
        {
            Heroes = heroes, HeroIndex = index, OwnedHeroes = Model.IsYou, ShowFullDetails = true, ButtonLayout = HeroDetailsButtonLayout.ViewAllSkins,
        });
        else CardPages.Open(Cards.Sections.First(section => section.Cards.Contains(item)).Cards, item, Model.IsYou);
    }

    private void OnTabPressed(Mode tab)
    {
        if (tab == Model.Mode) Cards.Table.ScrollTarget = 1;
        else StartRoutine(ChangeTab(tab));
    }

    private IEnumerator ChangeTab(Mode tab)
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        SaveScrollPosition();
        yield return CardsGroup.FadeTo(0, FadeSeconds);
        Cards.Recycle();
        Model.Mode = tab;
        ShowTab();
        ScrollToSavedPosition();
        yield return CardsGroup.FadeTo(1, FadeSeconds);
        Model.LogAnalyticsScreenView();
    }

    private void ShowTab()
    {
        SegmentedBar.SelectedIndex = Array.IndexOf(Tabs, Model.Mode);
        Cards.Sections.Clear();
        Cards.Sections.AddRange(_sections[Model.Mode]);
        Cards.Reload();
    }
}
