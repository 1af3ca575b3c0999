using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using Vantorial.Engine;

namespace QV;

/// <summary>The home of a guild war. Its button leads to the match, or to a result that the player hasn't seen yet.</summary>
public sealed class GuildWarOverviewController : SceneController<GuildWarOverviewModel>, IUpdate, IStaticLocalizer
{
    private const string NavigationItem = "guildWar/countdown", InfoButton = "map/infoButton",
        EditTeam = "editteam", Battle = "battle", DefendersPlace = "DefenderTeamGvgSetup";

    private static readonly LocalizedString
        GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT", "War Starts: {0}"),
        GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT", "War Ends: {0}"),
        GUILD_WAR_OVERVIEW_NAVBAR_ENDED = LocalizedString.Create("GUILD_WAR_OVERVIEW_NAVBAR_ENDED", "War Ended"),
        GUILD_WAR_OVERVIEW_TIME_LEFT = LocalizedString.Create("GUILD_WAR_OVERVIEW_TIME_LEFT", "{0} left"),
        GUILD_WAR_OVERVIEW_NEXT = LocalizedString.Create("GUILD_WAR_OVERVIEW_NEXT", "Next battle {0}"),
        GUILD_WAR_OVERVIEW_CURTAIN = LocalizedString.Create("GUILD_WAR_OVERVIEW_CURTAIN", "Curtain!"),
        GUILD_WAR_OVERVIEW_WON = LocalizedString.Create("GUILD_WAR_OVERVIEW_WON", "Won {0:N0} : {1:N0}"),
        GUILD_WAR_OVERVIEW_LOST = LocalizedString.Create("GUILD_WAR_OVERVIEW_LOST", "Lost {0:N0} : {1:N0}"),
        GUILD_WAR_OVERVIEW_DRAW = LocalizedString.Create("GUILD_WAR_OVERVIEW_DRAW", "Draw {0:N0} : {1:N0}");

    private const float EmblemWay = 100, CountSeconds = 0.4f;

    private static readonly TimeSpan LastHour = TimeSpan.FromHours(1);

    private NavigationBarSubtitleCountdown? _season;
    private GuildWarInfo? _shown;
    private DateTime _nextChange;
    private bool _isTooSmall;
    private string? _requestedMatch;

    /// <summary>The views of the season above the score, as the configuration describes them.</summary>
    private List<GuildWarActivityView> _widgets = [];

    /// <summary>The sections of the page.</summary>
    [Set] public required SceneObject Sections { get; init; }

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

    /// <summary>Defenders who stand beside the emblem.</summary>
    [Set] public required Figure[] WaitingFigures { get; init; }

    /// <summary>Swings in the last hour of a match.</summary>
    [Set] public required SceneObject Sign { get; init; }
    [Set] public required CountdownTimerDisplay SignCountdown { get; init; }
    [Set] public required Label SignText { get; init; }

    [Set] public required GuildWarButton WarButton { get; init; }

    /// <summary>From left to right. The player's guild is in the middle.</summary>
    [Set] public required GuildWarPlaceView[] PositionViews { get; init; }

    [Set] public required GuildWarDefenderCard[] Defenders { get; init; }
    [Set] public required Label DefendersPower { get; init; }

    /// <summary>Says who defends a player who has chosen nobody.</summary>
    [Set] public required SceneObject StrongestText { get; init; }
    [Set] public required DarkenButton EditTeamButton { get; init; }

    /// <summary>Opens the standings.</summary>
    [Set] public required DarkenButton AllGuildsButton { get; init; }

    /// <summary>Opens the result of the last match.</summary>
    [Set] public required DarkenButton LastBattle { get; init; }

    /// <summary>How that match ended, with the kills of both guilds.</summary>
    [Set] public required Label LastScore { get; init; }

    private static Player Player => ProfileManager.Player;
    private static DateTime Now => ServerTimeManager.Instance.GetUTC();

    public override IEnumerator CreateDebugSceneModel(Action<SceneModel> callback)
    {
        yield return GuildWarSample.JoinMatch();
        callback(new GuildWarOverviewModel(ConfigManager.Data.GuildWarActivities.GetAt(0).Key));
    }

    public override IEnumerator SetupAssetDependencies()
    {
        if (Model.GuildWarActivity.WidgetsHeaderAssetId is not { Length: > 0 } header) yield break;
        AssetLoader.AddSync<ObjectTemplate>(ConfigManager.Data.Assets[header]);
        TemplateUtilities.PrefetchAssets(AssetLoader, Model.GuildWarActivity.WidgetsHeaderTemplatePrefetch);
    }

