using QV.Config;
using QV.Profile;
using QV.Protocol.GuildWar;

namespace QV;

/// <summary>
/// A match of the player's guild against another one, as far as the client knows it. The screens of the match and its poll share
/// one object.
/// </summary>
public sealed partial class GuildWarMatchDetails(string guildWarMatchId, GuildWarActivity guildWarActivity)
{
    public string GuildWarMatchId => guildWarMatchId;
    public GuildWarActivity GuildWarActivity => guildWarActivity;
    public List<GuildWarPlayerInfo> TheirPlayers { get; private set; } = [];
    public List<GuildWarPlayerInfo> OurPlayers { get; private set; } = [];
    public GuildInfo? TheirGuildInfo { get; private set; }
    public GuildInfo? OurGuildInfo { get; private set; }
    public DateTime? StartTime { get; private set; }
    public DateTime? EndTime { get; private set; }

    // Set when the match is over.
    public GuildWarMatchResult? OurResult { get; private set; }
    public GuildWarMatchResult? TheirResult { get; private set; }
    public List<SocialBasicInfo> ResultTopPlayers { get; private set; } = [];

    /// <summary>The chat of both guilds, the oldest message first.</summary>
    public List<GuildChatMessage> ChatMessages { get; private set; } = [];

    /// <summary>The number of messages of others that the player hasn't seen yet.</summary>
    public int UnseenChatCount { get; set; }

    /// <summary>Tell the server what this object already contains.</summary>
    public OrderedMap<string, string>? PollTags { get; private set; }

    /// <summary>Changes whenever one of the players changes.</summary>
    public int RevisionHash { get; private set; }

    /// <summary>Identifies the match on the stack of screens and in analytics.</summary>
    public string ContextString => $"{GuildWarMatchId}_{GuildWarActivity.GuildWarActivityId}";

    private static Data Data => ConfigManager.Data;
    private static string? Me => ProfileManager.Player?.BasicInfo?.GamerId;

    /// <summary>Begins with what the profile knows of its current match.</summary>
    public static GuildWarMatchDetails Of(GuildWarMatch match) => new(match.MatchId, Data.GuildWarActivities[match.ActivityId])
    {
        OurGuildInfo = match.MyGuild, TheirGuildInfo = match.EnemyGuild, StartTime = match.StartTime.ToDateTime(), EndTime = match.EndTime.ToDateTime(),
    };

    /// <summary>Values that are missing in the response stay unchanged.</summary>
    public void SetWithResponse(GuildWarMatchDetailsResponse? response)
    {
        if (response is null) return;
        if (_testUpdateSide is { } side)
        {
            KillNextHero(side);
            return;
        }
        foreach (var player in (response.TheirPlayers ?? []).Concat(response.OurPlayers ?? []))
        {
            foreach (var hero in player.Heroes) hero.Setup(Data);
            foreach (var relic in player.Relics) relic.Setup(Data);
        }
        (TheirPlayers, OurPlayers) = (response.TheirPlayers ?? TheirPlayers, response.OurPlayers ?? OurPlayers);
        (TheirGuildInfo, OurGuildInfo) = (response.TheirGuildInfo ?? TheirGuildInfo, response.OurGuildInfo ?? OurGuildInfo);
        (StartTime, EndTime) = (response.StartTime?.ToDateTime() ?? StartTime, response.EndTime?.ToDateTime() ?? EndTime);
        (TheirResult, OurResult) = (response.TheirResult ?? TheirResult, response.OurResult ?? OurResult);
        (ResultTopPlayers, PollTags) = (response.ResultTopPlayers ?? ResultTopPlayers, response.PollTags ?? PollTags);
        UpdateGuildChatMessages(response);
        if (response.OurPlayers is not null || response.TheirPlayers is not null) UpdateRevision();
    }

    /// <summary>Takes over the messages of an earlier visit, so that only later ones count as new.</summary>
    public void ContinueChat(GuildWarMatchDetails earlier) => (ChatMessages, UnseenChatCount) = (earlier.ChatMessages, earlier.UnseenChatCount);

    public GuildWarPlayerInfo? GetPlayer(string gamerId, GuildWarMatch.Side side) =>
        GetPlayerList(side).Find(player => player.SocialBasicInfo.GamerId == gamerId);

    public List<GuildWarPlayerInfo> GetPlayerList(GuildWarMatch.Side side) => side == GuildWarMatch.Side.Theirs ? TheirPlayers : OurPlayers;

    public GuildInfo? GetGuildInfo(GuildWarMatch.Side side) => side == GuildWarMatch.Side.Theirs ? TheirGuildInfo : OurGuildInfo;

    public string GetGuildLocationId(GuildWarMatch.Side side) => GetGuildInfo(side)?.LocationId ?? Data.GuildSettings.UnknownLocationId;

    public bool IsOnSameTeam(string? gamerId, GuildWarMatch.Side side) => gamerId is not null && GetPlayer(gamerId, side) is not null;

    public bool IsMyPlayerInMatch() => IsOnSameTeam(Me, GuildWarMatch.Side.Ours);

    public bool IsEnded() => EndTime <= ServerTimeManager.Instance.GetUTC();

    /// <summary>Whether the player's guild is in the season of the match.</summary>
    public bool IsOpenToPlayer =>
        ProfileManager.Player is { InGuild: true } player && player.GuildWars?.ContainsKey(GuildWarActivity.GuildWarActivityId) == true;

