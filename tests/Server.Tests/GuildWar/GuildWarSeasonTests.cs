using System.Text.RegularExpressions;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;
using QV.Server;

namespace QV.Tests;

public sealed class GuildWarSeasonTests : IDisposable
{
    private static readonly DateTime Tuesday = new(2026, 1, 6, 15, 0, 0, DateTimeKind.Utc);

    private readonly TestGame _game = new(now: Tuesday);
    private DateTime _now = Tuesday;

    public GuildWarSeasonTests()
    {
        _game.Server.Clock.Source = () => _now;
        _game.SignIn();
    }

    public void Dispose() => _game.Dispose();

    private static Profile.Player Me => ProfileManager.Player!;
    private static GuildWarInfo War => Me.GuildWars!.Values.Single();

    [Fact]
    public void Guilds_have_a_new_match_each_day_against_the_defenders_of_its_beginning()
    {
        _game.Poll();
        Assert.Empty(Me.GuildWars ?? []);
        _game.Send(new GuildWarSetTeamRequest([Me.Heroes!.Keys.First()], []));
        Join(_game);
        var match = War.CurrentMatch!;
        _game.Send(new GuildWarSetTeamRequest([.. Me.Heroes.Keys.Take(3)], []));
        var details = _game.Send(new GuildWarMatchDetailsRequest(match.MatchId));
        Assert.Single(MeIn(details).Heroes);
        Assert.Equal(details.OurPlayers!.Count, details.TheirPlayers!.Count);
        Assert.Equal(GuildWarKills.Count(details.OurPlayers, details.TheirPlayers, ConfigManager.Data.GuildSettings.MaxMemberCount, 5),
            War.CurrentMatch!.MyGuildKillCount);
        Assert.NotEmpty(Attack(_game, match.MatchId).MissionWaves);

        Pass(TimeSpan.FromDays(1));
        Assert.Equal((match.MatchId, false), (War.PreviousMatchId, War.PreviousMatchResultsViewed));
        var result = _game.Send(new GuildWarMatchDetailsRequest(match.MatchId));
        Assert.NotNull(result.OurResult);
        Assert.Equal(result.OurResult.FinalScore, War.Positions.Values.Single(static guild => guild.GuildInfo!.GuildId == Me.GuildInfo!.GuildId).Score);
        Assert.Equal(3, MeIn(_game.Send(new GuildWarMatchDetailsRequest(War.CurrentMatch!.MatchId))).Heroes.Count);
        _game.Send(new GuildWarMatchViewedResultsRequest(match.MatchId));
        Assert.True(War.PreviousMatchResultsViewed);
    }

    [Fact]
    public void A_season_ends_with_one_prize_for_those_who_have_fought()
    {
        Join(_game);
        Attack(_game, War.CurrentMatch!.MatchId);
        Pass(TimeSpan.FromDays(4.9));
        Assert.Equal((GuildWarInfoState.SeasonEnded, false), (War.State, War.SeasonResultsViewed));
        _game.Send(new GuildWarSeasonViewedResultsRequest(War.ActivityId));
        Assert.True(War.SeasonResultsViewed);

        Pass(TimeSpan.FromDays(21));
        Assert.Equal(GuildWarInfoState.SeasonEnded, War.State);
        Pass(TimeSpan.FromDays(1));
        Assert.Equal((GuildWarInfoState.MatchReady, ""), (War.State, War.PreviousMatchId));
        Assert.Single(Me.InboxMessages!, static message => message.Title.Contains("The Loose Buttons: place", StringComparison.Ordinal));
    }

    [Fact]
    public void Two_guilds_of_players_meet_within_two_days_and_share_their_match()
    {
        using var other = new TestGame(_game.Server, now: Tuesday);
        other.SignIn();
        Join(_game);
        Join(other, "house_stars");
        var days = 0;
        for (; days < 2 && MatchOf(_game) != MatchOf(other); days++)
        {
            Pass(TimeSpan.FromDays(1));
            other.Poll();
        }
        Assert.Equal(MatchOf(_game), MatchOf(other));

        static string MatchOf(TestGame game)
        {
            using var entered = game.World.Enter();
            return War.CurrentMatch!.MatchId;
        }
    }

