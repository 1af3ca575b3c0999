using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;
using Vantorial.Engine;
using static QV.OwnedItems;
using Mode = QV.TeamAddHeroSelectionSceneModel.SelectionMode;

namespace QV;

/// <summary>Lists the cards for one slot. A tap selects a card, a long press opens its page.</summary>
public sealed class TeamAddHeroSelectionSceneController : SceneController<TeamAddHeroSelectionSceneModel>, IStaticLocalizer
{
    /// <summary>Seconds until the loading message appears.</summary>
    private const float SpinnerDelay = 2;

    private static readonly LocalizedString SELECT_A_CARD_TO_SACRIFICE = LocalizedString.Create("SELECT_A_CARD_TO_SACRIFICE", "SELECT A CARD TO SACRIFICE");
    private static readonly LocalizedString TEAM_ADD_HERO_SWAP_CARD = LocalizedString.Create("TEAM_ADD_HERO_SWAP_CARD", "Swap Card");
    private static readonly LocalizedString TEAM_ADD_HERO_ADD_CARD = LocalizedString.Create("TEAM_ADD_HERO_ADD_CARD", "Add Card");
    private static readonly LocalizedString TEAM_ADD_HERO_SWAP_GUARDIAN = LocalizedString.Create("TEAM_ADD_HERO_SWAP_GUARDIAN", "SWAP DEFENDER");
    private static readonly LocalizedString TEAM_ADD_HERO_ADD_GUARDIAN = LocalizedString.Create("TEAM_ADD_HERO_ADD_GUARDIAN", "ADD DEFENDER");
    private static readonly LocalizedString TEAM_ADD_HERO_SWAP_HERO = LocalizedString.Create("TEAM_ADD_HERO_SWAP_HERO", "SWAP HERO");
    private static readonly LocalizedString TEAM_ADD_HERO_ADD_HERO = LocalizedString.Create("TEAM_ADD_HERO_ADD_HERO", "ADD HERO");
    private static readonly LocalizedString HERO_SUBTITLE = LocalizedString.Create("HERO_SUBTITLE", "Tap and hold to inspect a Hero");
    private static readonly LocalizedString HERO_SUBTITLE_SELECT = LocalizedString.Create("HERO_SUBTITLE_SELECT", "Tap any hero to select it");
    private static readonly LocalizedString HERO_SUBTITLE_SWAP = LocalizedString.Create("HERO_SUBTITLE_SWAP", "Tap any hero to swap it");
    private static readonly LocalizedString RELIC_EQUIP_TITLE = LocalizedString.Create("RELIC_EQUIP_TITLE", "Equip Relic");
    private static readonly LocalizedString GAMBIT_EQUIP_TITLE = LocalizedString.Create("GAMBIT_EQUIP_TITLE", "Equip Gambit");
    private static readonly LocalizedString RELIC_SWAP_TITLE = LocalizedString.Create("RELIC_SWAP_TITLE", "Swap Relic");
    private static readonly LocalizedString RELIC_SUBTITLE = LocalizedString.Create("RELIC_SUBTITLE", "Tap and hold to inspect a Relic");
    private static readonly LocalizedString GAMBIT_SUBTITLE = LocalizedString.Create("GAMBIT_SUBTITLE", "Tap and hold to inspect a Gambit");
    private static readonly LocalizedString SCROLL_EQUIP_TITLE = LocalizedString.Create("SCROLL_EQUIP_TITLE", "Equip Scroll");
    private static readonly LocalizedString SCROLL_SWAP_TITLE = LocalizedString.Create("SCROLL_SWAP_TITLE", "Swap Scroll");
    private static readonly LocalizedString SCROLL_SUBTITLE = LocalizedString.Create("SCROLL_SUBTITLE", "Tap and hold to inspect a Scroll");
    private static readonly LocalizedString TEAM_ADD_HERO_EQUIPPING = LocalizedString.Create("TEAM_ADD_HERO_EQUIPPING", "Equipping Hero...");
    private static readonly LocalizedString TEAM_ADD_HERO_EQUIPPING_RELIC = LocalizedString.Create("TEAM_ADD_HERO_EQUIPPING_RELIC", "Equipping Relic...");
    private static readonly LocalizedString TEAM_ADD_NO_DUPLICATES = LocalizedString.Create("TEAM_ADD_NO_DUPLICATES", "You have no other copy of this hero.");
    private static readonly LocalizedString TEAM_ADD_NO_RELICS = LocalizedString.Create("TEAM_ADD_NO_RELICS",
        "You have no relics yet. Battles and shops bring them.");
    private static readonly LocalizedString TEAM_ADD_NO_GAMBITS = LocalizedString.Create("TEAM_ADD_NO_GAMBITS",
        "You have no gambits yet. Battles and shops bring them.");
    private static readonly LocalizedString TEAM_ADD_NO_SCROLLS = LocalizedString.Create("TEAM_ADD_NO_SCROLLS",
        "You have no scrolls yet. Battles and shops bring them.");

