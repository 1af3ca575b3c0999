using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists all heroes at their maximum level. Heroes that the player has never met are hidden.</summary>
public sealed class HeroBookController : SceneController<HeroBookSceneModel>, ITableDataSource
{
    private static readonly Vector2 CardSize = new(88, 142);

    /// <summary>The occasional movement of hidden cards, in seconds and degrees.</summary>
    private const float ShortestRest = 4, LongestRest = 9, NudgeSeconds = 0.15f, NudgeTurn = 1;

    private readonly List<Profile.Hero> _allHeroes = [], _seenHeroes = [];
    private List<Profile.Hero> _filteredHeroes = [];
    private ObjectPool _unknownCards = null!;

    [Set] public required TableRect Table { get; init; }
    [Set] public required DarkenButton SortButton { get; init; }
    [Set] public required ToggleImage SortButtonToggle { get; init; }

    /// <summary>Shown if no hero matches the filter.</summary>
    [Set] public required SceneObject NoHeroesFromFilter { get; init; }

    private static Player Player => ProfileManager.Player;
    private static ChromeCardManager Cards => ChromeManager.Instance.Cards;

    private CardFilterSpec Spec => Model.HeroSortSpec!;

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        yield return ChromeManager.Instance.SetToTeamSegmentedBar(Model.NavigationBarContext, Model.Section);
        foreach (var (id, kind) in ConfigManager.Data.Heroes)
        {
            if (kind.HideInUi) continue;
            var hero = Profile.Hero.TempHero(ConfigManager.Data, id, 0, kind.LevelMax, kind.AwakeningMaxLevel, null);
            _allHeroes.Add(hero);
            if (HistoryOf(hero) != HeroHistory.Unencountered) _seenHeroes.Add(hero);
        }
        SetupSpec();
        _unknownCards = ObjectPool.Of("heroes/unknown", Object);
        Cards.OptimizeAllPoolsForUI(3, MainPanel!);
        SortButton.Setup(_ => OnSortButtonClicked());
        Table.DataSource = this;
        ResortHeroes();
        StartRoutine(SetupTutorial());
        StartRoutine(NudgeHiddenCards());
    }

    public override IEnumerator SetupTutorial()
    {
        ChromeManager.Instance.Chrome.TabBar.SetupTabTutorials();
        return base.SetupTutorial();
    }

    public override void ControllerDidDisappear()
    {
        if (!Model.KeepHeroSortSpecOnDismiss) Spec.ResetToDefaults();
        Model.KeepHeroSortSpecOnDismiss = false;
        Table.RecycleChildren(recycleAll: true);
        Cards.ResetOptimizeAllPoolsForUI();
    }

    public override void BackButtonCallback() => StartupManager.AskToQuit();

    public int NumberOfSections(TableRect tableRect) => 1;
    public int NumberOfItems(TableRect tableRect, int section) => _filteredHeroes.Count;
    public Vector2 SizeForItem(TableRect tableRect, int section, int index) => CardSize;

    public SceneObject Item(TableRect tableRect, int section, int index)
    {
        var hero = _filteredHeroes[index];
        var history = HistoryOf(hero);
        var card = history == HeroHistory.Unencountered
            ? _unknownCards.SpawnObject().Need<HeroCard>()
            : Cards.CardForHero(hero, showScrim: history == HeroHistory.Defeated, source: this);
        card.Button.Enabled = true;
        card.Button.Setup(_ => OnHeroButtonClicked(index));
        return card.Object;
    }

    public void RecycleItem(TableRect tableRect, int section, int index, SceneObject obj) => obj.Need<HeroCard>().Destroy();

    private IEnumerator NudgeHiddenCards()
    {
        while (true)
        {
            yield return Wait.Seconds(float.Lerp(ShortestRest, LongestRest, World.Random.NextSingle()));
            var hidden = Table.VisibleIndexPaths(includeOffscreen: false, fullyContained: true)
                .Where(path => HistoryOf(_filteredHeroes[path.Index]) == HeroHistory.Unencountered).ToList();
            if (hidden.Count == 0 || Table.ItemAt(hidden[World.Random.Next(hidden.Count)]) is not { } card) continue;
            yield return card.Transform.TurnTo(NudgeTurn, NudgeSeconds, Ease.Out);
            yield return card.Transform.TurnTo(0, NudgeSeconds, Ease.In);
        }
    }

    private static HeroHistory HistoryOf(Profile.Hero hero) => Player.HeroHistories?.GetValueOrDefault(hero.ConfigHeroId) ?? HeroHistory.Unencountered;

    /// <summary>Creates the filter choices from the heroes that the player has met.</summary>
    private void SetupSpec()
    {
        var spec = CardFilterSpec.SpecForHeroes(_seenHeroes);
        spec.SortTypes.Remove(SortType.Power);
        spec.SetSortType(SortType.HeroDisplayOrder, makeDefault: true);
        spec.SetSortOrder(SortOrder.Ascending, makeDefault: true);
        (spec.ShowEvolvableFilter, spec.ShowSkinnableFilter) = (false, false);
        if (Model.HeroSortSpec is { } savedSpec) spec.CopySettings(savedSpec);
        Model.HeroSortSpec = spec;
    }

    /// <summary>A filter would reveal properties of heroes whom the player has not met, so it leaves them out.</summary>
    private void OnHeroSortSpecChanged(CardFilterSpec spec) => spec.Heroes = spec.HidesItems ? _seenHeroes : _allHeroes;

    private void ResortHeroes()
    {
        OnHeroSortSpecChanged(Spec);
        _filteredHeroes = Spec.FilterHeroes();
        NoHeroesFromFilter.Active = _filteredHeroes.Count == 0;
        SortButtonToggle.UpdateImage(Spec.HasSetFilters ? ToggleImage.State.On : ToggleImage.State.Off);
        Table.ReloadInPlace();
    }

    private void OnSortButtonClicked() => CardFilterModalModel.Open(Spec, CardFilterModalModel.SORT_HEROES, OnHeroSortSpecChanged).Then(this, changed =>
    {
        Spec.CopySettings(changed);
        ResortHeroes();
    });

    private void OnHeroButtonClicked(int index)
    {
        Model.KeepHeroSortSpecOnDismiss = true;
        SceneManager.Instance.PushScene(new HeroDetailsSceneModel
        {
            Heroes = [.. _filteredHeroes], HeroIndex = index, OwnedHeroes = false,
            ButtonLayout = ConfigManager.Data.HeroSettings.HeroBuybackDisabled ? HeroDetailsButtonLayout.ViewAllSkins : HeroDetailsButtonLayout.BuyBack,
        });
    }
}
