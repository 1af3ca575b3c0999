using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Server;

namespace QV.Tests;

/// <summary>Two players found, fill and lead a guild through requests.</summary>
public sealed class GuildLifeTests : IDisposable
{
    private readonly TestGame _first = TestGame.Start(), _second;

    public GuildLifeTests()
    {
        _second = TestGame.Start(_first.Server);
        foreach (var game in new[] { _first, _second }) In(game, () => game.Change(player => player.Stats.Level = 9));
    }

    private static GuildCreateRequest Owls(string name = "Night Owls", string tag = "OWLS") =>
        new(name, tag, "Hoo?", GuildJoinType.Request, "fly_loft", "owl") { Announcement = "Hoo!" };

    private static Profile.Player Me => ProfileManager.Player;

    private string FirstId => In(_first, () => _first.Transport.ActiveSession!.GamerId);

    private string SecondId => In(_second, () => _second.Transport.ActiveSession!.GamerId);

    private static long Gold(TestGame game) => In(game, () => game.AmountOf("gold"));

    private static void In(TestGame game, Action action)
    {
        using (game.World.Enter()) action();
    }

    private static T In<T>(TestGame game, Func<T> query)
    {
        using (game.World.Enter()) return query();
    }

    private string Chat(TestGame game) => In(game, () =>
    {
        game.Poll();
        return string.Join('|', Me.AllGuildChatMessages.Select(message => message.Message));
    });

    public void Dispose()
    {
        _second.Dispose();
        _first.Dispose();
    }

    [Fact]
    public void Two_players_found_a_guild_together_and_one_is_promoted_and_removed()
    {
        var gold = Gold(_first);
        In(_first, () => _first.Send(Owls()));
        Assert.Equal(gold - 1000, Gold(_first));
        In(_second, () =>
        {
            var found = _second.Send(new GuildSearchRequest(" night OWLS ")).Guild!;
            _second.Send(new GuildJoinRequest(found.GuildId) { Message = "I can juggle." });
            _second.Send(new GuildJoinRequest(found.GuildId) { Message = "Lanterns!" });
            Assert.False(Me.InGuild);
        });
        In(_first, () =>
        {
            _first.Poll();
            Assert.Equal("Lanterns!", Me.InboxGuildApplications!.Single().Message);
            _first.Send(new GuildAcceptMemberRequest(SecondId) { Message = "" });
            Assert.Equal((0, 2, 2), (Me.InboxGuildApplications!.Count, Me.GuildMembers!.Count, Me.GuildInfo!.MemberCount));
            _first.Send(new GuildEditMemberTypeRequest(SecondId, GuildMemberType.Member2));
            Assert.Equal(ErrorReason.RequestSpecific, _first.Refusal(new GuildEditMemberTypeRequest(SecondId, GuildMemberType.CoLeader)));
        });
        In(_second, () =>
        {
            _second.Send(new GuildChatPostRequest("Hello!", "1"));
            Assert.Equal((GuildMemberType.Member2, "[OWLS] " + Me.BasicInfo!.Display), (Me.GuildBasicInfo!.MemberType, Me.GuildMembers![1].DisplayWithTag));
            Assert.Equal(ErrorReason.RequestSpecific, _second.Refusal(new GuildKickMemberRequest(FirstId)));
        });
        Assert.Equal(4, Chat(_first).Split('|').Length);
        Assert.EndsWith("Hello!", Chat(_first));
        In(_first, () => _first.Send(new GuildKickMemberRequest(SecondId) { PresetMessageId = "guild_kick_manners" }));
        In(_second, () =>
        {
            _second.Poll();
            Assert.Equal((false, "Behind the scenes"), (Me.InGuild, Me.InboxMessages![0].Title));
            Assert.Contains("Night Owls goes on without you", Me.InboxMessages[0].Body);
        });
    }

