using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Compares both guilds of a match.</summary>
public sealed class GuildWarMatchDetailsView : Component, IStaticLocalizer
{
    private static readonly LocalizedString
        GUILD_WAR_WAR_PREVIEW_FORMAT = LocalizedString.Create("GUILD_WAR_WAR_PREVIEW_FORMAT", "Battle Starts {0}"),
        GUILD_WAR_WAR_MAIN_FORMAT = LocalizedString.Create("GUILD_WAR_WAR_MAIN_FORMAT", "Battle Ends: {0}"),
        GUILD_WAR_WAR_RECAP_FORMAT = LocalizedString.Create("GUILD_WAR_WAR_RECAP_FORMAT", "Battle Ended");

    // Own values come first.
    [Set] public required AsyncImage[] Emblems { get; init; }
    [Set] public required Label[] Kills { get; init; }
    [Set] public required Label[] RemainingAttacks { get; init; }
    [Set] public required Label[] Defeated { get; init; }

    [Set] public CountdownTimerDisplay? Countdown { get; init; }

    public void Setup(GuildWarMatchDetails match)
    {
        foreach (var side in new[] { GuildWarMatch.Side.Ours, GuildWarMatch.Side.Theirs })
        {
            var players = match.GetPlayerList(side);
            Emblems[(int)side].ShowEmblem(match.GetGuildInfo(side));
            Kills[(int)side].Text = Format(match.GetGuildKillCount(side));
            RemainingAttacks[(int)side].Text = Format(match.GetRemainingAttacks(side));
            Defeated[(int)side].Text = $"{Format(match.GetDefeatedCount(side))}/{Format(players.Count)}";

            string Format(int number) => players.Count == 0 ? "--" : Util.Format("{0:N0}", number);
        }
        if (!Countdown.IsAlive()) return;
        var isBefore = match.StartTime > ServerTimeManager.Instance.GetUTC();
        Countdown.Enabled = !match.IsEnded();
        Countdown.FormatString = $"{(isBefore ? GUILD_WAR_WAR_PREVIEW_FORMAT : GUILD_WAR_WAR_MAIN_FORMAT)}";
        if (!Countdown.Enabled) Countdown.Object.Need<Label>().Text = $"{GUILD_WAR_WAR_RECAP_FORMAT}";
        else if ((isBefore ? match.StartTime : match.EndTime) is { } target) Countdown.SetupWithTargetDateTime(target);
    }
}
