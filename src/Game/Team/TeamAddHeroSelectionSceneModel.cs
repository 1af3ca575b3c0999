using QV.Config;

namespace QV;

/// <summary>Selects a card for a slot of a team, of the defenders or of the player's profile, or as the material of an awakening.</summary>
public sealed class TeamAddHeroSelectionSceneModel(CardSelection selection) : SceneModel
{
    public CardSelection Selection => selection;

    // Callbacks for the selected card.
    public Action<Profile.Hero>? HeroSelectedCallback { get; set; }
    public Action<Profile.Relic>? RelicSelectedCallback { get; set; }
    public Action<Scroll>? ScrollSelectedCallback { get; set; }

    public override Scene Scene => Scene.TeamAddHeroSelection;
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout =>
        selection is AwakeningSelection ? NavigationBarLayout.TitleOnly : NavigationBarLayout.TitleAndSubtitle;
    public override string NavigationBarContext => "TEAM_ADD";

    /// <summary>As it was when the screen was opened, since it identifies the entry in the history.</summary>
    public override string AnalyticsDetails { get; } = selection.AnalyticsDetails;

    /// <summary>Passes the selected card to the caller.</summary>
    public void Report(object item)
    {
        switch (item)
        {
            case Profile.Hero hero: HeroSelectedCallback?.Invoke(hero); break;
            case Profile.Relic relic: RelicSelectedCallback?.Invoke(relic); break;
            case Scroll scroll: ScrollSelectedCallback?.Invoke(scroll); break;
        }
    }

    public static TeamAddHeroSelectionSceneModel ModelForTeamHeroEquip(int teamGroupIndex, int teamIndex, int teamPosition,
        ISituationProvider? activity = null) =>
        new(new TeamHeroSelection { TeamGroupIndex = teamGroupIndex, TeamIndex = teamIndex, Position = teamPosition, Activity = activity });

    public static TeamAddHeroSelectionSceneModel ModelForHeroAwakening(Profile.Hero hero, IEnumerable<string> heroIds) =>
        new(new AwakeningSelection(hero, heroIds));

    public static TeamAddHeroSelectionSceneModel ModelForDefenseTeamHeroEquip(int heroTeamPosition) =>
        new(new DefenderSelection { Position = heroTeamPosition });

    public static TeamAddHeroSelectionSceneModel ModelForFeaturedHeroEquip(int position) => new(new FeaturedHeroSelection { Position = position });

    /// <summary>The slot behind those for relics is that of the gambit.</summary>
    public static TeamAddHeroSelectionSceneModel ModelForTeamRelicEquip(int teamGroupIndex, int teamIndex, int teamPosition,
        ISituationProvider? activity = null) =>
        new(teamPosition < (ConfigManager.Data.RelicUnlockRanks?.Count ?? 0)
            ? new TeamRelicSelection { TeamGroupIndex = teamGroupIndex, TeamIndex = teamIndex, Position = teamPosition, Activity = activity }
            : new GambitSelection { TeamGroupIndex = teamGroupIndex, TeamIndex = teamIndex, Position = teamPosition, Activity = activity });

    public static TeamAddHeroSelectionSceneModel ModelForDefenseTeamRelicEquip(int relicTeamPosition) =>
        new(new DefenderRelicSelection { Position = relicTeamPosition });

    /// <param name="scrollAtPosition">Null for a free place.</param>
    public static TeamAddHeroSelectionSceneModel ModelForTeamScrollEquip(Scroll? scrollAtPosition, ScrollEquipUtil scrollUtil) =>
        new(new ScrollSelection(scrollAtPosition, scrollUtil) { Activity = scrollUtil.Activity });
}
