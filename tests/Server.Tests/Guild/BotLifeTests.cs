using QV.Config;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Server;

namespace QV.Tests;

/// <summary>Bots invite, answer, greet, give and apply, although nobody else plays.</summary>
public sealed class BotLifeTests : IDisposable
{
    private readonly GameServer _server = GameServer.Start(TestContent.Options with { Random = new Random(7) });
    private readonly TestGame _game;
    private readonly IDisposable _entered;

    public BotLifeTests()
    {
        _game = TestGame.Start(_server);
        _entered = _game.World.Enter();
        _game.Change(static player => player.Stats.Level = 4);
    }

    private static Profile.Player Me => ProfileManager.Player;

    private static IEnumerable<Profile.GuildChatMessage> OthersLines =>
        Me.AllGuildChatMessages.Where(static message => message.Member.GamerId != "system" && message.Member.GamerId != Me.BasicInfo!.GamerId);

    public void Dispose()
    {
        _entered.Dispose();
        _game.Dispose();
        _server.Dispose();
    }

    /// <summary>Polls like a client that is open, until the condition holds.</summary>
    /// <returns>The seconds that have passed.</returns>
    private int WaitFor(Func<bool> condition, int limit)
    {
        for (var seconds = 0; ; seconds += 10)
        {
            _game.Poll();
            if (condition()) return seconds;
            Assert.True(seconds < limit, $"it didn't happen within {limit} s");
            _server.Clock.Shift += TimeSpan.FromSeconds(10);
        }
    }

    [Fact]
    public void In_the_first_hour_a_player_is_invited_greeted_answered_given_a_gift_and_asked_for_friendship()
    {
        WaitFor(static () => Me.InboxGuildInvites?.Count == 1, 60);
        _game.Send(new GuildInviteAcceptRequest(Me.InboxGuildInvites![0].Guild.GuildId));
        Assert.True(Me.GuildMembers!.Count > 6 && OthersLines.Any());
        WaitFor(static () => OthersLines.Any(static line => line.Message.Contains(Me.BasicInfo!.Display)), 30);
        var known = OthersLines.Count();
        for (var i = 0; OthersLines.Count() == known; i++)
        {
            Assert.True(i < 5, "nobody has answered");
            _game.Send(new GuildChatPostRequest("Hello!", $"{i}"));
            for (var wait = 0; wait < 4; wait++)
            {
                _server.Clock.Shift += TimeSpan.FromSeconds(10);
                _game.Poll();
            }
        }
        WaitFor(static () => Me.InboxMessages!.Exists(static letter => letter.HighlightedReward?.Type == LootItemType.Gift), 600);
        var gift = Me.InboxMessages!.Find(static letter => letter.HighlightedReward is not null)!;
        Assert.All(gift.Rewards, static reward => Assert.NotEqual(LootItemType.Gift, reward.Type));
        Assert.NotEmpty(gift.Rewards);
        WaitFor(static () => Me.FriendRequests!.Count == 1, 1200);
        _game.Send(new AcceptFriendRequest(Me.FriendRequests![0].Inviter.GamerId));

        var last = Me.AllGuildChatMessages[^1].CreateTime;
        _server.Clock.Shift += TimeSpan.FromDays(5);
        _game.Poll();
        Assert.InRange(Me.AllGuildChatMessages.Count(line => line.CreateTime.CompareTo(last) > 0), 1, 20);
        Assert.Equal(Me.AllGuildChatMessages.Select(static line => line.CreateTime.ToDateTime()).Order(),
            Me.AllGuildChatMessages.Select(static line => line.CreateTime.ToDateTime()));
        var now = _server.Query(static state => state.Now);
        Assert.Contains(Me.GuildMembers!, mate => mate.GamerId != Me.BasicInfo!.GamerId && now - mate.LastActivity.ToDateTime() < TimeSpan.FromMinutes(15));
    }

