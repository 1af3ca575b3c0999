using System.Collections;
using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The home of a guild war. Its button leads to the match, or to a result that the player hasn't seen yet.</summary>
public sealed class GuildWarOverviewController : SceneController<GuildWarOverviewModel>, IUpdate, IStaticLocalizer
{
    private const string NavigationItem = "guildWar/countdown", EditTeam = "editteam", Battle = "battle", DefendersPlace = "DefenderTeamGvgSetup";

    private static readonly LocalizedString
        GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT", "War Starts: {0}"),
        GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT", "War Ends: {0}"),
        GUILD_WAR_OVERVIEW_NAVBAR_ENDED = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_ENDED", "War Ended"),
        GUILD_WAR_OVERVIEW_BATTLENOW = LocalizedString.Create("GUILD_WAR_OVERVIEW_BATTLENOW", "BATTLE NOW!"),
        GUILD_WAR_OVERVIEW_WAITINGFORWAR = LocalizedString.Create("GUILD_WAR_OVERVIEW_WAITINGFORWAR", "WAR IS COMING"),
        GUILD_WAR_OVERVIEW_WAITINGFORBATTLE = LocalizedString.Create("GUILD_WAR_OVERVIEW_WAITINGFORBATTLE", "WAITING FOR BATTLE"),
        GUILD_WAR_OVERVIEW_VIEWRESULTS = LocalizedString.Create("GUILD_WAR_OVERVIEW_VIEWRESULTS", "VIEW RESULTS"),
        GUILD_WAR_OVERVIEW_WARENDED = LocalizedString.Create("GUILD_WAR_OVERVIEW_WARENDED", "WAR HAS ENDED"),
        GUILD_WAR_OVERVIEW_TIME_LEFT = LocalizedString.Create("GUILD_WAR_OVERVIEW_TIME_LEFT", "{0} left"),
        GUILD_WAR_OVERVIEW_NEXT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NEXT", "Next battle {0}"),
        GUILD_WAR_OVERVIEW_CURTAIN = LocalizedString.Create("GUILD_WAR_OVERVIEW_CURTAIN", "Curtain!"),
        GUILD_WAR_OVERVIEW_TOO_SMALL = LocalizedString.Create("GUILD_WAR_OVERVIEW_TOO_SMALL", "Guilds with five members or more are drawn.");

    private CountdownTimerDisplay? _season;
    private GuildWarInfo? _shown;
    private DateTime _nextChange;

    /// <summary>Both guilds with their kills. Hidden between matches.</summary>
    [Set] public required SceneObject Score { get; init; }

    [Set] public required AsyncImage OurEmblem { get; init; }
    [Set] public required AsyncImage TheirEmblem { get; init; }
    [Set] public required Label OurName { get; init; }
    [Set] public required Label TheirName { get; init; }
    [Set] public required Label OurKills { get; init; }
    [Set] public required Label TheirKills { get; init; }

    /// <summary>The own part of all kills, and the mark at its end.</summary>
    [Set] public required LayoutRect Rope { get; init; }
    [Set] public required LayoutRect RopeMark { get; init; }

    /// <summary>The own guild alone, between matches.</summary>
    [Set] public required SceneObject Waiting { get; init; }
    [Set] public required AsyncImage WaitingEmblem { get; init; }
    [Set] public required Label WaitingName { get; init; }

    [Set] public required CountdownTimerDisplay SignCountdown { get; init; }
    [Set] public required Label SignText { get; init; }

    [Set] public required DarkenButton WarButton { get; init; }
    [Set] public required Label WarButtonTitle { get; init; }

    /// <summary>The attacks that are left.</summary>
    [Set] public required SceneObject WarButtonSubPanel { get; init; }
    [Set] public required Label WarButtonSubtitle { get; init; }

    /// <summary>From left to right. The player's guild is in the middle.</summary>
    [Set] public required GuildWarPlaceView[] PositionViews { get; init; }

