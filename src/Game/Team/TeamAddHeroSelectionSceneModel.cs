using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>Selects a card for a slot of a team, of the defenders or of the player's profile, or as the material of an awakening.</summary>
public sealed class TeamAddHeroSelectionSceneModel : SceneModel
{
    public enum SelectionMode { TeamHero, HeroAwakening, DefenseTeamHero, TeamRelic, TeamScroll, TeamGambit, DefenseTeamRelic, FeaturedHero }

    private readonly string _analyticsDetails;

    public SelectionMode Mode { get; }
    public int TeamGroupIndex { get; private init; }
    public int TeamIndex { get; private init; } = -1;

    /// <summary>The slot, in whatever list the mode fills.</summary>
    public int Position { get; private init; } = -1;

    /// <summary>The battle that the team is for, if any.</summary>
    public ISituationProvider? Activity { get; private init; }

    /// <summary>The heroes that an awakening can use up.</summary>
    public List<Profile.Hero> Heroes { get; private init; } = [];

    /// <summary>The defenders by slot. The list belongs to the caller, and is changed in place.</summary>
    public List<string> DefenseHeroIds { get; private init; } = [];

    /// <inheritdoc cref="DefenseHeroIds"/>
    public List<string> DefenseRelicIds { get; private init; } = [];

    public Scroll? ScrollToSwapOut { get; private init; }
    public ScrollEquipUtil? ScrollUtil { get; private init; }

    // Callbacks for the selected card.
    public Action<Profile.Hero>? HeroSelectedCallback { get; set; }
    public Action<Profile.Relic>? RelicSelectedCallback { get; set; }
    public Action<Scroll>? ScrollSelectedCallback { get; set; }

    private TeamAddHeroSelectionSceneModel(SelectionMode mode, string analyticsDetails = "") => (Mode, _analyticsDetails) = (mode, analyticsDetails);

    public override Scene Scene => Scene.TeamAddHeroSelection;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout =>
        Mode == SelectionMode.HeroAwakening ? NavigationBarLayout.TitleOnly : NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "TEAM_ADD";
    public override string AnalyticsDetails => _analyticsDetails;

    public static TeamAddHeroSelectionSceneModel ModelForTeamHeroEquip(int teamGroupIndex, int teamIndex, int teamPosition,
        ISituationProvider? activity = null) =>
        new(SelectionMode.TeamHero, $"{teamIndex}_{teamPosition}")
        {
            TeamGroupIndex = teamGroupIndex,
            TeamIndex = teamIndex,
            Position = teamPosition,
            Activity = activity
        };

    public static TeamAddHeroSelectionSceneModel ModelForHeroAwakening(Profile.Hero hero, IEnumerable<string> heroIds) =>
        new(SelectionMode.HeroAwakening, $"Awakening:{hero.ConfigHeroId}")
        {
            Heroes = [.. heroIds.Select(static id => ProfileManager.Player!.Heroes!.GetValueOrDefault(id)).OfType<Profile.Hero>()]
        };

    public static TeamAddHeroSelectionSceneModel ModelForDefenseTeamHeroEquip(List<string> defenseHeroIds, List<string> defenseRelicIds,
        int heroTeamPosition) =>
        new(SelectionMode.DefenseTeamHero,
            $"GuildWarDefense:{ProfileManager.Player!.Heroes!.GetValueOrDefault(defenseHeroIds[heroTeamPosition])?.ConfigHeroId}")
        {
            DefenseHeroIds = defenseHeroIds, DefenseRelicIds = defenseRelicIds, Position = heroTeamPosition,
        };

    public static TeamAddHeroSelectionSceneModel ModelForFeaturedHeroEquip(int position) => new(SelectionMode.FeaturedHero) { Position = position };

    /// <summary>The slot behind those for relics is that of the gambit.</summary>
    public static TeamAddHeroSelectionSceneModel ModelForTeamRelicEquip(int teamGroupIndex, int teamIndex, int teamPosition,
        ISituationProvider? activity = null) =>
        new(teamPosition < (ConfigManager.Data.RelicUnlockRanks?.Count ?? 0) ? SelectionMode.TeamRelic : SelectionMode.TeamGambit)
        {
            TeamGroupIndex = teamGroupIndex, TeamIndex = teamIndex, Position = teamPosition, Activity = activity,
        };

    /// <summary>Lists that are too short for the slot are filled up.</summary>
    public static TeamAddHeroSelectionSceneModel ModelForDefenseTeamRelicEquip(List<string> defenseHeroIds, List<string> defenseRelicIds, int relicTeamPosition)
    {
        ArgumentOutOfRangeException.ThrowIfNegative(relicTeamPosition);
        while (defenseRelicIds.Count <= relicTeamPosition) defenseRelicIds.Add(ProfileConstants.EmptyString);
        return new(SelectionMode.DefenseTeamRelic) { DefenseHeroIds = defenseHeroIds, DefenseRelicIds = defenseRelicIds, Position = relicTeamPosition };
    }

    /// <param name="scrollAtPosition">Null for a free place.</param>
    public static TeamAddHeroSelectionSceneModel ModelForTeamScrollEquip(Scroll? scrollAtPosition, ScrollEquipUtil scrollUtil) =>
        new(SelectionMode.TeamScroll) { ScrollToSwapOut = scrollAtPosition, ScrollUtil = scrollUtil, Activity = scrollUtil.Activity };
}
