using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Leads to the current match of a season or to a result, or tells what the player is waiting for.</summary>
public sealed class GuildWarButton : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_WAR_OVERVIEW_BATTLENOW = LocalizedString.Create("GUILD_WAR_OVERVIEW_BATTLENOW", "BATTLE NOW!"),
        GUILD_WAR_OVERVIEW_WAITINGFORWAR = LocalizedString.Create("GUILD_WAR_OVERVIEW_WAITINGFORWAR", "WAR IS COMING"),
        GUILD_WAR_OVERVIEW_WAITINGFORBATTLE = LocalizedString.Create("GUILD_WAR_OVERVIEW_WAITINGFORBATTLE", "WAITING FOR BATTLE"),
        GUILD_WAR_OVERVIEW_VIEWRESULTS = LocalizedString.Create("GUILD_WAR_OVERVIEW_VIEWRESULTS", "VIEW RESULTS"),
        GUILD_WAR_OVERVIEW_WARENDED = LocalizedString.Create("GUILD_WAR_OVERVIEW_WARENDED", "WAR HAS ENDED"),
        GUILD_WAR_OVERVIEW_TOO_SMALL = LocalizedString.Create("GUILD_WAR_OVERVIEW_TOO_SMALL", "Five members needed");

    [Set] public required DarkenButton Button { get; init; }
    [Set] public required Label Title { get; init; }

    [Set] public required GuildWarAttacks Attacks { get; init; }

    /// <summary>The time until the next battle.</summary>
    [Set] public required CountdownTimerDisplay Countdown { get; init; }

    /// <param name="info">Null if the player has no season yet.</param>
    public void Setup(GuildWarInfo? info)
    {
        var now = ServerTimeManager.Instance.GetUTC();
        var (match, hasResult) = (info?.CurrentMatch, info is not null && GuildWarUtils.GetUnviewedResult(info) is not null);
        var next = GuildWarUtils.StartOfNextMatch(info);
        var isRunning = !hasResult && info?.State == GuildWarInfoState.MatchReady && match is not null && now >= match.StartTime.ToDateTime()
            && now < match.EndTime.ToDateTime();
        var isWaiting = !hasResult && !isRunning && info?.State == GuildWarInfoState.MatchReady;
        var title = hasResult ? GUILD_WAR_OVERVIEW_VIEWRESULTS
            : isRunning ? GUILD_WAR_OVERVIEW_BATTLENOW
            : info?.State == GuildWarInfoState.SeasonEnded ? GUILD_WAR_OVERVIEW_WARENDED
            : GuildWarUtils.IsGuildTooSmall ? GUILD_WAR_OVERVIEW_TOO_SMALL
            : isWaiting ? GUILD_WAR_OVERVIEW_WAITINGFORBATTLE : GUILD_WAR_OVERVIEW_WAITINGFORWAR;
        Title.Text = $"{title}";
        Button.Disabled = !hasResult && !isRunning;
        (Attacks.Object.Active, Countdown.Object.Active) = (isRunning, isWaiting && next > now && !GuildWarUtils.IsGuildTooSmall);
        if (isRunning) Attacks.Show(info!.ConfigActivity!, match!.MyPlayerBattlesRemaining);
        if (next is { } time) Countdown.SetupWithTargetDateTime(time);
    }
}