    /// <summary>Units above the first row, and the additional ones for the heroes' hats.</summary>
    private const float Margin = 16, HatRoom = 16;

    /// <summary>How far down an empty list of gear starts, as a fraction of its height.</summary>
    private const float EmptyHeader = 0.2f;

    private CardTableSection _section = null!;

    [Set] public required CardTable Cards { get; init; }

    private static Player Player => ProfileManager.Player!;
    private static TeamUtil Teams => TeamUtil.Instance;
    private static CardFilterManager Filters => CardFilterManager.Instance;

    /// <summary>The members of all teams, for awakenings.</summary>
    private HashSet<string> HeroIdsInUse => field ??= Teams.GetHeroIdsInUse();

    private Team Team => Teams.GetTeam(Model!.TeamGroupIndex, Model.TeamIndex);

    /// <summary>The id of the card in the slot, if any.</summary>
    private string? Occupant => Model!.Mode switch
    {
        Mode.TeamHero => Team.GetHeroAt(Model.Position, Player.Heroes ?? [])?.HeroId,
        Mode.TeamRelic or Mode.TeamGambit => Team.GetRelicAt(Model.Position, Player.Relics ?? [])?.RelicId,
        Mode.TeamScroll => Model.ScrollToSwapOut?.ScrollId,
        Mode.HeroAwakening => null,
        _ => PlacesOf(Model.Mode).ElementAtOrDefault(Model.Position) is { } id && !Player.IsStringValueEmpty(id) ? id : null,
    };

