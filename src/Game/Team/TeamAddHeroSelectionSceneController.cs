using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the cards for one slot. A tap selects a card, a long press opens its page.</summary>
public sealed class TeamAddHeroSelectionSceneController : SceneController<TeamAddHeroSelectionSceneModel>, IStaticLocalizer
{
    /// <summary>Seconds until the loading message appears.</summary>
    private const float SpinnerDelay = 2;

    private static readonly LocalizedString TEAM_ADD_HERO_EQUIPPING = LocalizedString.Create("TEAM_ADD_HERO_EQUIPPING", "Equipping Hero...");
    private static readonly LocalizedString TEAM_ADD_HERO_EQUIPPING_RELIC = LocalizedString.Create("TEAM_ADD_HERO_EQUIPPING_RELIC", "Equipping Relic...");

    /// <summary>Units above the first row, and the additional ones for the heroes' hats.</summary>
    private const float Margin = 16, HatRoom = 16;

    /// <summary>How far down the text starts that replaces missing cards, as a fraction of the list's height.</summary>
    private const float EmptyHeader = 0.2f;

    private CardTableSection _section = null!;

    [Set] public required CardTable Cards { get; init; }

    private CardSelection Selection => Model.Selection;

    public override SceneModel DebugSceneModel() => TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 0, 0);

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _section = new() { Spec = Selection.Filter, Cards = Selection.Cards, NothingOwned = $"{Selection.NothingOwned}", SetupCard = SetupCard };
        _section.Filter();
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), Selection.Title, Selection.Subtitle,
            _section.Spec is null ? null : _ => OnSortButtonPressed(), _section.Spec?.HasSetFilters ?? false);
        Cards.Sections.Add(_section);
        PlaceList();
        Cards.Reload();
        StartRoutine(SetupTutorial());
        yield return null;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidDisappear() => Cards.Recycle();

    private void PlaceList() => Cards.Table.TopMargin = Margin + (Selection is HeroSelection ? HatRoom : 0)
        + (_section.Cards.Count == 0 && Selection.NothingOwned is not null ? EmptyHeader * Cards.Table.Rect.Height : 0);

    private void OnSortButtonPressed() => Cards.OpenFilter(_section, Selection.FilterTitle, chosen =>
    {
        Selection.StoreFilter(chosen);
        PlaceList();
        NavigationBar.UpdateSortIcon(_section.Spec!.HasSetFilters);
    });

    private void SetupCard(ItemCard card, object item)
    {
        var (note, canChoose) = Selection.StateOf(item);
        if (Selection.Activity.HasUsed(item)) note = $"{LocalizedCardStrings.TEAM_ADD_HERO_EXHAUSTED}";
        // The featured hero that will be replaced is marked.
        var isReplaced = Selection is FeaturedHeroSelection && OwnedItems.IdOf(item) == Selection.Occupant;
        card.Mark(isReplaced ? "" : note, canSelect: canChoose);
        card.ShowSwapMark(isReplaced);
        string? analyticsDetails = null;
        if (item is Profile.Hero hero)
        {
            LeaderLesson.Frame(card, hero, Selection is TeamHeroSelection && canChoose);
            analyticsDetails = $"{_section.Cards.Index().First(other => other.Item == item).Index + 1}_{hero.AnalyticsHeroButtonDetails}";
        }
        card.Button.Enabled = canChoose;
        if (!canChoose) return;
        card.Button.Setup(_ => Choose(item), analyticsDetails: analyticsDetails);
        card.Button.LongPressEnabled = true;
        card.Button.SetupLongClick(_ => Inspect(item), analyticsDetails: analyticsDetails);
    }

    private void Inspect(object item) => Selection.Inspect(item, [.. _section.Cards.Where(card => Selection.StateOf(card).CanChoose)], selected =>
    {
        Model.RemoveFromStack = true;
        Model.Report(selected);
    });

    private void Choose(object item)
    {
        Cards.Highlight(item);
        var routine = StartRoutineFast(ChooseAndLeave(item));
        if (routine is not null)
            ChromeManager.Instance.SpinnerWaitForRoutine(routine, SpinnerDelay,
                $"{(item is Profile.Hero ? TEAM_ADD_HERO_EQUIPPING : TEAM_ADD_HERO_EQUIPPING_RELIC)}");
    }

    private IEnumerator ChooseAndLeave(object item)
    {
        using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return Selection.Put(item);
        Model.Report(item);
        SceneManager.Instance.PopScene();
    }
}
