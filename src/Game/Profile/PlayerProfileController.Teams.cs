using QV.Profile;

namespace QV;

// The player's teams, and in front of them the defenders in guild wars.
public sealed partial class PlayerProfileController
{
    /// <summary>Tells the screen of the defenders where the player comes from.</summary>
    private const string DefendersPlace = "DefenderTeamGvgSetup/player-profile";

    private ScrollableTeamView TeamView => CollectionSectionView.ScrollableTeamView;
    private int TeamIndex => TeamView.SelectedPage - CollectionSectionView.TeamIndexOffset;

    private void SetupTeams()
    {
        var (model, defenders) = (Model, DefendersOf(Player));
        if (model.IsFirstSetup) (model.TeamIndex, model.IsFirstSetup) = (defenders is null ? 0 : 1, false);
        RecycleTeams();
        TeamView.HeroCardPressed += OnTeamHeroCardPressed;
        TeamView.HeroCardLongPressed += OnTeamHeroCardLongPressed;
        TeamView.RelicCardPressed += OnTeamRelicCardPressed;
        TeamView.RelicCardLongPressed += OnTeamRelicCardLongPressed;
        CollectionSectionView.CollectionButton.Setup(_ => OnViewCollectionPressed());
        CollectionSectionView.PracticeModeButton.Setup(_ => OnPracticeModePressed());
        CollectionSectionView.Setup(Player, model.TeamGroupIndex, model.TeamIndex, defenders);
    }

    private void RecycleTeams()
    {
        TeamView.HeroCardPressed -= OnTeamHeroCardPressed;
        TeamView.HeroCardLongPressed -= OnTeamHeroCardLongPressed;
        TeamView.RelicCardPressed -= OnTeamRelicCardPressed;
        TeamView.RelicCardLongPressed -= OnTeamRelicCardLongPressed;
        TeamView.Recycle();
    }

    /// <summary>Returns the defenders as a team, or null if there are none. Free slots come last, as on the page of the defenders.</summary>
    private static Team? DefendersOf(Player player)
    {
        var settings = ConfigManager.Data.PracticeBattleSettings;
        if (settings.Disable || player.GuildWarDefenderTeamInfo is not { EmptyHeroes: false } defenders) return null;
        // Defenders are stored from left to right, and teams with the leader first.
        var heroes = Enumerable.Repeat(ProfileConstants.EmptyString, Team.HeroCount).ToList();
        foreach (var (slot, hero) in TeamHeroCardView.Order.Zip(defenders.AsNonNullHeroes)) heroes[slot] = hero.HeroId;
        List<string> relics = [.. defenders.AsNonNullRelics.Select(static relic => relic.RelicId)];
        return new(0, $"{settings.GuildWarDefenderTeamDisplay}", heroes, relics) { DefenderTeam = true };
    }

    private void OnTeamHeroCardPressed(string? heroId, int slot)
    {
        if (CollectionSectionView.ShownTeam is not { } team) return;
        if (EditDefenders()) return;
        if (heroId is null)
        {
            if (Model.IsYou) Open(TeamAddHeroSelectionSceneModel.ModelForTeamHeroEquip(TeamView.TeamGroupIndex, TeamIndex, slot), slot);
            return;
        }
        var heroes = TeamHeroCardView.InOrder(team, Player.Heroes).ToArray();
        var index = Math.Max(0, Array.FindIndex(heroes, hero => hero.HeroId == heroId));
        Open(new HeroDetailsSceneModel
        {
            Heroes = heroes, HeroIndex = index, TeamGroupIndex = TeamView.TeamGroupIndex, TeamIndex = TeamIndex,
            DisablePagingIndicator = false, ShowFullDetails = true, OwnedHeroes = Model.IsYou,
            ButtonLayout = Model.IsYou
                ? HeroDetailsSceneModel.DefaultButtonLayout | HeroDetailsSceneModel.TeamButtonLayout
                : HeroDetailsButtonLayout.ViewAllSkins,
        }, slot, heroes[index].ConfigHeroId);
    }

    private void OnTeamRelicCardPressed(string? relicId, int slot)
    {
        if (CollectionSectionView.ShownTeam is not { } team) return;
        if (EditDefenders()) return;
        if (relicId is null)
        {
            if (Model.IsYou) Open(TeamAddHeroSelectionSceneModel.ModelForTeamRelicEquip(TeamView.TeamGroupIndex, TeamIndex, slot), slot);
            return;
        }
        if (Model.IsYou) Screens.PushScene(RelicDetailsSceneModel.ForTeam(TeamView.TeamGroupIndex, TeamIndex, slot));
        else Screens.PushScene(CardPages.Relics(team.GetEquippedRelics(Player.Relics!), Player.Relics![relicId], static (relics, index) =>
            new() { Relics = relics, RelicIndex = index, IsOwned = false, DisablePagingIndicator = false }));
    }

    private void OnTeamHeroCardLongPressed(string? heroId, int slot)
    {
        if (!Model.IsYou) OnTeamHeroCardPressed(heroId, slot);
        else Exchange(TeamCardSwapModel.SwapMode.Hero, heroId, slot);
    }

    private void OnTeamRelicCardLongPressed(string? relicId, int slot)
    {
        if (!Model.IsYou) OnTeamRelicCardPressed(relicId, slot);
        else Exchange(TeamCardSwapModel.SwapMode.Relic, relicId, slot);
    }

    private void Exchange(TeamCardSwapModel.SwapMode mode, string? id, int slot)
    {
        if (CollectionSectionView.ShownTeam is null || EditDefenders()) return;
        // The screen opens with the default team.
        (UIPreferences.Instance.DefaultTeamGroupIndex, UIPreferences.Instance.DefaultTeamIndex) = (TeamView.TeamGroupIndex, TeamIndex);
        Screens.PushScene(new TeamCardSwapModel(mode, slot, id));
    }

    /// <summary>Opens the player's own defenders, if their page is shown.</summary>
    private bool EditDefenders()
    {
        if (!Model.IsYou || !CollectionSectionView.ShowsDefenders) return false;
        Screens.PushScene(NavigationUtil.Need(DefendersPlace));
        return true;
    }

    /// <summary>Opens the choice of a team for a battle against the defenders.</summary>
    private void OnPracticeModePressed()
    {
        if (!CollectionSectionView.ShowsDefenders
            || Player.GuildWarDefenderTeamInfo is not { } defenders
            || Player.GetSocialBasicInfo() is not { } card) return;
        LogPress(Scene.GuildWarEnemyDetails);
        var heroes = defenders.AsNonNullHeroes;
        Screens.PushScene(
            GuildWarEnemyDetailsModel.ModelForPracticeBattle(new(card, heroes, [.. heroes.Select(static _ => false)], 0, 0, defenders.AsNonNullRelics)));
    }

    private static void Open(SceneModel model, int slot, string toInfo = "")
    {
        Analytics.Instance.NavigationButtonPress($"{Scene.PlayerProfile}", $"TeamViewTap|{slot}", $"{model.Scene}", toInfo);
        Screens.PushScene(model);
    }
}
