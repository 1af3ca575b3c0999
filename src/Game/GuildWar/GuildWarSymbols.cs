using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;
using static QV.Config.TemplateSymbolType;
using Side = QV.Profile.GuildWarMatch.Side;
using Symbol = (QV.Config.TemplateSymbolType Type, string Name, string Value);

namespace QV;

/// <summary>The symbols ("guildwar.name") with which configured views describe a season of guild wars, a match and its players.</summary>
internal static class GuildWarSymbols
{
    private const string NoPosition = "--", Nothing = "0";

    private static Data Data => ConfigManager.Data;

    /// <param name="info">Null without a guild, or if the activity doesn't run.</param>
    public static IEnumerable<Symbol> Of(GuildWarInfo? info)
    {
        var (match, guild, activity) = (info?.CurrentMatch, ProfileManager.Player is { InGuild: true } player ? player.GuildInfo : null, info?.ConfigActivity);
        var (isOver, previous) = (info?.State == GuildWarInfoState.SeasonEnded, info?.PreviousGuildWarInfo);
        var currency = Data.GuildLeaderboards.GetValueOrDefault(activity?.GuildLeaderboardId ?? "")?.PointCurrencyId ?? "";
        var place = info is null || guild is null ? -1 : GuildWarUtils.PlaceOf(info);
        return
        [
            Flag("inguild", guild is not null),
            Flag("match.active", match is not null),
            (TemplateSymbolType.GuildLeaderboard, "guildLeaderboardId", activity?.GuildLeaderboardId ?? ""),
            (AsyncCurrencyIconSmall, "trophyCurrencyId", currency),
            .. OfGuild("ours", match?.MyGuild ?? guild),
            .. OfGuild("theirs", match?.EnemyGuild, noTag: Nothing),
            Text("ours.killCount", Number(match?.MyGuildKillCount ?? 0)),
            Text("theirs.killCount", Number(match?.EnemyGuildKillCount ?? 0)),
            Text("ours.trophiesEarned", TrophiesOf(guild ?? match?.MyGuild, info)),
            Text("theirs.trophiesEarned", TrophiesOf(match?.EnemyGuild, info)),
            Text("ours.leaderboardPosition", place < 0 ? NoPosition : Number(place + 1)),
            Flag("widget.previousmatch.visible", info is { PreviousMatchId: not "" }),
            (TemplateSymbolType.GuildWarMatch, "previousmatch.matchId", info?.PreviousMatchId ?? ""),
            Flag("widget.previousseason.visible", isOver || (previous is not null && IsAnnounced(activity!))),
            (TemplateSymbolType.GuildWarActivity, "previousseason.activityId", (isOver ? info : previous)?.ActivityId ?? ""),
            (TemplateSymbolType.GuildWarActivity, "season.activityId", info?.ActivityId ?? ""),
            Flag("season.notstarted", info is null or { State: GuildWarInfoState.NotStarted }),
            Flag("season.ended", isOver),
            Flag("season.resultsviewed", info is { SeasonResultsViewed: true }),
            // Templates may use these misspelt names.
            Text("ours.guild.dislay", (match?.MyGuild ?? guild)?.Display ?? ""),
            Text("theirs.guild.dislay", match?.EnemyGuild.Display ?? ""),
        ];
    }

    /// <summary>Numbers are "--" until the players are known.</summary>
    /// <param name="displaySide">The guild that the view is about.</param>
    public static IEnumerable<Symbol> Of(GuildWarMatchDetails? match, Side displaySide)
    {
        var (score, change) = (match?.GetResultScore(Side.Ours) ?? 0, match?.GetResultScoreDelta(Side.Ours) ?? 0);
        return
        [
            .. OfSide("ours", Side.Ours),
            .. OfSide("theirs", Side.Theirs),
            // Templates may show this count, which has no value.
            Text("match.formattedCount", NoPosition),
            Flag("ours.visible", match is not null && displaySide == Side.Ours),
            Flag("theirs.visible", match is not null && displaySide == Side.Theirs),
            Text("ours.result.score", Number(score)),
            Text("ours.result.scoreDelta", Number(change)),
            Text("ours.result.scoreDeltaAbs", Number(Math.Abs(change))),
            Flag("ours.result.scoreDelta.positive.visible", change > 0),
            Flag("ours.result.scoreDelta.negative.visible", change < 0),
            Flag("ours.result.scoreDelta.nochange.visible", change == 0),
            (AsyncCurrencyIconLarge, "trophyLargeCurrencyId",
                Data.GuildLeaderboards.GetValueOrDefault(match?.GuildWarActivity.GuildLeaderboardId ?? "")?.PointCurrencyId ?? ""),
        ];

        IEnumerable<Symbol> OfSide(string name, Side side)
        {
            var (guild, isKnown) = (match?.GetGuildInfo(side), match?.GetPlayerList(side).Count > 0);
            return
            [
                .. OfGuild(name, guild),
                (AsyncSprite, $"{name}.guild.locationAssetId", Data.Locations.GetValueOrDefault(match?.GetGuildLocationId(side) ?? "")?.ImageAssetId ?? ""),
                Count("remainingAttacks", static (match, side) => match.GetRemainingAttacks(side)),
                Count("attacksMax", static (match, side) => match.GetAttacksMax(side)),
                Count("defeatedCount", static (match, side) => match.GetDefeatedCount(side)),
                Count("defeatedMax", static (match, side) => match.GetPlayerList(side).Count),
                Count("unfilledPlayerSlots", static (match, side) => match.GetNumUnfilledPlayerSlots(side)),
                Count("killCount", static (match, side) => match.GetGuildKillCount(side)),
                // A guild gets the kills for the free places of the other one.
                Count("freeKills", static (match, side) => match.GetNumFreeKillsFromTheirSide((Side)(1 - (int)side))),
                Count("guild.season.trophiesEarned", static (match, side) => match.GetGuildSeasonScore(side)),
                Flag($"{name}.result.winner.visible", match?.IsWinner(side) == true),
            ];

            Symbol Count(string counter, Func<GuildWarMatchDetails, Side, long> count) =>
                Text($"{name}.{counter}", isKnown ? Number(count(match!, side)) : NoPosition);
        }
    }