    public override SceneModel DebugSceneModel() => TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(0, 0, 0);

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        _section = new() { Spec = Spec(), Cards = Model!.Heroes, NothingOwned = $"{NothingOwned()}", SetupCard = SetupCard };
        _section.Filter();
        var (title, subtitle) = Texts();
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), title, subtitle, _section.Spec is null ? null : _ => OnSortButtonPressed(),
            _section.Spec?.HasSetFilters ?? false);
        Cards.Sections.Add(_section);
        PlaceList();
        Cards.Reload(Model.VerticalNormalizedPosition);
        StartRoutine(SetupTutorial());
        yield return null;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        Cards.Table.PlayRowEntrance();
        yield break;
    }

    public override void ControllerDidDisappear()
    {
        Model!.VerticalNormalizedPosition = Cards.Position;
        Cards.Recycle();
    }

    private void PlaceList()
    {
        var isHeroes = Model!.Mode is Mode.TeamHero or Mode.HeroAwakening or Mode.DefenseTeamHero or Mode.FeaturedHero;
        var isAwakening = Model.Mode == Mode.HeroAwakening;
        Cards.Table.TopMargin = Margin + (isHeroes ? HatRoom : 0)
            + (_section.Cards.Count == 0 && (isAwakening || !isHeroes) ? EmptyHeader * Cards.Table.Rect.Height : 0);
    }

    // --- Cards by mode

    private CardFilterSpec? Spec() => Model!.Mode switch
    {
        Mode.HeroAwakening => null,
        Mode.TeamRelic => Sorted(AttackRelicSort),
        Mode.DefenseTeamRelic => Sorted(static (x, y) => AttackRelicSort(y, x)),
        Mode.TeamGambit => Filters.GetGambitFilterSpec(),
        Mode.TeamScroll => Filters.GetScrollFilterSpec(),
        _ => Filters.GetHeroFilterSpec(),
    };

    /// <summary>A copy: other screens list relics without this order.</summary>
    private static CardFilterSpec Sorted(Comparison<Profile.Relic> order)
    {
        var spec = Filters.GetRelicFilterSpec().Copy();
        spec.CustomRelicPreSort = order;
        return spec;
    }

    /// <summary>Relics that only help to defend come last.</summary>
    private static int AttackRelicSort(Profile.Relic x, Profile.Relic y) =>
        x.ConfigRelic.IsGuildWarDefenderRelic.CompareTo(y.ConfigRelic.IsGuildWarDefenderRelic);

    private (string Title, string Subtitle) Texts()
    {
        var isTaken = Occupant is not null;
        return Model!.Mode switch
        {
            Mode.TeamHero => ($"{(isTaken ? TEAM_ADD_HERO_SWAP_CARD : TEAM_ADD_HERO_ADD_CARD)}", $"{HERO_SUBTITLE}"),
            Mode.HeroAwakening => ($"{SELECT_A_CARD_TO_SACRIFICE}", ""),
            Mode.DefenseTeamHero => isTaken && Player.Heroes!.GetValueOrDefault(Occupant!) is { } hero
                ? ($"{TEAM_ADD_HERO_SWAP_GUARDIAN}", LocalizedCardStrings.POWER_FORMAT.Format(hero.Power))
                : ($"{TEAM_ADD_HERO_ADD_GUARDIAN}", $"{HERO_SUBTITLE}"),
            Mode.FeaturedHero => isTaken ? ($"{TEAM_ADD_HERO_SWAP_HERO}", $"{HERO_SUBTITLE_SWAP}") : ($"{TEAM_ADD_HERO_ADD_HERO}", $"{HERO_SUBTITLE_SELECT}"),
            Mode.TeamGambit => ($"{GAMBIT_EQUIP_TITLE}", $"{GAMBIT_SUBTITLE}"),
            Mode.TeamScroll => ($"{(isTaken ? SCROLL_SWAP_TITLE : SCROLL_EQUIP_TITLE)}", $"{SCROLL_SUBTITLE}"),
            _ => ($"{(isTaken ? RELIC_SWAP_TITLE : RELIC_EQUIP_TITLE)}", $"{RELIC_SUBTITLE}"),
        };
    }

    private LocalizedString NothingOwned() => Model!.Mode switch
    {
        Mode.HeroAwakening => TEAM_ADD_NO_DUPLICATES,
        Mode.TeamGambit => TEAM_ADD_NO_GAMBITS,
        Mode.TeamScroll => TEAM_ADD_NO_SCROLLS,
        _ => TEAM_ADD_NO_RELICS,
    };

    private void OnSortButtonPressed()
    {
        var (heading, store) = Model!.Mode switch
        {
            Mode.DefenseTeamHero => (CardFilterModalModel.SORT_DEFENDERS, Filters.SetHeroFilterSpec),
            Mode.TeamRelic or Mode.DefenseTeamRelic => (CardFilterModalModel.SORT_RELICS, Filters.SetRelicFilterSpec),
            Mode.TeamGambit => (CardFilterModalModel.SORT_GAMBITS, Filters.SetGambitFilterSpec),
            Mode.TeamScroll => (CardFilterModalModel.SORT_SCROLLS, Filters.SetScrollFilterSpec),
            _ => (CardFilterModalModel.SORT_HEROES, (Action<CardFilterSpec>)Filters.SetHeroFilterSpec),
        };
        Cards.OpenFilter(_section, heading, Scene.TeamAddHeroSelection, chosen =>
        {
            store(chosen);
            PlaceList();
            NavigationBar.UpdateSortIcon(_section.Spec!.HasSetFilters);
        });
    }

    // --- The cards

    private void SetupCard(ItemCard card, object item)
    {
        var (note, canChoose) = StateOf(item);
        // The featured hero that will be replaced is marked.
        var isReplaced = Model!.Mode == Mode.FeaturedHero && IdOf(item) == Occupant;
        card.Mark(isReplaced ? "" : note, canSelect: canChoose);
        card.ShowSwapMark(isReplaced);
        string? analyticsDetails = null;
        if (item is Profile.Hero hero)
        {
            LeaderLesson.Frame(card, hero, Model.Mode == Mode.TeamHero && canChoose);
            analyticsDetails = $"{_section.Cards.Index().First(other => other.Item == item).Index + 1}_{hero.AnalyticsHeroButtonDetails}";
        }
        card.Button.Enabled = canChoose;
        if (!canChoose) return;
        card.Button.Setup(_ => Choose(item), analyticsDetails: analyticsDetails);
        card.Button.LongPressEnabled = true;
        card.Button.SetupLongClick(_ => Inspect(item), analyticsDetails: analyticsDetails);
    }

    /// <summary>Opens the card's page, where it can be chosen too. There the player can turn to all other cards that can be chosen.</summary>
    private void Inspect(object item)
    {
        var candidates = _section.Cards.Where(card => StateOf(card).CanChoose).ToList();
        if (item is Profile.Relic relic) SceneManager.Instance.PushScene(CardPages.Relics(candidates, relic, ModelForRelics));
        else if (item is Scroll scroll) SceneManager.Instance.PushScene(ModelForScrolls([.. candidates.Cast<Scroll>()], scroll));
        else CardPages.OpenHeroes(candidates, item, (heroes, index) => new()
        {
            Heroes = heroes, HeroIndex = index, TeamGroupIndex = Model!.TeamGroupIndex, TeamIndex = Model.TeamIndex, TeamPosition = Model.Position,
            ButtonLayout = Model.Mode switch
            {
                Mode.TeamHero => HeroDetailsButtonLayout.SelectEquipHero,
                Mode.DefenseTeamHero => HeroDetailsButtonLayout.SelectDefenseHero,
                Mode.FeaturedHero => HeroDetailsButtonLayout.SelectFeaturedHero,
                _ => HeroDetailsButtonLayout.SelectHero,
            },
            SelectCallback = hero =>
            {
                Model.RemoveFromStack = true;
                Model.HeroSelectedCallback?.Invoke(hero);
            },
        });
    }

    private RelicDetailsSceneModel ModelForRelics(Profile.Relic[] relics, int index) => new()
    {
        Relics = relics, RelicIndex = index, TeamGroupIndex = Model!.TeamGroupIndex, TeamIndex = Math.Max(0, Model.TeamIndex), TeamPosition = Model.Position,
        RelicToSwapOut = Player.Relics?.GetValueOrDefault(Occupant ?? ""), SituationProvider = Model.Activity, DisablePagingIndicator = false,
        DefenseTeamPosition = Model.Position,
        BottomButtons =
        [
            new(Model.Mode == Mode.DefenseTeamRelic ? RelicDetailsSceneModel.ButtonType.DefenseEquip : RelicDetailsSceneModel.ButtonType.Equip,
                LocalizedButtonStrings.SELECT, relic =>
                {
                    Model.RemoveFromStack = true;
                    Model.RelicSelectedCallback?.Invoke(relic);
                }),
        ],
    };

    private ScrollDetailsSceneModel ModelForScrolls(Scroll[] scrolls, Scroll shown) => new()
    {
        Scrolls = scrolls, ScrollIndex = Array.IndexOf(scrolls, shown), ScrollUtil = Model!.ScrollUtil, ScrollToSwapOut = Model.ScrollToSwapOut,
        DisablePagingIndicator = false,
        Buttons =
        [
            new(ScrollDetailsSceneModel.ButtonType.Equip, OverrideCallback: scroll =>
            {
                Model.RemoveFromStack = true;
                Model.ScrollSelectedCallback?.Invoke(scroll);
            }),
        ],
    };

    /// <summary>Returns the note on a card, such as "In Use", and whether it can be selected.</summary>
    private (string? Note, bool CanChoose) StateOf(object item)
    {
        var state = StateInMode(item);
        if (Model!.Activity.HasUsed(item)) state.Note = $"{LocalizedCardStrings.TEAM_ADD_HERO_EXHAUSTED}";
        return state;
    }

    private (string? Note, bool CanChoose) StateInMode(object item)
    {
        var id = IdOf(item);
        var isOccupant = id == Occupant;
        var inUse = $"{LocalizedCardStrings.TEAM_ADD_HERO_IN_USE}";
        switch (Model!.Mode)
        {
            case Mode.HeroAwakening: return (HeroIdsInUse.Contains(id) ? inUse : null, true);
            case Mode.TeamHero: return (Team.HeroIds.Contains(id) ? inUse : null, !isOccupant);
            case Mode.DefenseTeamRelic when !((Profile.Relic)item).ConfigRelic.IsGuildWarDefenderRelic:
                return ($"{LocalizedCardStrings.ATTACKERS_ONLY}", false);
            case Mode.TeamRelic or Mode.TeamGambit:
                var relic = ((Profile.Relic)item).ConfigRelic;
                var isInTeam = Team.RelicIds.Contains(id);
                if (relic.IsGuildWarDefenderRelic) return ($"{LocalizedCardStrings.DEFENDERS_ONLY}", false);
                return relic.AppliesTo(Model.Activity)
                    ? (isInTeam ? inUse : null, !isOccupant)
                    : ($"{LocalizedCardStrings.RELIC_ADD_WRONG_SITUATION}", isInTeam);
            case Mode.TeamScroll:
                if (Model.ScrollUtil!.Scrolls.Exists(scroll => scroll.ScrollId == id)) return (inUse, false);
                return ((Scroll)item).AppliesTo(Model.Activity) ? (null, true) : ($"{LocalizedCardStrings.SCROLL_ADD_WRONG_SITUATION}", false);
            default: return (PlacesOf(Model.Mode).Contains(id) ? inUse : null, !isOccupant);
        }
    }

    /// <summary>The ids by slot, for modes that don't edit a team.</summary>
    private List<string> PlacesOf(Mode mode) => mode switch
    {
        Mode.DefenseTeamHero => Model!.DefenseHeroIds,
        Mode.DefenseTeamRelic => Model!.DefenseRelicIds,
        _ => Player.FeaturedHeroes ?? [],
    };

    // --- The choice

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
        using (BlockableEventSystem.Instance.SceneInputBlocker()) yield return Equip(item);
        switch (item)
        {
            case Profile.Hero hero: Model!.HeroSelectedCallback?.Invoke(hero); break;
            case Profile.Relic relic: Model!.RelicSelectedCallback?.Invoke(relic); break;
            case Scroll scroll: Model!.ScrollSelectedCallback?.Invoke(scroll); break;
        }
        SceneManager.Instance.PopScene();
    }

    /// <summary>Puts the item into its slot, and waits for the server's confirmation.</summary>
    private IEnumerator Equip(object item)
    {
        var (group, team, position) = (Model!.TeamGroupIndex, Model.TeamIndex, Model.Position);
        switch (Model.Mode)
        {
            case Mode.TeamHero:
                Teams.PutHero(group, team, position, (Profile.Hero)item);
                yield return Teams.SyncServerIfNeeded();
                break;
            case Mode.TeamRelic or Mode.TeamGambit:
                Teams.PutRelic(group, team, position, (Profile.Relic)item);
                yield return Teams.SyncServerIfNeeded();
                break;
            case Mode.TeamScroll:
                Model.ScrollUtil!.SwapScroll(Model.ScrollToSwapOut, (Scroll)item);
                break;
            case Mode.DefenseTeamHero or Mode.DefenseTeamRelic:
                TeamUtil.PutInPlace(PlacesOf(Model.Mode), Model.Position, IdOf(item));
                yield return ThriftServer.Instance.Send(new GuildWarSetTeamRequest(Model.DefenseHeroIds, Model.DefenseRelicIds));
                Analytics.Instance.GuildWarSetTeam(Model.DefenseHeroIds, Model.DefenseRelicIds);
                break;
            case Mode.FeaturedHero:
                var featured = PlacesOf(Mode.FeaturedHero).ToList();
                TeamUtil.PutInPlace(featured, Model.Position, IdOf(item));
                yield return ThriftServer.Instance.Send(new FeaturedHeroesEquipRequest(featured));
                break;
        }
    }
}