    [Fact]
    public void Who_leaves_the_guild_can_neither_attack_nor_fight_for_another_one_that_day()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        var enemy = _game.Send(new GuildWarMatchDetailsRequest(match)).TheirPlayers![0].SocialBasicInfo.GamerId;
        _game.Change(static player => player.LeaveGuild());
        Assert.Empty(Me.GuildWars!);
        Assert.Equal(ErrorReason.GuildWar_BattleEnemy_Expired, _game.Refusal(new GuildWarBattleStartRequest(match, enemy, 0) { GroupIndex = 0 }));
        Join(_game, "house_stars");
        Assert.Null(War.CurrentMatch);
        Pass(TimeSpan.FromDays(1));
        Assert.NotNull(War.CurrentMatch);
    }

    [Fact]
    public void Others_attack_on_both_sides_while_a_player_looks()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        HashSet<string> attacked = [];
        var sides = new HashSet<GuildWarMatch.Side>();
        for (var seconds = 0; seconds < 600; seconds += 30)
        {
            Pass(TimeSpan.FromSeconds(30));
            var details = _game.Send(new GuildWarMatchDetailsRequest(match));
            foreach (var (side, players) in new[] { (GuildWarMatch.Side.Ours, details.OurPlayers!), (GuildWarMatch.Side.Theirs, details.TheirPlayers!) })
                foreach (var player in players.Where(static player => player.Attacker is not null))
                {
                    attacked.Add($"{player.SocialBasicInfo.GamerId} {player.Attacker!.GamerId}");
                    sides.Add(side);
                }
        }
        Assert.True(attacked.Count >= 3, $"{attacked.Count} attacks in ten minutes");
        Assert.Equal(2, sides.Count);
    }

    [Fact]
    public void Polls_return_only_what_has_changed()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        var first = _game.Send(new GuildWarMatchDetailsRequest(match));
        var same = _game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = first.PollTags });
        Assert.Equal((null, null, null, null), (same.OurPlayers, same.TheirPlayers, same.PollTags, same.ChatMessages));
        _game.Send(new GuildWarChatPostRequest(match, "They have brought a ladder!", "1"));
        _game.Send(new GuildWarChatPostRequest(match, "They have brought a ladder!", "1"));
        var news = _game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = first.PollTags });
        Assert.Equal("They have brought a ladder!", Assert.Single(news.ChatMessages!).ChatMessage.Message);
        Pass(TimeSpan.FromSeconds(40));
        var reply = Assert.Single(_game.Send(new GuildWarMatchDetailsRequest(match) { PollTags = news.PollTags }).ChatMessagesIncremental!);
        Assert.StartsWith("bot_", reply.ChatMessage.Member.GamerId, StringComparison.Ordinal);
    }

    [Fact]
    public void Guilds_talk_about_the_result_of_a_match()
    {
        Join(_game);
        var match = War.CurrentMatch!.MatchId;
        _game.Change(player => player.Game.FindShared<SharedGuildWar>(match)!.Sides[0].Players[0].WavesCleared += 30);
        Pass(TimeSpan.FromDays(1));
        Pass(TimeSpan.FromMinutes(1));
        Assert.Contains(Me.AllGuildChatMessages, static line => Regex.IsMatch(line.Message, "won|Victory|knew it|lost|lunch|better"));
    }

    [Fact]
    public void Defenders_are_owned_and_stand_in_one_slot()
    {
        var heroes = Me.Heroes!.Keys.Take(2).ToList();
        _game.Send(new GuildWarSetTeamRequest([heroes[0], "stranger", heroes[1], heroes[0]], ["nothing"]));
        Assert.Equal([heroes[0], "empty", heroes[1], "empty", "empty"], Me.GuildWarDefenderTeamInfo!.HeroIds);
        Assert.All(Me.GuildWarDefenderTeamInfo.RelicIds, static relic => Assert.Equal("empty", relic));
        Assert.NotNull(_game.Refusal(new GuildWarSetTeamRequest([.. Enumerable.Repeat("", 6)], [])));
    }

    private static void Join(TestGame game, string guild = "house_btns") =>
        game.Change(player => player.Game.FindShared<Guild>(guild)!.Add(player, GuildMemberType.Member1));

    private static GuildWarPlayerInfo MeIn(GuildWarMatchDetailsResponse details) =>
        details.OurPlayers!.Single(static player => player.SocialBasicInfo.GamerId == Me.BasicInfo!.GamerId);

    private static GuildWarBattleStartResponse Attack(TestGame game, string match)
    {
        var enemy = game.Send(new GuildWarMatchDetailsRequest(match)).TheirPlayers!.First(static player => player.IsAvailableForAttack);
        return game.Send(new GuildWarBattleStartRequest(match, enemy.SocialBasicInfo.GamerId, 0) { GroupIndex = 0 });
    }

    private void Pass(TimeSpan time)
    {
        _now += time;
        _game.Poll();
    }
}
