using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows a player's defenders above the own team, and begins the attack.</summary>
public sealed class GuildWarEnemyDetailsController : SceneController<GuildWarEnemyDetailsModel>, IUpdate, IStaticLocalizer
{
    private const string AttacksTemplate = "guildWar/attacks", Battle = "battle";
    private const float HalfSeconds = 0.2f, CardDelay = 0.04f, TabsHeight = 54;

    private static readonly LocalizedString
        GUILDWAR_ENEMYDETAILS_CHOOSEYOURTEAM = LocalizedString.Create("GUILDWAR_ENEMYDETAILS_CHOOSEYOURTEAM", "CHOOSE YOUR TEAM"),
        GUILDWAR_ENEMYDETAILS_GUARDIANTEAM = LocalizedString.Create("GUILDWAR_ENEMYDETAILS_GUARDIANTEAM", "DEFENDERS"),
        GUILD_WAR_WAR_TEAM = LocalizedString.Create("GUILD_WAR_WAR_TEAM", "War Team"),
        GUILD_WAR_TEAM_INTEL_TITLE = LocalizedString.Create("GUILD_WAR_TEAM_INTEL_TITLE", "War Preparation"),
        GUILDWAR_ENEMYDETAILS_ATTACK = LocalizedString.Create("GUILDWAR_ENEMYDETAILS_ATTACK", "ATTACK"),
        GUILDWAR_ENEMYDETAILS_UNDERATTACK = LocalizedString.Create("GUILDWAR_ENEMYDETAILS_UNDERATTACK", "UNDER ATTACK"),
        GUILDWAR_ENEMYDETAILS_KILLED = LocalizedString.Create("GUILDWAR_ENEMYDETAILS_KILLED", "KILLED"),
        PRACTICE_SKIRMISH = LocalizedString.Create("PRACTICE_SKIRMISH", "PRACTICE SKIRMISH");

    private readonly List<GuildWarEnemySkillView> _skills = [];
    private (GuildWarEnemyDetailsModel.Target, int)? _shown;

    /// <summary>
    /// The bar of this screen. The selected tab is part of the bar's context, so <see cref="SceneController{T}.NavigationBar"/> returns the spare bar
    /// after a change of tabs.
    /// </summary>
    private NavigationBar _bar = null!;

    [Set] public required DarkenButton MatchUpTab { get; init; }
    [Set] public required DarkenButton IntelTab { get; init; }

    /// <summary>Mark the selected tab.</summary>
    [Set] public required SceneObject MatchUpMark { get; init; }
    [Set] public required SceneObject IntelMark { get; init; }

    [Set] public required SceneObject MatchUp { get; init; }
    [Set] public required SceneObject Intel { get; init; }

    [Set] public required SceneObject Enemy { get; init; }
    [Set] public required AsyncImage Emblem { get; init; }
    [Set] public required Label EnemyName { get; init; }
    [Set] public required Label EnemyTag { get; init; }
    [Set] public required Label EnemyPower { get; init; }
    [Set] public required Label EnemyLevel { get; init; }
    [Set] public required GuildWarDefenderCard[] Defenders { get; init; }
    [Set] public required GuildWarRelicRow Relics { get; init; }

    /// <summary>Takes the place of the own team where the player can't attack.</summary>
    [Set] public required SceneObject Stage { get; init; }

    /// <summary>The defenders who still stand, on the stage.</summary>
    [Set] public required AsyncSkeleton[] Figures { get; init; }

    /// <summary>Between the halves.</summary>
    [Set] public required SceneObject Versus { get; init; }
    [Set] public required SceneObject VersusSign { get; init; }

    [Set] public required SceneObject OwnHalf { get; init; }

    /// <summary>Behind the own team.</summary>
    [Set] public required SceneObject OwnGround { get; init; }
    [Set] public required TeamPanel Team { get; init; }
    [Set] public required DarkenButton BattleButton { get; init; }
    [Set] public required Label BattleButtonLabel { get; init; }

    /// <summary>What an attack costs.</summary>
    [Set] public required SceneObject BattleButtonAmount { get; init; }
    [Set] public required AsyncImage BattleButtonImage { get; init; }