    [Set] public required GuildWarDefenderCard[] Defenders { get; init; }
    [Set] public required Label DefendersPower { get; init; }
    [Set] public required DarkenButton EditTeamButton { get; init; }

    /// <summary>Opens the result of the last match.</summary>
    [Set] public required DarkenButton LastBattle { get; init; }

    private static Player Player => ProfileManager.Player!;
    private static DateTime Now => ServerTimeManager.Instance.GetUTC();

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return GuildWarSample.JoinMatch();
        callback(new GuildWarOverviewModel(ConfigManager.Data.GuildWarActivities.GetAt(0).Key));
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (PollingManager.Instance.GetPollingModule<GuildWarMatchPoll>() is { } poll) poll.MatchDetails = null;
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), "");
        var item = NavigationBar.MiddleContainer.Make(NavigationItem);
        item.GetBelow<Label>(inactiveToo: true)!.Text = $"{Model!.GuildWarActivity.Display}";
        _season = item.GetBelow<CountdownTimerDisplay>(inactiveToo: true)!;
        WarButton.Setup(_ => OnWarPressed(), null, Battle);
        EditTeamButton.Setup(_ => SceneManager.Instance.PushScene(NavigationUtil.Need($"{DefendersPlace}/{Model.GuildWarActivity.GuildWarActivityId}")), null,
            EditTeam);
        ShowDefenders();
        Show();
        yield break;
    }

    /// <summary>The profile changes with every kill, and the time changes the rest.</summary>
    public void Update()
    {
        if (_season.IsAlive() && (_shown != Model!.GuildWarInfo || Now >= _nextChange)) Show();
    }

    public override void ControllerDidDisappear()
    {
        foreach (var card in Defenders) card.Recycle();
    }

    private void Show()
    {
        _shown = Model!.GuildWarInfo;
        var match = _shown?.CurrentMatch is { } current && Now >= current.StartTime.ToDateTime() && Now < current.EndTime.ToDateTime() ? current : null;
        var next = match?.EndTime.ToDateTime() ?? _shown?.ExpectedNextMatchTime.ToDateTime() ?? DateTime.MaxValue;
        _nextChange = next > Now ? next : DateTime.MaxValue;
        ShowScore(match);
        ShowSign(match, next);
        ShowButton(match);
        ShowSeason();
        ShowPlaces();
        LastBattle.Object.Active = _shown is { PreviousMatchId: not "" };
        LastBattle.Setup(_ => SceneManager.Instance.PushScene(new GuildWarMatchResultModel(_shown!.ActivityId, _shown.PreviousMatchId) { IsSeen = true }));
    }

    private void ShowScore(GuildWarMatch? match)
    {
        (Score.Active, Waiting.Active) = (match is not null, match is null);
        var own = match?.MyGuild ?? Player.GuildInfo;
        WaitingEmblem.ShowEmblem(own);
        WaitingName.Text = own?.Display ?? "";
        if (match is null) return;
        OurEmblem.ShowEmblem(match.MyGuild);
        TheirEmblem.ShowEmblem(match.EnemyGuild);
        (OurName.Text, TheirName.Text) = (match.MyGuild.Display, match.EnemyGuild.Display);
        var (ours, theirs) = (match.MyGuildKillCount, match.EnemyGuildKillCount);
        (OurKills.Text, TheirKills.Text) = (Util.Format("{0:N0}", ours), Util.Format("{0:N0}", theirs));
        var part = ours + theirs == 0 ? 0.5f : (float)ours / (ours + theirs);
        Rope.AnchorMax = Rope.AnchorMax with { X = part };
        (RopeMark.AnchorMin, RopeMark.AnchorMax) = (RopeMark.AnchorMin with { X = part }, RopeMark.AnchorMax with { X = part });
    }

    private void ShowSign(GuildWarMatch? match, DateTime next)
    {
        var isOver = _shown is null or { State: GuildWarInfoState.SeasonEnded };
        (SignCountdown.Object.Active, SignText.Object.Active) = (!isOver, isOver);
        SignText.Text = $"{GUILD_WAR_OVERVIEW_CURTAIN}";
        SignCountdown.FormatString = $"{(match is null ? GUILD_WAR_OVERVIEW_NEXT : GUILD_WAR_OVERVIEW_TIME_LEFT)}";
        SignCountdown.SetupWithTargetDateTime(next);
    }

    private void ShowButton(GuildWarMatch? match)
    {
        var hasResult = GuildWarUtils.ModelForUnviewedResult(Model!.GuildWarActivity.GuildWarActivityId) is not null;
        WarButtonTitle.Text = $"{(hasResult ? GUILD_WAR_OVERVIEW_VIEWRESULTS : match is not null ? GUILD_WAR_OVERVIEW_BATTLENOW : _shown?.State switch
        {
            GuildWarInfoState.MatchReady => Player.GuildMembers is { Count: < 5 } ? GUILD_WAR_OVERVIEW_TOO_SMALL : GUILD_WAR_OVERVIEW_WAITINGFORBATTLE,
            GuildWarInfoState.SeasonEnded => GUILD_WAR_OVERVIEW_WARENDED,
            _ => GUILD_WAR_OVERVIEW_WAITINGFORWAR,
        })}";
        WarButton.Disabled = !hasResult && match is null;
        WarButtonSubPanel.Active = !hasResult && match is not null;
        if (match is not null) WarButtonSubtitle.Text = Util.Format("{0}/{1}", match.MyPlayerBattlesRemaining, Model.GuildWarActivity.AttacksPerMatch);
    }

    private void ShowSeason()
    {
        if (_shown?.State == GuildWarInfoState.NotStarted) Count(GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT, _shown.ExpectedNextMatchTime.ToDateTime());
        else if (_shown?.State == GuildWarInfoState.MatchReady
            && UnlockUtils.GetEventInfo(Model!.GuildWarActivity.EventIds, EventPhases.Main, false) is { } season)
            Count(GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT, season.EndTime);
        else
        {
            _season!.Enabled = false;
            _season.Object.Need<Label>().Text = $"{GUILD_WAR_OVERVIEW_NAVBAR_ENDED}";
        }

        void Count(LocalizedString format, DateTime time)
        {
            (_season!.Enabled, _season.FormatString) = (true, $"{format}");
            _season.SetupWithTargetDateTime(time);
        }
    }

    private void ShowPlaces()
    {
        var positions = _shown?.Positions ?? [];
        if (positions.Count == 0)
        {
            foreach (var view in PositionViews) view.Setup(-1, null);
            PositionViews[1].Setup(-1, new(0) { GuildInfo = Player.GuildInfo! });
            return;
        }
        foreach (var (view, place) in PositionViews.Zip(GuildWarUtils.ArrangePlaces(positions, Player.GuildInfo?.GuildId ?? "")))
            view.Setup(place, positions.GetValueOrDefault(place));
    }

    private void ShowDefenders()
    {
        var team = Player.GuildWarDefenderTeamInfo;
        foreach (var (place, card) in Defenders.Index())
            card.Setup(team?.AsProfileHeroList.ElementAtOrDefault(place), team?.AsNonNullRelics ?? [], isKilled: false, pressed: null);
        DefendersPower.Text = Util.Format($"{LocalizedCardStrings.POWER_FORMAT_NOPRECISION_METRIC}", team?.PowerLevel ?? 0);
    }

    private void OnWarPressed()
    {
        if (GuildWarUtils.ModelForUnviewedResult(Model!.GuildWarActivity.GuildWarActivityId) is { } result) SceneManager.Instance.PushScene(result);
        else if (_shown?.CurrentMatch is { } match) SceneManager.Instance.PushScene(GuildWarPlayerListModel.GoToCurrentMatch(match));
    }
}