    /// <param name="wouldBotsMove">Otherwise, the one who was away for longest has to leave, except for a leader, whom nobody can remove.</param>
    /// <param name="areOthersAway">Otherwise, a bot has to leave all the same.</param>
    [Theory]
    [InlineData(true, true)]
    [InlineData(false, true)]
    [InlineData(false, false)]
    public void Newcomers_find_a_guild_although_others_have_taken_all_places(bool wouldBotsMove, bool areOthersAway)
    {
        List<string> others = [];
        var leader = "";
        _server.Change(state =>
        {
            foreach (var house in state.Rules.Guilds.Select(house => state.FindShared<Server.Guild>(house.Info.GuildId)!))
            {
                if (!wouldBotsMove) foreach (var bot in house.Members.Keys.Where(state.WouldMove).ToList()) house.Remove(state.Find(bot)!);
                while (!house.IsFull(state))
                {
                    others.Add(state.Create().Id);
                    house.Add(state.Find(others[^1])!, GuildMemberType.Member1);
                }
            }
            var led = state.FindShared<Server.Guild>("house_ghost")!;
            leader = led.Members.Keys.First(others.Contains);
            led.SetType(led.Members.First(static member => member.Value.MemberType == GuildMemberType.Leader).Key, GuildMemberType.CoLeader, state);
            led.SetType(leader, GuildMemberType.Leader, state);
        });
        foreach (var present in new[] { others, others[..^1] })
        {
            _server.Clock.Shift += TimeSpan.FromDays(1);
            _server.Change(state => present.FindAll(id => id != leader).ForEach(id => state.Find(id)!.Touch()));
        }
        _server.Clock.Shift += TimeSpan.FromDays(40);
        if (!areOthersAway) _server.Change(state => others.ForEach(id => state.Find(id)!.Touch()));
        _game.SignIn();
        WaitFor(static () => Me.InboxGuildInvites?.Count == 1, 70);
        Assert.NotEmpty(_game.Send(new GuildSuggestionsRequest("")).Guilds);
        _server.Change(state =>
        {
            var removed = others.ConvertAll(id => state.Find(id)!).FindAll(static player => player.FindGuild() is null);
            Assert.Equal(wouldBotsMove || !areOthersAway ? [] : others[^1..], removed.Select(static player => player.Id));
            Assert.All(removed, static player => Assert.Contains(player.InboxMessages, static letter => letter.Title == "Your costume misses you"));
        });
    }

    [Fact]
    public void A_guild_of_bots_answers_although_many_applicants_have_left_the_game()
    {
        const string Guild = "house_lamp";
        _server.Change(static state =>
        {
            for (var i = 0; i < 60; i++)
            {
                var applicant = state.Create();
                applicant.Stats.Level = 4;
                new JoinGuild().Handle(new(Guild), applicant);
            }
        });
        _game.Send(new GuildJoinRequest(Guild));
        WaitFor(static () => Me.GuildInfo?.GuildId == Guild, 70);
    }

    [Fact]
    public void A_founder_has_applicants_within_five_minutes_and_accepts_promotes_and_removes_them()
    {
        _game.Send(new GuildCreateRequest("Night Owls", "OWLS", "", GuildJoinType.Request, "fly_loft", "owl"));
        WaitFor(static () => Me.InboxGuildApplications!.Count == 1, 300);
        var bot = Me.InboxGuildApplications![0].Applicant.GamerId;
        _game.Send(new GuildAcceptMemberRequest(bot));
        _game.Send(new GuildEditMemberTypeRequest(bot, GuildMemberType.Member2));
        _game.Send(new GuildKickMemberRequest(bot));
        Assert.Equal(4, Me.AllGuildChatMessages.Count(static line => line.Member.GamerId == "system"));
        // A bot that came from another guild has returned to it.
        var home = _server.Query(state => state.Rules.Guilds.Find(guild => guild.Members.ContainsKey(bot))?.Info.GuildId);
        Assert.Equal(home, _server.Query(state => state.FindCard(bot)!.GuildBasicInfo?.GuildId));
        WaitFor(static () => Me.InboxGuildApplications!.Count == 3, 3 * 300);
        _server.Clock.Shift += TimeSpan.FromHours(3);
        _game.Poll();
        Assert.Equal(3, Me.InboxGuildApplications!.Count);
        _game.Send(new GuildRejectAllMembersRequest());
        Assert.Empty(Me.InboxGuildApplications);
    }