    public override IEnumerator SetupLayout()
    {
        AudioManager.Instance.PlayNonBattleMusic(fade: false);
        if (PollingManager.Instance.GetPollingModule<GuildWarMatchPoll>() is { } poll) poll.MatchDetails = null;
        NavigationBar.SetupNavigationItems(_ => BackButtonCallback(), "");
        _season = NavigationBar.MiddleContainer.Make(NavigationItem).Need<NavigationBarSubtitleCountdown>();
        _season.Title.Text = $"{Model.GuildWarActivity.Display}";
        if (Model.GuildWarActivity.InfoSceneLocation is { Length: > 0 } info)
            NavigationBar.RightContainer.Make(InfoButton).Need<DarkenButton>().Setup(_ =>
            {
                if (NavigationUtil.ModelForSceneLocation(info) is { } page) NavigationUtil.Open(page);
            }, null, "info");
        WarButton.Button.Setup(_ => OnWarPressed(), null, Battle);
        EditTeamButton.Setup(_ => SceneManager.Instance.PushScene(NavigationUtil.Need($"{DefendersPlace}/{Model.GuildWarActivity.GuildWarActivityId}")), null,
            EditTeam);
        AllGuildsButton.Setup(_ => SceneManager.Instance.PushScene(GuildWarUtils.ModelForStandings(Model.GuildWarActivity)), null, "allguilds");
        ShowDefenders();
        if (Model.GuildWarActivity.WidgetsHeaderAssetId is { Length: > 0 } header)
        {
            var widgets = AssetLoader.NeedAsset<ObjectTemplate>(header).Make(Sections);
            widgets.SiblingIndex = 0;
            _widgets = widgets.GetAllBelow<GuildWarActivityView>(inactiveToo: true);
        }
        Show();
        yield break;
    }

