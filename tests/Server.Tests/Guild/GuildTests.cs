using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Server;

namespace QV.Tests;

public sealed class GuildTests
{
    private static Profile.Player Me => ProfileManager.Player;

    private static GuildInfo Info(string id) => new(id, DateTimeUTC.Epoc, "The Understudies", "UND", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []);

    [Fact]
    public void Members_share_chat_and_currencies_until_they_leave()
    {
        using var first = TestGame.Start();
        using var second = TestGame.Start(first.Server);
        string Id(TestGame game)
        {
            using (game.World.Enter()) return game.Transport.ActiveSession!.GamerId;
        }
        var (leader, other) = (Id(first), Id(second));
        first.Server.Change(state =>
        {
            state.Config.Currencies["trophy"] = new() { CurrencyId = "trophy", IsGuild = true, MaxValue = 100 };
            var guild = Membership.Create(state.Find(leader)!, Info("understudies"));
            guild.Add(state.Find(other)!, GuildMemberType.Member1);
            state.Find(other)!.Grant(new Reward("trophy", LootItemType.Currency, 3));
        });
        using (first.World.Enter())
        {
            first.Send(new GuildChatPostRequest("Good evening", "1"));
            Assert.Equal((true, 3, 2), (Me.InGuild, Me.GuildInfo!.Currencies["trophy"].Amount, Me.GuildMembers!.Count));
            first.Send(new PlayerDisplayChangeRequest("Juliet"));
        }
        using (second.World.Enter())
        {
            ConfigManager.Data.GuildSettings.MaxChatDisplayHistory = 10;
            second.Poll();
            var line = Me.AllGuildChatMessages.Single();
            Assert.Equal(("Juliet", "Good evening"), (line.Member.Display, line.Message));
            second.Send(new GuildLeaveRequest());
            Assert.Equal((false, 0, 0), (Me.InGuild, Me.AllGuildChatMessages.Count, Me.GuildMembers!.Count));
            second.Change(player => Assert.False(player.Profile.InGuild));
        }
        using (first.World.Enter())
        {
            first.Poll();
            Assert.Equal(leader, Me.GuildMembers!.Single().GamerId);
        }
    }

    [Fact]
    public void The_next_in_rank_leads_after_the_leader_and_an_empty_guild_is_gone()
    {
        using var game = TestGame.Start();
        game.Server.Change(state =>
        {
            var players = new[] { state.Create(), state.Create(), state.Create() };
            var guild = Membership.Create(players[0], Info("short_lived"));
            guild.Add(players[1], GuildMemberType.Member2);
            guild.Add(players[2], GuildMemberType.CoLeader);
            guild.Remove(players[0]);
            Assert.Equal(GuildMemberType.Leader, guild.Members[players[2].Id].MemberType);
            guild.Remove(players[1]);
            guild.Remove(players[2]);
            Assert.Null(state.FindShared<Guild>("short_lived"));
        });
    }