    [Fact]
    public void Founders_find_members_although_others_had_them_all_before_they_left_the_game()
    {
        _server.Change(static state =>
        {
            Server.Guild? guild = null;
            for (var number = 0; state.Rules.Bots.Find(bot => state.WouldMove(bot.BasicInfo!.GamerId)) is { } bot;)
            {
                if (guild?.IsFull(state) != false) guild = Found(state.Create(), $"old{++number}");
                guild.Add(state.Find(bot.BasicInfo!.GamerId)!, GuildMemberType.Member1);
            }
        });
        _server.Clock.Shift += TimeSpan.FromDays(20);
        // Nobody loses them by a holiday.
        _server.Change(static state => Assert.DoesNotContain(state.Rules.Bots, bot => state.WouldMove(bot.BasicInfo!.GamerId)));
        _server.Clock.Shift += TimeSpan.FromDays(11);
        _game.SignIn();
        _game.Change(static player => Found(player, "new"));
        WaitFor(static () => Me.GuildMembers!.Count > 1, 300);

        static Server.Guild Found(Server.Player player, string name) =>
            Membership.Create(player, new(name, player.Game.Time, name, name, "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));
    }

    /// <param name="joinType">Players wait for an answer by the dozen, or the release allows only small guilds.</param>
    [Theory]
    [InlineData(GuildJoinType.Request)]
    [InlineData(GuildJoinType.AutoJoin)]
    public void Members_can_sign_in_although_their_guild_has_no_room_for_the_next_bot(GuildJoinType joinType)
    {
        _game.Send(new GuildCreateRequest("Night Owls", "OWLS", "", joinType, "fly_loft", "owl"));
        _game.Change(player =>
        {
            if (joinType == GuildJoinType.AutoJoin) player.Game.Config.GuildSettings.MaxMemberCount = 1;
            else
            {
                for (var applicants = 0; applicants < 50; applicants++)
                {
                    var applicant = player.Game.Create();
                    applicant.Stats.Level = 4;
                    new JoinGuild().Handle(new(player.FindGuild()!.Info.GuildId), applicant);
                }
            }
        });
        _server.Clock.Shift += TimeSpan.FromMinutes(5);
        _game.SignIn();
        Assert.Null(_game.Screens.Popup);
        _game.Poll();
    }

    [Fact]
    public void Members_of_a_guild_can_sign_in_although_the_release_has_no_gifts()
    {
        _game.Change(static player =>
        {
            player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1);
            player.Game.Config.Gifts.Clear();
        });
        _server.Clock.Shift += TimeSpan.FromMinutes(11);
        _game.SignIn();
        _game.Poll();
    }

    [Fact]
    public void Members_can_sign_in_although_the_bots_of_their_guild_fail()
    {
        var log = new List<string>();
        using var server = GameServer.Start(TestContent.Options with { Log = Write });
        using var game = TestGame.Start(server);
        game.Change(static player =>
        {
            player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1);
            player.Game.Rules.Talk.Conversations[0].Lines.Clear();
            // The match of the day begins with it, and is drawn anew by each request until one is served.
            player.Game.Rules.GuildNews[GuildNews.WarBegins] = null!;
        });
        game.SignIn();
        Assert.Null(game.Screens.Popup);
        for (var poll = 0; poll < 20; poll++) game.Poll();
        Assert.NotEmpty(log);

        void Write(string text)
        {
            // The log tells it once, and not with each poll.
            if (log.Count == 10) throw new InvalidOperationException(text);
            log.Add(text);
        }
    }