    /// <summary>The emblems drop in, and the kills count up while the mark runs along the rope.</summary>
    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (Score.Active && _shown?.CurrentMatch is { } match)
        {
            OurEmblem.Object.SlideFrom(new(0, EmblemWay));
            TheirEmblem.Object.SlideFrom(new(0, EmblemWay));
            this.Count(0, 1, CountSeconds, part => ShowKills((int)(match.MyGuildKillCount * part), (int)(match.EnemyGuildKillCount * part)), Ease.Out);
        }
        else WaitingEmblem.Object.SlideFrom(new(0, EmblemWay));
        yield break;
    }

    /// <summary>The profile changes with every kill, and the time changes the rest.</summary>
    public void Update()
    {
        if (_season.IsAlive() && !Model.IsOver && (_shown != Model.GuildWarInfo || Now >= _nextChange || _isTooSmall != GuildWarUtils.IsGuildTooSmall)) Show();
    }

    public override void ControllerDidDisappear()
    {
        foreach (var card in Defenders) card.Recycle();
    }

    private void Show()
    {
        (_shown, _isTooSmall) = (Model.GuildWarInfo, GuildWarUtils.IsGuildTooSmall);
        var match = _shown?.CurrentMatch is { } current && Now >= current.StartTime.ToDateTime() && Now < current.EndTime.ToDateTime() ? current : null;
        var next = match?.EndTime.ToDateTime() ?? GuildWarUtils.StartOfNextMatch(_shown) ?? DateTime.MaxValue;
        _nextChange = next > Now ? next : DateTime.MaxValue;
        ShowScore(match);
        ShowSign(match, next);
        WarButton.Setup(_shown);
        ShowSeason();
        foreach (var widget in _widgets) widget.Setup(Model.GuildWarActivity, AssetLoader, Model.GuildWarActivity.WidgetsHeaderTemplateIds);
        ShowPlaces();
        // The page may have stayed open for longer than a match.
        if (Model.LastMatch?.GuildWarMatchId != _shown?.PreviousMatchId) (Model.LastMatch, LastScore.Text) = (null, "");
        ShowLastBattle();
        LastBattle.Setup(_ => SceneManager.Instance.PushScene(new GuildWarMatchResultModel(_shown!.ActivityId, _shown.PreviousMatchId) { IsSeen = true }));
        // The results come first.
        if (_shown is { PreviousMatchId: not "", PreviousMatchResultsViewed: true }) StartRoutine(ShowLastScore(_shown.PreviousMatchId));
    }

    /// <summary>Old matches are deleted on the server. Then there is nothing to show.</summary>
    private void ShowLastBattle() => LastBattle.Object.Active = _shown is { PreviousMatchId: not "" } && Model.LastMatch is not { OurResult: null };

    /// <summary>The profile contains only the id of the last match, so the server is asked once for the rest.</summary>
    private IEnumerator ShowLastScore(string matchId)
    {
        if (Model.LastMatch?.GuildWarMatchId != matchId)
        {
            if (_requestedMatch == matchId) yield break;
            (_requestedMatch, LastScore.Text) = (matchId, "");
            var match = new GuildWarMatchDetails(matchId, Model.GuildWarActivity);
            var response = ThriftServer.Instance.SendWithErrors(new GuildWarMatchDetailsRequest(matchId), muteError: true);
            yield return response;
            match.SetWithResponse(response.Payload);
            Model.LastMatch = match;
            ShowLastBattle();
        }
        if (Model.LastMatch is not { OurResult: not null } last) yield break;
        var outcome = last.IsWinner(GuildWarMatch.Side.Ours) ? GUILD_WAR_OVERVIEW_WON
            : last.IsWinner(GuildWarMatch.Side.Theirs) ? GUILD_WAR_OVERVIEW_LOST : GUILD_WAR_OVERVIEW_DRAW;
        LastScore.Text = outcome.Format(last.GetGuildKillCount(GuildWarMatch.Side.Ours), last.GetGuildKillCount(GuildWarMatch.Side.Theirs));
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
        ShowKills(match.MyGuildKillCount, match.EnemyGuildKillCount);
    }

    private void ShowKills(int ours, int theirs)
    {
        (OurKills.Text, TheirKills.Text) = (Util.Format("{0:N0}", ours), Util.Format("{0:N0}", theirs));
        var part = ours + theirs == 0 ? 0.5f : (float)ours / (ours + theirs);
        Rope.AnchorMax = Rope.AnchorMax with { X = part };
        (RopeMark.AnchorMin, RopeMark.AnchorMax) = (RopeMark.AnchorMin with { X = part }, RopeMark.AnchorMax with { X = part });
    }

    private void ShowSign(GuildWarMatch? match, DateTime next)
    {
        var isOver = _shown is null or { State: GuildWarInfoState.SeasonEnded };
        Sign.Active = isOver || match is not null || !_isTooSmall;
        (SignCountdown.Object.Active, SignText.Object.Active) = (!isOver, isOver);
        SignText.Text = $"{GUILD_WAR_OVERVIEW_CURTAIN}";
        SignCountdown.FormatString = $"{(match is null ? GUILD_WAR_OVERVIEW_NEXT : GUILD_WAR_OVERVIEW_TIME_LEFT)}";
        SignCountdown.SetupWithTargetDateTime(next);
        Sign.Need<ClipPlayer>().Enabled = match is not null && next - Now < LastHour;
    }

    private void ShowSeason()
    {
        if (_shown?.State == GuildWarInfoState.NotStarted) Count(GUILD_WAR_OVERVIEW_NAVBAR_PREVIEW_FORMAT, _shown.ExpectedNextMatchTime.ToDateTime());
        else if (_shown?.State == GuildWarInfoState.MatchReady
            && UnlockUtils.GetEventInfo(Model.GuildWarActivity.EventIds, EventPhases.Main, false) is { } season)
            Count(GUILD_WAR_OVERVIEW_NAVBAR_MAIN_FORMAT, season.EndTime);
        else
        {
            _season!.SubtitleCountdown.Enabled = false;
            _season.Subtitle.Text = $"{GUILD_WAR_OVERVIEW_NAVBAR_ENDED}";
        }

        void Count(LocalizedString format, DateTime time)
        {
            (_season!.SubtitleCountdown.Enabled, _season.SubtitleCountdown.FormatString) = (true, $"{format}");
            _season.SubtitleCountdown.SetupWithTargetDateTime(time);
        }
    }

    private void ShowPlaces()
    {
        var (activity, positions) = (Model.GuildWarActivity, _shown?.Positions ?? []);
        if (positions.Count == 0)
        {
            foreach (var view in PositionViews) view.Setup(activity, -1, null);
            PositionViews[1].Setup(activity, -1, new(-1) { GuildInfo = Player.GuildInfo! });
            return;
        }
        foreach (var (view, place) in PositionViews.Zip(GuildWarUtils.ArrangePlaces(positions, Player.GuildInfo?.GuildId ?? "")))
            view.Setup(activity, place, positions.GetValueOrDefault(place));
    }

    private void ShowDefenders()
    {
        var team = Player.GuildWarDefenderTeamInfo;
        foreach (var (place, card) in Defenders.Index())
            card.Setup(team?.AsProfileHeroList.ElementAtOrDefault(place), team?.AsNonNullRelics ?? [], isKilled: false, pressed: null);
        foreach (var (place, figure) in WaitingFigures.Index())
        {
            var hero = team?.AsNonNullHeroes.ElementAtOrDefault(place)?.HeroAsset;
            figure.Object.Active = hero is not null;
            if (hero is not null) figure.Object.Need<AsyncSkeleton>().Setup(hero.BundleId, hero.GetAnimAssetPath(), AssetType.HeroAnimated);
        }
        var isChosen = team is { AsNonNullHeroes.Count: > 0 };
        DefendersPower.Text = isChosen ? LocalizedCardStrings.POWER_FORMAT_NOPRECISION_METRIC.Format(team!.PowerLevel) : "";
        StrongestText.Active = !isChosen;
    }

    private void OnWarPressed()
    {
        if (GuildWarUtils.ModelForUnviewedResult(Model.GuildWarActivity.GuildWarActivityId) is { } result) SceneManager.Instance.PushScene(result);
        else if (_shown?.CurrentMatch is { } match) SceneManager.Instance.PushScene(GuildWarPlayerListModel.GoToCurrentMatch(match));
    }
}
