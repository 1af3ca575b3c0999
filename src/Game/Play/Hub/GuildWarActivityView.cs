using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>
/// A season of wars between guilds, with what the player's guild does in it. "guildwar.unlockrank" is the rank that guilds need, so that a locked
/// season can name it. Wars need no subscription: "guildwar.vip.available" is set and "guildwar.vip.locked" isn't, as for other activities
/// without such a condition, so that all kinds can share a template.
/// </summary>
public sealed class GuildWarActivityView() : ActivityView<GuildWarActivity>("guildwar"), IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_WAR_SEASON_STARTS_FORMAT = LocalizedString.Create("GUILD_WAR_SEASON_STARTS_FORMAT", "War Starts {0}"),
        GUILD_WAR_MATCH_ACTIVE_FORMAT = LocalizedString.Create("GUILD_WAR_MATCH_ACTIVE_FORMAT", "Battle with {0}"),
        GUILD_WAR_NEXT_MATCH_FORMAT = LocalizedString.Create("GUILD_WAR_NEXT_WAR_FORMAT", "Next Battle {0}"),
        GUILD_WAR_TOO_SMALL = LocalizedString.Create("GUILD_WAR_TOO_SMALL", "Five members needed"),
        GUILD_WAR_SEASON_RESULTS_VIEW = LocalizedString.Create("GUILD_WAR_SEASON_RESULTS_VIEW", "View Final Standings"),
        GUILD_WAR_SEASON_ENDS = LocalizedString.Create("GUILD_WAR_SEASON_ENDS", "War Over");

    protected override LocalizedString ClosedText => ActivityMapController.ACTIVITY_MAP_WAR_CLOSED;

    protected override void OnEnabled()
    {
        base.OnEnabled();
        ProfileManager.Instance.Updated += OnProfileUpdated;
    }

    protected override void OnDisabled()
    {
        ProfileManager.Instance.Updated -= OnProfileUpdated;
        base.OnDisabled();
    }

    /// <summary>Only the server knows when the next season is announced, and when the guild has grown.</summary>
    private void OnProfileUpdated(Player changes)
    {
        if (Model is not null && (changes.IsSet(nameof(changes.GuildWars)) || changes.IsSet(nameof(changes.GuildInfo)))) OnProfileRefresh();
    }

    private static DateTime Now => ServerTimeManager.Instance.GetUTC();

    protected override string IdOf(GuildWarActivity model) => model.GuildWarActivityId;
    protected override string DisplayOf(GuildWarActivity model) => $"{model.Display}";
    protected override Gate2? GateOf(GuildWarActivity model) => GateFor(model);

    protected override IEnumerable<ViewSymbol> OwnSymbols(GuildWarActivity? model, ActivityState? state) =>
        GuildWarSymbols.Of(model?.GuildWarInfo).Select(static symbol => new ViewSymbol(symbol.Type, $"guildwar.{symbol.Name}", symbol.Value));

    /// <summary>The tag of the opponents is their own text, so that its braces must not be taken for the time.</summary>
    protected override (string Format, DateTime? Until) Countdown(GuildWarActivity model, ActivityState state) => model.GuildWarInfo switch
    {
        null => ("", null),
        { State: GuildWarInfoState.SeasonEnded } info => ($"{(info.SeasonResultsViewed ? GUILD_WAR_SEASON_ENDS : GUILD_WAR_SEASON_RESULTS_VIEW)}", null),
        { CurrentMatch: { } match } when IsFought(match) =>
            ($"{GUILD_WAR_MATCH_ACTIVE_FORMAT.Format(match.EnemyGuild.DisplayTag.Replace("{", "{{").Replace("}", "}}"))} {{0}}", match.EndTime.ToDateTime()),
        _ when GuildWarUtils.IsGuildTooSmall => ($"{GUILD_WAR_TOO_SMALL}", null),
        { State: GuildWarInfoState.NotStarted } info => ($"{GUILD_WAR_SEASON_STARTS_FORMAT}", info.ExpectedNextMatchTime.ToDateTime()),
        { CurrentMatch: { } match } when Now < match.StartTime.ToDateTime() => ($"{GUILD_WAR_NEXT_MATCH_FORMAT}", match.StartTime.ToDateTime()),
        { } info => ($"{GUILD_WAR_NEXT_MATCH_FORMAT}", info.ExpectedNextMatchTime.ToDateTime()),
    };

    protected override bool IsTotemHidden(GuildWarActivity model, ActivityState state) => base.IsTotemHidden(model, state) || !GuildWarUtils.IsVisible(model);

    protected override bool IsTotemActive(GuildWarActivity model, ActivityState state) => model.GuildWarInfo switch
    {
        { State: GuildWarInfoState.SeasonEnded } info => !info.SeasonResultsViewed,
        { State: GuildWarInfoState.MatchReady, CurrentMatch: { } match } => IsFought(match),
        _ => false,
    };

    /// <summary>The season can be looked at between its matches too.</summary>
    protected override bool IsLit(GuildWarActivity model, ActivityState state) => state.IsAvailable;

    protected override ActivityStatus? OwnStatus(GuildWarActivity model)
    {
        var state = new ActivityState(GateOf(model));
        if (model.GuildWarInfo is not { } info || !state.IsAvailable) return null;
        var (format, until) = Countdown(model, state);
        var (isActive, hasResult) = (IsTotemActive(model, state), GuildWarUtils.GetUnviewedResult(info) is not null);
        return new(format, hasResult ? ActivityStatus.Reward : isActive ? ActivityStatus.Ends : until is null ? ActivityStatus.Closed : ActivityStatus.Starts,
            until, hasResult ? ActivityStatus.Marks.Reward : ActivityStatus.Marks.None);
    }

    protected override DateTime? NextChange(GuildWarActivity model)
    {
        if (model.GuildWarInfo is not { } info || !GuildWarUtils.IsVisible(model)) return null;
        if (info.State == GuildWarInfoState.SeasonEnded) return null;
        return (Countdown(model, new(GateOf(model))).Until ?? GuildWarUtils.StartOfNextMatch(info)) is { } next && next > Now ? next : Soon;
    }

    /// <summary>Hidden from players whose rank is too low for guilds.</summary>
    internal static Gate2 GateFor(GuildWarActivity activity)
    {
        var rank = ConfigManager.Data.GuildSettings.UnlockRank;
        return Gate2Helpers.AndGate(new() { Rank = new() { Show = rank, Unlock = rank } }, new() { Event = new(activity.EventIds, activity.EventPhases) });
    }

    private static bool IsFought(GuildWarMatch match) => Now >= match.StartTime.ToDateTime() && Now <= match.EndTime.ToDateTime();
}