    [Fact]
    public void An_act_happens_once_however_many_players_poll()
    {
        var guild = "";
        _game.Change(player =>
            guild = Membership.Create(player, new("owls", player.Game.Time, "Owls", "OWL", "", GuildJoinType.InviteOnly, 0, "", "", "", [], [])).Info.GuildId);
        _server.Change(state =>
        {
            var owls = state.FindShared<Server.Guild>(guild)!;
            owls.Add(state.Find("bot_mo")!, GuildMemberType.Member1);
            state.PlanAt<SayLine>(guild, state.UnixSeconds + 5, "bot_mo").Text = LocalizedString.CreateString("Zzz");
        });
        var others = Enumerable.Range(0, 3).Select(_ => TestGame.Start(_server)).ToList();
        foreach (var other in others) _server.Change(state => state.FindShared<Server.Guild>(guild)!.Add(state.Find(In(other))!, GuildMemberType.Member1));
        _server.Clock.Shift += TimeSpan.FromSeconds(6);
        foreach (var other in others)
            using (other.World.Enter()) other.Poll();
        // A new game becomes the current one.
        using var entered = _game.World.Enter();
        _game.Poll();
        Assert.Single(Me.AllGuildChatMessages, static line => line.Message == "Zzz");
        foreach (var other in others) other.Dispose();

        static string In(TestGame game)
        {
            using (game.World.Enter()) return game.Transport.ActiveSession!.GamerId;
        }
    }

    [Fact]
    public void What_bots_have_said_since_the_last_poll_stands_above_the_player_s_message()
    {
        _game.Change(static player =>
        {
            var owls = Membership.Create(player, new("owls", player.Game.Time, "Owls", "OWL", "", GuildJoinType.InviteOnly, 0, "", "", "", [], []));
            owls.Add(player.Game.Find("bot_mo")!, GuildMemberType.Member1);
            player.Game.PlanAt<SayLine>(owls.Info.GuildId, player.Game.UnixSeconds + 5, "bot_mo").Text = LocalizedString.CreateString("Zzz");
        });
        _server.Clock.Shift += TimeSpan.FromHours(9);
        _game.Send(new GuildChatPostRequest("Good morning!", "1"));
        Assert.Equal(["Zzz", "Good morning!"], Me.AllGuildChatMessages.TakeLast(2).Select(static line => line.Message));
    }

    [Fact]
    public void The_first_members_of_a_new_guild_soon_talk_to_each_other()
    {
        _game.Send(new GuildCreateRequest("Night Owls", "OWLS", "", GuildJoinType.AutoJoin, "fly_loft", "owl"));
        WaitFor(static () => OthersLines.Count() > 1, 15 * 60);
    }

    [Fact]
    public void A_guild_still_talks_after_all_conversations_and_repeats_none_that_the_chat_shows()
    {
        _game.Change(static player => player.Game.FindShared<Server.Guild>("house_btns")!.Add(player, GuildMemberType.Member1));
        for (var day = 0; day < 3; day++)
        {
            var start = _server.Clock.Now;
            for (var polls = 0; polls < 48; polls++)
            {
                _server.Clock.Shift += TimeSpan.FromMinutes(30);
                _game.Poll();
            }
            var lines = OthersLines.Select(static line => line.Message).ToList();
            Assert.True(OthersLines.Count(line => line.CreateTime.ToDateTime() > start) > 10, $"day {day}");
            Assert.Equal(lines.Distinct(), lines);
        }
    }

    [Fact]
    public void A_player_who_was_away_sees_that_somebody_has_written()
    {
        _game.Send(new GuildJoinRequest("house_btns"));
        _game.Poll();
        Assert.False(Me.GuildBadgingWhileOffline!.GuildChatMessageWhileOffline);
        _server.Clock.Shift += TimeSpan.FromDays(2);
        _game.SignIn();
        Assert.True(Me.GuildBadgingWhileOffline!.GuildChatMessageWhileOffline);
    }
}