    [Fact]
    public void The_release_decides_which_rank_is_the_next()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(static state =>
        {
            var ranks = state.Config.GuildMemberTypeDisplays;
            (ranks[GuildMemberType.Member1].DisplayOrder, ranks[GuildMemberType.Member3].DisplayOrder) = (4, 2);
            var (leader, higher, lower) = (state.Create(), state.Create(), state.Create());
            var guild = Membership.Create(leader, Info("upside_down"));
            guild.Add(lower, GuildMemberType.Member1);
            guild.Add(higher, GuildMemberType.Member3);
            guild.Remove(leader);
            Assert.Equal(GuildMemberType.Leader, guild.Members[higher.Id].MemberType);
        });
    }

    [Theory]
    [InlineData("Night Owls 👩‍🚀", true)]
    [InlineData("1️⃣ ❤️‍🔥 ©️ 🏴󠁧󠁢󠁥󠁮󠁧󠁿", true)]
    [InlineData("شب\u200Cبیداران", true)]
    [InlineData("रक्\u200Dषक दल", true)]
    [InlineData("Night\u200BOwls", false)]
    [InlineData("Night\u200DOwls", false)]
    [InlineData("Night Owls\u3164", false)]
    [InlineData("Night Owls\uFE0F", false)]
    [InlineData("Night\u034F Owls", false)]
    [InlineData("Night Owls\U000E0041", false)]
    [InlineData("Ночные совы\u200D", false)]
    [InlineData("Đêm\uFE0F", false)]
    [InlineData("\u2800\u2800\u2800\u2800", false)]
    [InlineData("\u202EslwO thgiN", false)]
    public void Guilds_cannot_look_like_others_by_invisible_characters(string name, bool isAccepted)
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(state =>
        {
            var leader = state.Create();
            Membership.Create(leader, Info("owls"));
            var refusal = Record.Exception(() => new EditGuild().Handle(new() { Display = name }, leader));
            Assert.Equal(isAccepted, refusal is null);
        });
    }

    [Theory]
    [InlineData("one\r\ntwo\nthree", "one two three")]
    [InlineData("<b\n>bold", null)]
    public void Chat_messages_are_one_line(string message, string? shown)
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(state =>
        {
            var leader = state.Create();
            var guild = Membership.Create(leader, Info("owls"));
            var refusal = Record.Exception(() => new PostGuildChat().Handle(new(message, "1"), leader));
            Assert.Equal((shown, shown is null), (guild.Chat.LastOrDefault()?.Message, refusal is not null));
        });
    }

    [Fact]
    public void A_player_inherits_a_guild_before_a_bot_of_a_higher_rank()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(static state =>
        {
            var (leader, heir) = (state.Create(), state.Create());
            var guild = Membership.Create(leader, Info("heirs"));
            guild.Add(heir, GuildMemberType.Member2);
            guild.Add(state.Bots.First(), GuildMemberType.CoLeader);
            guild.Remove(leader);
            Assert.Equal(GuildMemberType.Leader, guild.Members[heir.Id].MemberType);
        });
    }

    [Fact]
    public void Officers_and_members_have_only_their_own_rights()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(static state =>
        {
            var (leader, officer, member, applicant) = (state.Create(), state.Create(), state.Create(), state.Create());
            var guild = Membership.Create(leader, Info("rights"));
            guild.Add(officer, GuildMemberType.CoLeader);
            guild.Add(member, GuildMemberType.Member2);
            guild.Applications[applicant.Id] = new(state.Time, "Please");

            Assert.Throws<Refusal>(() => new KickMember().Handle(new(leader.Id), officer));
            Assert.Throws<Refusal>(() => new RejectAllApplicants().Handle(new(), member));
            new RejectAllApplicants().Handle(new(), officer);
            Assert.Empty(guild.Applications);
        });
    }

    [Fact]
    public void Members_who_were_away_for_weeks_inherit_a_guild_only_before_bots()
    {
        using var server = GameServer.Start(TestContent.Options);
        var (leader, absent, present) = server.Query(static state =>
        {
            var (leader, absent, present) = (state.Create(), state.Create(), state.Create());
            var guild = Membership.Create(leader, Info("inherited"));
            guild.Add(state.Bots.First(), GuildMemberType.CoLeader);
            guild.Add(absent, GuildMemberType.CoLeader);
            guild.Add(present, GuildMemberType.Member1);
            return (leader.Id, absent.Id, present.Id);
        });
        server.Clock.Source = static () => TestContent.Noon().AddDays(20);
        server.Change(state =>
        {
            var guild = state.FindShared<Guild>("inherited")!;
            state.Find(present)!.Touch();
            guild.Remove(state.Find(leader)!);
            Assert.Equal(GuildMemberType.Leader, guild.Members[present].MemberType);
            guild.Remove(state.Find(present)!);
            Assert.Equal(GuildMemberType.Leader, guild.Members[absent].MemberType);
        });
    }

    [Fact]
    public void Bots_change_from_the_guild_of_one_player_to_that_of_another()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(static state =>
        {
            var other = Info("second");
            (other.Display, other.DisplayTag) = ("The Walk-ons", "WALK");
            var (first, second) = (Membership.Create(state.Create(), Info("first")), Membership.Create(state.Create(), other));
            var bot = state.Find(state.FindShared<Guild>("house_btns")!.Members.Keys.First())!;
            first.Add(bot, GuildMemberType.Member1);
            second.Add(bot, GuildMemberType.Member1);
            Assert.Equal("second", bot.FindGuild()!.Info.GuildId);
            Assert.Single(first.Members);
            Assert.DoesNotContain(bot.Id, state.FindShared<Guild>("house_btns")!.Members.Keys);
        });
    }

    [Fact]
    public void A_bot_that_comes_back_to_its_guild_leaves_the_lead_to_its_heir()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(static state =>
        {
            var (home, leader) = (state.FindShared<Guild>("house_btns")!, state.Config.GuildSettings.GuildLeaderType);
            var bot = state.Find(home.Members.Single(member => member.Value.MemberType == leader).Key)!;
            var guild = Membership.Create(state.Create(), Info("visited"));
            guild.Add(bot, GuildMemberType.Member1);
            var heir = home.Members.Single(member => member.Value.MemberType == leader).Key;
            guild.Remove(bot);
            Assert.Contains(bot.Id, home.Members.Keys);
            Assert.Equal(heir, home.Members.Single(member => member.Value.MemberType == leader).Key);
        });
    }

    [Fact]
    public void Of_two_leaders_that_an_earlier_version_left_in_a_guild_of_bots_the_heir_stays()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-players-");
        try
        {
            var (options, heir) = (TestContent.Options with { Players = Path.Combine(folder.FullName, "players.db") }, "");
            using (var server = GameServer.Start(options))
                server.Change(state =>
                {
                    var (home, leader) = (state.FindShared<Guild>("house_btns")!, state.Config.GuildSettings.GuildLeaderType);
                    heir = home.Members.First(member => member.Value.MemberType != leader).Key;
                    home.SetType(heir, leader, state);
                    // As if this release had other bots.
                    state.Shared<BotState>("").Digest = "";
                });
            using var updated = GameServer.Start(options);
            Assert.Equal(heir, updated.Query(static state => state.FindShared<Guild>("house_btns")!.Members.Single(member =>
                member.Value.MemberType == state.Config.GuildSettings.GuildLeaderType).Key));
        }
        finally { folder.Delete(recursive: true); }
    }

    [Fact]
    public void A_release_leaves_a_guild_of_bots_what_it_has_won_and_players_the_names_of_theirs()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-players-");
        try
        {
            var (options, name) = (TestContent.Options with { Players = Path.Combine(folder.FullName, "players.db") }, "");
            using (var server = GameServer.Start(options))
            {
                server.Change(state =>
                {
                    var info = state.FindShared<Guild>("house_btns")!.Info;
                    (info.FrameAssetId, info.ProvisionalGuildLeaderboardPlacements) = ("won", new() { ["masquerade_troupes"] = "gold" });
                    // As if the former release had another name for it.
                    (name, info.Display) = (info.Display, "The Hooks and Eyes");
                    state.Shared<BotState>("").Digest = "";
                });
                var mine = Info("mine");
                mine.Display = name;
                server.Change(state => Membership.Create(state.Create(), mine));
            }
            using var updated = GameServer.Start(options);
            var kept = updated.Query(static state => state.FindShared<Guild>("house_btns")!.Info);
            Assert.Equal(("The Hooks and Eyes", "won", "gold"), (kept.Display, kept.FrameAssetId,
                kept.ProvisionalGuildLeaderboardPlacements!["masquerade_troupes"]));
        }
        finally { folder.Delete(recursive: true); }
    }

    [Fact]
    public void Newcomers_see_guilds_with_company_before_deserted_ones()
    {
        using var server = GameServer.Start(TestContent.Options);
        server.Change(static state =>
        {
            for (var i = 0; i < 12; i++) Found($"old{i}", state);
        });
        server.Clock.Shift += TimeSpan.FromDays(15);
        server.Change(static state => Found("new", state));
        var shown = Show();
        Assert.Equal("new", shown[0]);
        Assert.Equal(5, shown[1..6].Count(IsOfHouse));
        server.Change(static state =>
        {
            for (var i = 12; i < 200; i++) Found($"old{i}", state);
            // Others have been in the guilds of bots, too.
            MixedGuilds.Create(state, 6, 6, static _ => { });
        });
        server.Clock.Shift += TimeSpan.FromDays(15);
        Assert.All(Show()[..5], static id => Assert.True(IsOfHouse(id)));

        List<string> Show() => server.Query(static state => state.FindOpenGuilds("", 10).ConvertAll(static guild => guild.Info.GuildId));

        static bool IsOfHouse(string id) => id.StartsWith("house_", StringComparison.Ordinal);

        static void Found(string id, GameState state)
        {
            var info = Info(id);
            (info.Display, info.DisplayTag) = (id, id);
            Membership.Create(state.Create(), info);
        }
    }

    [Fact]
    public void The_same_random_numbers_suggest_the_same_guilds()
    {
        var first = Suggest(seed: 3);
        Assert.Equal(first, Suggest(seed: 3));
        Assert.NotEqual(first[0], first[1]);

        static string[] Suggest(int seed)
        {
            using var server = GameServer.Start(TestContent.Options with { Random = new(seed) });
            return [.. Enumerable.Range(0, 2).Select(_ => server.Query(static state =>
                string.Join(", ", state.FindOpenGuilds("", 10).Select(static guild => guild.Info.Display))))];
        }
    }
}