    /// <summary>Whether the player can no longer take part.</summary>
    public bool IsExpired() => IsEnded()
        || ProfileManager.Player?.GuildWars?.GetValueOrDefault(GuildWarActivity.GuildWarActivityId) is not { State: not GuildWarInfoState.SeasonEnded };

    // --- Counters of a guild

    public int GetGuildKillCount(GuildWarMatch.Side side) => GuildWarKills.Count(GetPlayerList(side), GetPlayerList(OpponentsOf(side)), MemberLimit, HeroLimit);

    /// <summary>The kills that the guild has fought for.</summary>
    public int GetGuildWavesCleared(GuildWarMatch.Side side) => GetPlayerList(side).Sum(static player => player.WavesCleared);

    /// <summary>The heroes that the guild has lost.</summary>
    public int GetKilledHeroesCount(GuildWarMatch.Side side) => GetPlayerList(side).Sum(static player => player.GetKilledCount());

    public int GetNumUnfilledPlayerSlots(GuildWarMatch.Side side) => Math.Max(0, MemberLimit - GetPlayerList(side).Count);

    /// <summary>The kills that the other guild gets for free places in this one.</summary>
    public int GetNumFreeKillsFromTheirSide(GuildWarMatch.Side side) => GuildWarKills.CountFree(GetPlayerList(side), MemberLimit, HeroLimit);

    /// <summary>The kills that the other guild gets because players of this one have too few heroes.</summary>
    public int GetNumUnfilledHeroSlots(GuildWarMatch.Side side) => GuildWarKills.CountMissingHeroes(GetPlayerList(side), HeroLimit);

    public int GetRemainingAttacks(GuildWarMatch.Side side) => GetPlayerList(side).Sum(static player => player.RemainingAttacks);

    public int GetDefeatedCount(GuildWarMatch.Side side) => GetPlayerList(side).Count(static player => player.IsDefeated);

    public int GetAttacksMax(GuildWarMatch.Side side) => GuildWarActivity.AttacksPerMatch * GetPlayerList(side).Count;

    /// <summary>The guild's trophies in the season.</summary>
    public long GetGuildSeasonScore(GuildWarMatch.Side side) =>
        GetGuildInfo(side)?.GetGuildWarLeaderboardScore(Data, GuildWarActivity.GuildWarActivityId) ?? 0;

    /// <summary>Null until the match is over.</summary>
    public GuildWarMatchResult? GetResult(GuildWarMatch.Side side) => side == GuildWarMatch.Side.Theirs ? TheirResult : OurResult;

    /// <summary>The guild's trophies after the match.</summary>
    public long GetResultScore(GuildWarMatch.Side side) => GetResult(side)?.FinalScore ?? 0;

    /// <summary>The trophies that the guild has won or lost.</summary>
    public long GetResultScoreDelta(GuildWarMatch.Side side) => GetResult(side)?.Delta ?? 0;

    public int GetRemainingAttacksForGamerId(string gamerId, GuildWarMatch.Side side) => GetPlayer(gamerId, side)?.RemainingAttacks ?? 0;

    public int GetKilledHeroesCountForGamerId(string gamerId, GuildWarMatch.Side side) => GetPlayer(gamerId, side)?.GetKilledCount() ?? 0;

    public int GetMyRemainingAttacks() => Me is { } me ? GetRemainingAttacksForGamerId(me, GuildWarMatch.Side.Ours) : 0;

    /// <summary>A guild has won when it has more kills and the match is over.</summary>
    public bool IsWinner(GuildWarMatch.Side side) => OurResult is not null && GetGuildKillCount(side) > GetGuildKillCount(OpponentsOf(side));

    /// <summary>Whether the match is over without a winner.</summary>
    public bool IsTied() => OurResult is not null && GetGuildKillCount(GuildWarMatch.Side.Ours) == GetGuildKillCount(GuildWarMatch.Side.Theirs);

    private static int MemberLimit => Data.GuildSettings.MaxMemberCount;

    private int HeroLimit => GuildWarActivity.GuardianHeroesMax;

    private static GuildWarMatch.Side OpponentsOf(GuildWarMatch.Side side) =>
        side == GuildWarMatch.Side.Theirs ? GuildWarMatch.Side.Ours : GuildWarMatch.Side.Theirs;

    private void UpdateRevision() => RevisionHash = OurPlayers.Concat(TheirPlayers).Index()
        .Aggregate(0, static (sum, player) => unchecked(sum + player.Item.GetGuildWarSequenceHashCode(player.Index)));

    private void UpdateGuildChatMessages(GuildWarMatchDetailsResponse response)
    {
        var list = new GuildChatList(ChatMessages);
        List<GuildWarChatMessage> received = [.. response.ChatMessages ?? [], .. response.ChatMessagesIncremental ?? []];
        if (received.Count == 0) return;
        var messages = received.ConvertAll(static message => message.ChatMessage);
        UnseenChatCount += list.UpdateMessages(messages).Count(static message => message.Member is { } sender && sender.GamerId != Me);
        // The whole chat replaces the one of an earlier visit, since the player may have changed the language.
        if (response.ChatMessages is not null) list = new(messages);
        list.Shorten(Data.GuildSettings.MaxChatDisplayHistory);
        ChatMessages = list.ToList();
    }
}