    /// <param name="isOurGuild">Whether the player belongs to the own guild.</param>
    public static IEnumerable<Symbol> Of(GuildWarPlayerInfo? player, bool isOurGuild)
    {
        var (card, guild) = (player?.SocialBasicInfo, player?.SocialBasicInfo.GuildBasicInfo);
        var isDefeated = player is { IsDefeated: true };
        var attacker = isDefeated ? null : player?.Attacker;
        var isAvailable = !isDefeated && attacker is null;
        var rank = guild is null ? null : GuildUtils.DisplayOf(Data, guild.MemberType);
        return
        [
            Text("guild.tag", guild?.DisplayTag ?? ""),
            (AsyncSprite, "guild.frameImageAssetId", guild?.FrameAssetId ?? Data.GuildSettings.NoGuildDefaultFrameAssetId),
            Text("player.display", card?.Display ?? ""),
            Text("player.attacker.display", attacker?.Display ?? ""),
            (AsyncSprite, "player.heroAssetId", card is null ? "" : SocialBasicInfoView.LeaderAssetId(card)),
            (AsyncSprite, "player.typeIconId", SocialBasicInfoView.MemberIconOf(guild)),
            Text("player.memberType", $"{rank?.Display}"),
            Flag("player.isLeader", SocialBasicInfoView.IsLeader(guild)),
            Text("player.rank", card?.LevelDisplay(Data) ?? ""),
            Text("player.killCount", player is null ? "" : Number(player.WavesCleared)),
            Text("player.killedCount", player is null ? "" : Number(player.GetKilledCount())),
            Text("player.remainingAttacks", player is null ? "" : Number(player.RemainingAttacks)),
            Text("player.powerLevel", Number((long)(player?.DefenseTeamPower ?? 0))),
            Flag("player.underAttack.visible", attacker is not null),
            Flag("player.defeated.visible", isDefeated),
            Flag("player.ourguild.visible", isOurGuild),
            Flag("player.theirguild.visible", !isOurGuild),
            Flag("player.available.ourguild.visible", isAvailable && isOurGuild),
            Flag("player.available.theirguild.visible", isAvailable && !isOurGuild),
            Flag("player.unavailable.visible", !isAvailable),
            Flag("player.me.visible", card is not null && card.GamerId == ProfileManager.Player?.BasicInfo?.GamerId),
            .. Enumerable.Range(0, GuildWarTeamInfo.HeroCount).SelectMany(place => OfHero(player, place)),
        ];
    }

    private static IEnumerable<Symbol> OfHero(GuildWarPlayerInfo? player, int place)
    {
        var (hero, isKilled) = player?.GetDefender(place) ?? (null, true);
        return
        [
            Flag($"player.enemy{place}.defeated", isKilled),
            Text($"player.enemy{place}.power", Util.Format("{0:+}", hero?.DefensivePower(player!.Relics) ?? 0)),
        ];
    }

    /// <param name="side">"ours" or "theirs".</param>
    /// <param name="guild">Null for none, which has an empty emblem.</param>
    public static IEnumerable<Symbol> OfGuild(string side, GuildInfo? guild, string noTag = "") =>
    [
        (AsyncSprite, $"{side}.guild.emblemImageAssetId", GuildEmblems.EmblemOf(guild)),
        (AsyncSprite, $"{side}.guild.frameImageAssetId", guild?.FrameAssetId ?? Data.GuildSettings.NoGuildDefaultFrameAssetId),
        Text($"{side}.guild.display", guild?.Display ?? ""),
        Text($"{side}.guild.tag", guild?.DisplayTag ?? noTag),
    ];

    private static Symbol Text(string name, string value) => (TemplateSymbolType.String, name, value);

    private static Symbol Flag(string name, bool isSet) => (TemplateSymbolType.Flag, name, isSet ? "YES" : "");

    private static string Number(long number) => Util.Format("{0:N0}", number);

    private static string TrophiesOf(GuildInfo? guild, GuildWarInfo? info) =>
        guild is null || info?.ConfigActivity is null ? Nothing : Number(guild.GetGuildWarLeaderboardScore(Data, info.ActivityId));

    /// <summary>Whether the season hasn't begun, so that the last one is still of interest.</summary>
    private static bool IsAnnounced(GuildWarActivity activity) =>
        UnlockUtils.GetEventInfo(activity.EventIds, activity.EventPhases, unionPhases: false) is null or { Phase: EventPhase.Preview };
}