    /// <summary>Behind the button, above the list of the second tab.</summary>
    [Set] public required SceneObject BattleButtonShade { get; init; }

    /// <summary>The own team. Hidden where the player can't attack.</summary>
    [Set] public required GuildWarTeamIntel TeamIntel { get; init; }

    /// <summary>Everything about the own team.</summary>
    [Set] public required SceneObject[] OwnSections { get; init; }

    [Set] public required SceneObject SkillsHead { get; init; }

    /// <summary>Contains a row for each defender.</summary>
    [Set] public required SceneObject Skills { get; init; }
    [Set] public required string SkillTemplate { get; init; }

    private static TeamUtil Teams => TeamUtil.Instance;

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        GuildWarMatchDetails match = null!;
        yield return GuildWarSample.LoadMatch(loaded => match = loaded);
        var enemy = match.TheirPlayers.First(static player => player.IsAvailableForAttack);
        callback(GuildWarEnemyDetailsModel.ModelForGuildWar(enemy.SocialBasicInfo.GamerId, match, currentMatch: true,
            new(ProfileManager.Player, match.GuildWarActivity)));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        var model = Model;
        _bar = NavigationBar;
        if (model.IsYourTeamIntel)
            foreach (var label in MatchUpTab.Object.GetAllBelow<Label>(inactiveToo: true)) label.Text = $"{GUILD_WAR_WAR_TEAM}".ToCapitals();
        MatchUpTab.Setup(_ => ChangeTo(GuildWarEnemyDetailsModel.Segment.MatchUp));
        IntelTab.Setup(_ => ChangeTo(GuildWarEnemyDetailsModel.Segment.TeamIntel));
        BattleButton.Setup(_ => StartRoutine(Attack()), null, Battle);
        Team.TeamShown += OnTeamShown;
        model.ScrollUtil.CleanseScrolls();
        Team.HidesScrolls = model.IsPracticeMode;
        Team.Setup(model.SituationProvider, model.ScrollUtil, helper: null, model.Activity);
        Enemy.Active = !model.IsYourTeamIntel;
        // Alone, the own team stands below the tabs.
        if (model.IsYourTeamIntel)
            (OwnHalf.Rect.AnchorMax, OwnHalf.Rect.SizeDelta, OwnHalf.Rect.AnchoredPosition) = (Vector2.One, new(0, -TabsHeight), new(0, -TabsHeight / 2));
        Show();
        // The team appears in the next frame, which it can't do while the other tab hides it.
        while (Team.Object.Active && Team.TeamView.PagingIndicator.SelectedPage < 0) yield return null;
        Select(model.SelectedSegment);
    }

    /// <summary>The halves slide in from above and below, and the cards pop up from the middle outwards.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (Model.SelectedSegment != GuildWarEnemyDetailsModel.Segment.MatchUp) yield break;
        Enemy.SlideFrom(new(0, Enemy.Rect.Height));
        OwnHalf.SlideFrom(new(0, -OwnHalf.Rect.Height));
        BattleButton.Object.SlideFrom(new(0, -OwnHalf.Rect.Height));
        VersusSign.PopUp(HalfSeconds);
        foreach (var (place, card) in Defenders.Index()) card.Object.PopUp(HalfSeconds + Math.Abs(place - Defenders.Length / 2) * CardDelay);
    }

    /// <summary>Others attack the same player, and their kills count.</summary>
    public void Update()
    {
        if (_shown is { } shown && shown != State) Show();
    }

    public override IEnumerator ControllerWillDisappear() => Team.KeepChoice();

    public override void ControllerDidDisappear()
    {
        _shown = null;
        Team.Recycle();
        foreach (var card in Defenders) card.Recycle();
    }

    public override IEnumerator ModalWillDisappear(IModalController modal)
    {
        Team.ModalWillDisappear(modal);
        yield break;
    }

    private (GuildWarEnemyDetailsModel.Target, int) State => (Model.TargetState, Model.EnemyPlayer?.GetKilledCount() ?? 0);

    private void Show()
    {
        _shown = State;
        var (model, enemy) = (Model, Model.EnemyPlayer);
        var isOwnTeamShown = model.ShowsTeamSelection || model.IsYourTeamIntel;
        ShowTitle();
        (Team.Object.Active, OwnGround.Active, Versus.Active) = (isOwnTeamShown, isOwnTeamShown, model.ShowsTeamSelection);
        if (enemy is not null && !model.IsYourTeamIntel)
        {
            foreach (var hero in enemy.Heroes) hero.ConfigureForPvpActivity(model.Activity, enemy.Relics, useAttackerIcons: false, enemy.Heroes);
            var side = model.MatchDetails?.IsOnSameTeam(model.EnemyGamerId, Profile.GuildWarMatch.Side.Theirs) == true
                ? Profile.GuildWarMatch.Side.Theirs
                : Profile.GuildWarMatch.Side.Ours;
            Emblem.Object.Active = model.MatchDetails is not null;
            Emblem.ShowEmblem(model.MatchDetails?.GetGuildInfo(side));
            EnemyName.Text = enemy.SocialBasicInfo.Display;
            EnemyTag.Text = enemy.SocialBasicInfo.GuildBasicInfo is { } guild ? $"[{guild.DisplayTag}]" : "";
            EnemyLevel.Text = enemy.SocialBasicInfo.LevelDisplay(ConfigManager.Data);
            EnemyPower.Text = LocalizedCardStrings.POWER_FORMAT_NOPRECISION_METRIC.Format(enemy.DefenseTeamPower);
            foreach (var (place, card) in Defenders.Index())
            {
                var (hero, isKilled) = enemy.GetDefender(place);
                card.Setup(hero, enemy.Relics, isKilled, hero is null
                    ? null
                    : () => SceneManager.Instance.PushScene(new HeroDetailsSceneModel
                    {
                        Heroes = [.. enemy.Heroes], HeroIndex = enemy.Heroes.IndexOf(hero), OwnedHeroes = false, DisablePagingIndicator = false,
                        IsDefenseTeam = true, ShowFullDetails = true,
                    }));
            }
            Relics.Setup(enemy.Relics);
        }
        ShowFigures(isOwnTeamShown ? null : enemy);
        if (Team.HidesScrolls || !model.ShowsTeamSelection) CenterBattleButton();
        ShowBattleButton();
        ShowSkills();
        if (!isOwnTeamShown) ShowOwnTeam();
    }

    /// <summary>The player can't choose a team any more when others have defeated the opponent, or the match has ended.</summary>
    private void ShowTitle()
    {
        var model = Model;
        var title = model.IsPracticeMode ? PRACTICE_SKIRMISH : model.IsYourTeamIntel ? GUILD_WAR_TEAM_INTEL_TITLE
            : model.ShowsTeamSelection ? GUILDWAR_ENEMYDETAILS_CHOOSEYOURTEAM : GUILDWAR_ENEMYDETAILS_GUARDIANTEAM;
        _bar.SetupNavigationItems(_ => BackButtonCallback(), $"{title}");
        _bar.RemoveViews();
        if (model is not { ShowsTeamSelection: true, MatchDetails: { } match }) return;
        _bar.RightContainer.Make(AttacksTemplate).Need<GuildWarAttacks>().Show(match.GuildWarActivity, match.GetMyRemainingAttacks());
        BattleButtonImage.Setup(ConfigManager.Data.Assets.GetValueOrDefault(match.GuildWarActivity.AttackImageAssetId));
    }

    private void ShowFigures(GuildWarPlayerInfo? player)
    {
        Stage.Active = player is not null;
        foreach (var (place, figure) in Figures.Index())
        {
            var art = player?.GetDefender(place) is (Profile.Hero hero, false) ? hero.HeroAsset : null;
            figure.Object.Active = art is not null;
            if (art is not null) figure.Setup(art.BundleId, art.GetAnimAssetPath(), AssetType.HeroAnimated);
        }
    }

    private void OnTeamShown()
    {
        ShowBattleButton();
        ShowSkills();
        ShowOwnTeam();
    }

    /// <summary>The rows are created when the tab is opened. A locked team has none.</summary>
    private void ShowOwnTeam()
    {
        var team = Model.ShowsTeamSelection || Model.IsYourTeamIntel ? Team.Team : null;
        foreach (var section in OwnSections) section.Active = team is not null;
        SkillsHead.Active = !Model.IsYourTeamIntel;
        IntelTab.Disabled = Model.IsYourTeamIntel && team is null;
        if (Intel.Active && team is not null) TeamIntel.Setup(team, Model.ScrollUtil.Scrolls, Model.SituationProvider);
    }

    /// <summary>Moves the button to the middle if there are no scrolls beside it.</summary>
    private void CenterBattleButton()
    {
        var (rect, bottom) = (BattleButton.Object.Rect, new Vector2(0.5f, 0));
        (rect.AnchorMin, rect.AnchorMax, rect.AnchoredPosition) = (bottom, bottom, rect.AnchoredPosition with { X = 0 });
    }

    private void ShowBattleButton()
    {
        var (model, state) = (Model, Model.TargetState);
        BattleButton.Object.Active = BattleButtonShade.Active = model.ShowsBattleButton;
        BattleButtonLabel.Text = $"{state switch
        {
            GuildWarEnemyDetailsModel.Target.UnderAttack => GUILDWAR_ENEMYDETAILS_UNDERATTACK,
            GuildWarEnemyDetailsModel.Target.Defeated => GUILDWAR_ENEMYDETAILS_KILLED,
            _ => GUILDWAR_ENEMYDETAILS_ATTACK,
        }}";
        BattleButtonAmount.Active = !model.IsPracticeMode && state == GuildWarEnemyDetailsModel.Target.Available;
        BattleButton.Disabled = Team.Team is null || !Team.HasHeroes || state != GuildWarEnemyDetailsModel.Target.Available
            || model.MatchDetails?.GetMyRemainingAttacks() == 0;
    }

    /// <summary>Shows what the defenders can do, and who of the team counters it.</summary>
    private void ShowSkills()
    {
        if (Model is not { IsYourTeamIntel: false, EnemyPlayer: { } enemy }) return;
        var team = Model.ShowsTeamSelection ? Team.Team?.GetEquippedHeroes(ProfileManager.Player.Heroes ?? []) : null;
        while (_skills.Count < enemy.Heroes.Count) _skills.Add(Skills.Make(SkillTemplate).Need<GuildWarEnemySkillView>());
        foreach (var (place, hero) in enemy.Heroes.Index()) _skills[place].Setup(hero, enemy.Relics, team, enemy.HeroesKilled[place]);
    }

    private void ChangeTo(GuildWarEnemyDetailsModel.Segment segment)
    {
        if (segment == Model.SelectedSegment)
        {
            SceneManager.Instance.ScrollToTop();
            return;
        }
        SaveScrollPosition();
        Select(segment);
        if (segment == GuildWarEnemyDetailsModel.Segment.TeamIntel && Model.IntelTeam != Team.SelectedPage)
            (Model.IntelTeam, Model.VerticalNormalizedPosition) = (Team.SelectedPage, 1);
        ScrollToSavedPosition();
        Model.LogAnalyticsScreenView();
    }

    private void Select(GuildWarEnemyDetailsModel.Segment segment)
    {
        Model.SelectedSegment = segment;
        var isMatchUp = segment == GuildWarEnemyDetailsModel.Segment.MatchUp;
        MatchUp.Active = isMatchUp;
        MatchUpMark.Active = isMatchUp;
        Intel.Active = !isMatchUp;
        IntelMark.Active = !isMatchUp;
        ShowOwnTeam();
    }

    private IEnumerator Attack()
    {
        if (Team.Team is null || Model is not { EnemyPlayer: { } enemy } model) yield break;
        var (group, team) = (Team.GroupIndex, Team.SelectedPage);
        // Send pending team changes first, since the server uses its own copy of the team.
        if (Teams.SyncServerIfNeeded() is { } sync)
        {
            yield return sync.Blocking();
            if (sync.Payload is null) yield break;
        }
        Teams.SetTeamGroupForSituation(group, team, model.SituationProvider, sync: false);
        SceneManager.Instance.PushScene(model.MatchDetails is { } match
            ? BattleSceneModel.CreateGuildWarModel(match, enemy, group, team, model.ScrollUtil.Scrolls)
            : BattleSceneModel.CreatePracticeModel(enemy, model.EnemyGamerId, group, team, scrollsList: null));
    }
}