    [Fact]
    public void A_leaders_own_words_reach_a_removed_member_without_preset_messages()
    {
        In(_first, () => _first.Send(Owls()));
        In(_first, () => _first.Change(player =>
        {
            player.Game.Config.GuildSettings.KickPresetMessages = null;
            player.FindGuild()!.Add(player.Game.Find(SecondId)!, GuildMemberType.Member1);
        }));
        In(_first, () => _first.Send(new GuildKickMemberRequest(SecondId) { CustomMessageBody = "You snore in the prompter's box." }));
        Assert.Contains("You snore in the prompter's box.", LastLetterOf(_second));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_answer_to_an_invitation_keeps_a_paragraph_that_names_the_guild(bool accept)
    {
        In(_first, () => _first.Send(Owls()));
        In(_first, () => _first.Send(new GuildInviteSendRequest { GamerId = SecondId }));
        In(_second, () =>
        {
            _second.Poll();
            var (id, line) = (Me.InboxGuildInvites![0].Guild.GuildId, accept ? ServerTexts.InvitationAccepted : ServerTexts.InvitationDeclined);
            var message = $"{line.Format(Me.BasicInfo!.Display, "Night Owls")}The Night Owls?\n\nIn daylight?";
            if (accept) _second.Send(new GuildInviteAcceptRequest(id) { Message = message });
            else _second.Send(new GuildInviteDeclineRequest(id) { Message = message });
        });
        Assert.StartsWith("The Night Owls?\n\nIn daylight?", LastLetterOf(_first));
    }

    private static string LastLetterOf(TestGame game) => In(game, () =>
    {
        game.Poll();
        return Me.InboxMessages![0].Body;
    });

    [Fact]
    public void The_chat_names_the_new_leader_after_the_old_one_has_left()
    {
        In(_first, () =>
        {
            _first.Send(Owls());
            _first.Change(player => player.FindGuild()!.Add(player.Game.Find(SecondId)!, GuildMemberType.Member1));
            _first.Send(new GuildLeaveRequest());
        });
        Assert.EndsWith(In(_second, static () => $"|{Me.BasicInfo!.Display} is the new director"), Chat(_second));
    }

    [Fact]
    public void Huge_texts_are_refused_at_once() => In(_first, () =>
    {
        var brackets = new string('<', 3_000_000);
        Assert.Equal(ErrorReason.RequestSpecific, _first.Refusal(Owls(name: brackets)));
        Assert.Equal(ErrorReason.RequestSpecific, _first.Refusal(new ProfileEditRequest(new("", brackets, InvitationType.Allow))));
    });

    [Fact]
    public void The_last_places_go_to_as_many_players_as_there_are()
    {
        var players = Enumerable.Range(0, 12).Select(_ => _first.Server.Query(static game =>
        {
            var player = game.Create();
            player.Stats.Level = 9;
            return player.Id;
        })).ToList();
        var refused = 0;
        Parallel.ForEach(players, player =>
        {
            try { _first.Server.Change(game => new JoinGuild().Handle(new("house_btns"), game.Find(player)!)); }
            catch (Refusal refusal) when (refusal.Error.ErrorReason == ErrorReason.Guild_NoRoomAvailable) { Interlocked.Increment(ref refused); }
        });
        Assert.Equal((7, 12), (refused, _first.Server.Query(static game => game.FindShared<Server.Guild>("house_btns")!.Members.Count)));
    }

    [Fact]
    public void News_are_read_in_the_language_of_each_member()
    {
        In(_second, () => LocalizationManager.ActiveLanguage = "German");
        In(_first, () => _first.Send(Owls()));
        In(_first, () => _first.Send(new GuildEditRequest { JoinType = GuildJoinType.AutoJoin }));
        In(_second, () => _second.Send(new GuildJoinRequest(_second.Send(new GuildSearchRequest("Night Owls")).Guild!.GuildId)));
        Assert.Matches("opened the house", Chat(_first));
        Assert.Matches("hat das Haus eröffnet", Chat(_second));
    }

    [Fact]
    public void Suggested_applications_and_invitations_are_translated_for_their_readers()
    {
        In(_first, () => _first.Send(Owls()));
        In(_second, () =>
        {
            LocalizationManager.ActiveLanguage = "German";
            var id = _second.Send(new GuildSearchRequest("Night Owls")).Guild!.GuildId;
            _second.Send(new GuildJoinRequest(id) { Message = "Ich bin pünktlich, kann meinen Text und bringe Kekse mit." });
        });
        In(_first, () =>
        {
            _first.Poll();
            Assert.Equal("I am on time, I know my lines, and I bring biscuits.", Me.InboxGuildApplications!.Single().Message);
            var (name, settings) = (Me.InboxGuildApplications![0].Applicant.Display, ConfigManager.Data.GuildSettings);
            _first.Send(new GuildInviteSendRequest(SecondId) { Message = settings.JoinInvitationDefault.Format(name, "Night Owls", "OWLS") });
        });
        In(_second, () =>
        {
            _second.Poll();
            Assert.EndsWith(", in der Garderobe von Night Owls [OWLS] hängt ein Haken mit deinem Namen. Kommst du zu uns?",
                Me.InboxGuildInvites!.Single().Message);
        });
    }

    [Fact]
    public void A_leader_reads_in_the_own_language_why_an_applicant_can_not_come_in()
    {
        In(_second, () => LocalizationManager.ActiveLanguage = "German");
        In(_first, () => _first.Send(Owls()));
        In(_second, () => _second.Send(new GuildJoinRequest(_second.Send(new GuildSearchRequest("Night Owls")).Guild!.GuildId)));
        _first.Server.Change(game =>
        {
            var guild = game.Find(FirstId)!.FindGuild()!;
            while (!guild.IsFull(game)) guild.Welcome(game.Create());
        });
        var answer = In(_first, () => _first.Transport.SendWithErrors(new GuildAcceptMemberRequest(SecondId)));
        _first.Until(() => answer.Done, "the answer");
        Assert.Equal($"{ServerTexts.GuildFull.Value}", answer.Error!.ErrorDetails);
    }

    [Fact]
    public void An_applicant_reads_that_too_many_others_are_waiting_and_not_that_a_small_guild_is_full()
    {
        In(_first, () => _first.Send(Owls()));
        var id = In(_first, static () => Me.GuildInfo!.GuildId);
        _first.Server.Change(game =>
        {
            for (var i = 0; i < 50; i++) game.FindShared<Server.Guild>(id)!.Apply(game.Create(), "");
        });
        var answer = In(_second, () => _second.Transport.SendWithErrors(new GuildJoinRequest(id)));
        _second.Until(() => answer.Done, "the answer");
        Assert.Equal($"{ServerTexts.TooManyApplications.Value}", answer.Error!.ErrorDetails);
    }

    [Theory]
    [InlineData("night owls", "HOO", ErrorReason.Guild_DisplayTaken)]
    [InlineData("Day Owls", "owls", ErrorReason.Guild_DisplayTagTaken)]
    [InlineData("NIGHT OWLS ", "Owls", ErrorReason.Guild_DisplayAndTagTaken)]
    [InlineData("Lantern Menders", "HOO", ErrorReason.Guild_DisplayTaken)]
    [InlineData("ab", "HOO", ErrorReason.RequestSpecific)]
    [InlineData("A name that is much too long", "HOO", ErrorReason.RequestSpecific)]
    [InlineData("<b>Owls</b>", "HOO", ErrorReason.PlayerDisplay_ProfanityFilter)]
    [InlineData("Shitty Owls", "HOO", ErrorReason.PlayerDisplay_ProfanityFilter)]
    public void A_refused_name_costs_nothing(string name, string tag, ErrorReason reason)
    {
        In(_first, () => _first.Send(Owls()));
        var gold = Gold(_second);
        Assert.Equal(reason, In(_second, () => _second.Refusal(Owls(name, tag))));
        Assert.Equal((gold, false), (Gold(_second), In(_second, () => Me.InGuild)));
    }

    [Fact]
    public void A_player_can_join_five_new_guilds_a_day_and_return_to_old_ones()
    {
        In(_first, () =>
        {
            _first.Change(player => player.Grant(new Reward("gold", LootItemType.Currency, 5000)));
            for (var i = 0; i < 5; i++)
            {
                _first.Send(Owls($"Owls {i}", $"O{i}"));
                if (i == 0) _first.Change(player => player.FindGuild()!.Add(player.Game.Find(SecondId)!, GuildMemberType.Member1));
                _first.Send(new GuildLeaveRequest());
            }
            Assert.Equal(ErrorReason.Guild_JoinLimitReached, _first.Refusal(Owls()));
            var old = _first.Send(new GuildSearchRequest("Owls 0")).Guild!;
            _first.Change(player => player.Game.Find(SecondId)!.FindGuild()!.Info.JoinType = GuildJoinType.AutoJoin);
            _first.Send(new GuildJoinRequest(old.GuildId));
            Assert.True(Me.InGuild);
        });
    }

    /// <summary>What was joined at a time that is still to come would otherwise count until then.</summary>
    [Fact]
    public void Guilds_joined_while_the_clock_was_ahead_do_not_count()
    {
        var now = TestContent.Noon();
        _first.Server.Clock.Source = () => now;
        now = now.AddYears(1);
        In(_first, () =>
        {
            _first.Change(player => player.Grant(new Reward("gold", LootItemType.Currency, 5000)));
            for (var i = 0; i < 5; i++)
            {
                _first.Send(Owls($"Owls {i}", $"O{i}"));
                _first.Send(new GuildLeaveRequest());
            }
            Assert.Equal(ErrorReason.Guild_JoinLimitReached, _first.Refusal(Owls()));
            now = TestContent.Noon();
            _first.Send(Owls());
            Assert.True(Me.InGuild);
        });
    }

    [Fact]
    public void Guilds_take_nobody_without_invitation_or_room()
    {
        In(_first, () => _first.Send(Owls()));
        In(_first, () => _first.Send(new GuildEditRequest { JoinType = GuildJoinType.InviteOnly }));
        var id = In(_first, () => Me.GuildInfo!.GuildId);
        Assert.Equal(ErrorReason.RequestSpecific, In(_second, () => _second.Refusal(new GuildJoinRequest(id))));
        Assert.Equal(ErrorReason.RequestSpecific, In(_second, () => _second.Refusal(new GuildInviteAcceptRequest(id))));
        In(_first, () => _first.Send(new GuildInviteSendRequest { GamerId = SecondId, Message = "Come!" }));
        In(_second, () =>
        {
            _second.Poll();
            Assert.Equal("Come!", Me.InboxGuildInvites!.Single().Message);
            _second.Change(player =>
            {
                var guild = player.Game.FindShared<Server.Guild>(id)!;
                while (!guild.IsFull(player.Game)) guild.Add(player.Game.Create(), GuildMemberType.Member3);
            });
            Assert.Equal(ErrorReason.Guild_NoRoomAvailable, _second.Refusal(new GuildInviteAcceptRequest(id)));
            _second.Change(player =>
                player.Game.FindShared<Server.Guild>(id)!.Remove(player.Game.Find(player.Game.FindShared<Server.Guild>(id)!.Members.Keys.Last())!));
            _second.Send(new GuildInviteAcceptRequest(id));
            Assert.Equal((true, 0), (Me.InGuild, Me.InboxGuildInvites!.Count));
        });
    }
}
