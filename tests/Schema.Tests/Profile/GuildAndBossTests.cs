using QV.Config;
using QV.Profile;
using Vantorial.Tests;
using static QV.Profile.RaidBoss.State;
using MultiBoss = QV.Profile.MultiBoss;
using RaidBoss = QV.Profile.RaidBoss;

namespace Vantorial.Schema.Tests;

/// <summary>Tests shared data: the guild chat and raid bosses.</summary>
public sealed class GuildAndBossTests
{
    private readonly SmallGame _game = new();

    private GuildChatMessage Message(string id) =>
        new(DateTimeUTC.FromDateTime(_game.Time), new() { GamerId = id.StartsWith("my") ? "me" : "friend" }, "", id);

    private List<GuildChatMessage> Messages(string ids) => [.. ids.Split(' ').Select(Message)];

    private string Chat => string.Join(' ', _game.Me.AllGuildChatMessages.Select(message => message.ClientGuid));

    [Fact]
    public void The_chat_appends_messages_and_counts_unread_ones()
    {
        _game.Data.GuildSettings.MaxChatDisplayHistory = 4;
        _game.Me.BasicInfo = new() { GamerId = "me" };
        _game.Me.GuildBadgingWhileOffline = new(guildChatMessageWhileOffline: true);
        var player = _game.Start();
        player.UpdateGuildChatMessages(new() { GuildChatMessages = Messages("a b") });
        Assert.Equal(1, player.GuildChatUnseen.Count);
        player.UpdateGuildChatMessages(new() { GuildChatMessagesIncremental = Messages("c my1") });
        Assert.Equal(("a b c my1", 2), (Chat, player.GuildChatUnseen.Count));
        player.UpdateGuildChatMessages(new());
        player.UpdateGuildChatMessages(new() { GuildChatMessages = Messages("c my1 d e f g") });
        Assert.Equal(("d e f g", 4), (Chat, player.GuildChatUnseen.Count));
        Assert.False(player.ShouldShowGuildBadge());
        (player.GuildInfo, player.GuildBasicInfo) = (new(), new());
        Assert.True(player.ShouldShowGuildBadge());
    }

    [Fact]
    public void A_copy_of_the_own_guild_knows_its_applications()
    {
        _game.Me.GuildInfo = new() { GuildId = "props", GuildLeaderboards = [], Currencies = [] };
        _game.Me.GuildBasicInfo = new() { MemberType = _game.Data.GuildSettings.GuildLeaderType };
        _game.Me.InboxGuildApplications = [new(), new()];
        var copy = _game.Start().GuildInfo!.CopySelf();
        Assert.Equal((2, true), (copy.PendingJoinRequestsCount, copy.ShowPendingJoinRequests));
    }

    [Theory]
    [InlineData(0, false, 0, 1, "", Killed)]
    [InlineData(0, true, 0, 1, "", Victory)]
    [InlineData(5, false, 0, 1, "", New)]
    [InlineData(5, false, 0, 3, "", Full)]
    [InlineData(5, true, 0, 3, "friend", Active)]
    [InlineData(5, true, 0, 3, "me", MVP)]
    [InlineData(5, true, 61, 3, "me", Escaped)]
    public void The_state_of_a_raid_boss_depends_on_health_and_time(double health, bool attacked, int minutes, int participants,
        string best, RaidBoss.State state)
    {
        _game.Data.RaidBosses["ogre"] = new() { MaxParticipants = 3, RaidBossActivityId = "hunt" };
        _game.Data.RaidBossActivities["hunt"] = new() { RaidBossActivityId = "hunt" };
        _game.Me.BasicInfo = new() { GamerId = "me" };
        _game.Me.RaidBosses = [new("boss", "ogre", DateTimeUTC.Epoc, DateTimeUTC.FromDateTime(_game.Time.AddHours(1)), 0, 0, 0, attacked, participants, false,
            false) { CurrentHealthAsDouble = health, MostDamageGamer = new() { GamerId = best } }];
        var player = _game.Start();
        _game.Time = _game.Time.AddMinutes(minutes);
        Assert.Equal(state, player.RaidBosses![0].GetState());
        Assert.Equal(state is Killed or Full or Escaped ? 0 : 1, player.GetAvailableRaidBosses().Count);
        Assert.Single(player.RaidBossesForActivity("hunt"));
        Assert.Empty(player.RaidBossesForActivity(null));
    }

    [Fact]
    public void Bosses_are_linked_with_their_series_and_a_missing_series_is_created()
    {
        _game.Data.RaidBosses["ogre"] = new() { IsMultiBoss = true, RaidBossActivityId = "" };
        RaidBoss Boss(string id) => new(id, "ogre", DateTimeUTC.Epoc, DateTimeUTC.Epoc, 0, 0, 0, false, 0, false, false);
        _game.Me.RaidBosses = [Boss("a"), Boss("b")];
        _game.Me.MultiBosses = [new("group", ["b", "gone", "a"])];
        var player = _game.Start();
        Assert.Equal(["b", "a"], player.MultiBosses![0].Children.Select(boss => boss.Id));
        Assert.Same(MultiBoss.EmptyBlockList, player.RaidBosses![0].MultiBossParent!.MultiBossBlockedItems);

        var (fresher, lost) = (Boss("a"), Boss("lost"));
        foreach (var boss in new[] { fresher, lost })
        {
            boss.Setup(_game.Data, _game.Time);
            player.SetupMultiBossParent(boss);
        }
        Assert.Same(fresher, player.MultiBosses[0].Children[1]);
        Assert.Same(lost, player.MultiBosses[1].Children.Single());
    }

    [Fact]
    public void Heroes_and_relics_that_fought_one_boss_of_a_series_are_used_up_for_the_whole_series()
    {
        foreach (var id in new[] { "ogre", "troll", "owl" })
            _game.Data.RaidBosses[id] = new() { RaidBossId = id, IsMultiBoss = id != "owl", RaidBossActivityId = "" };
        _game.Me.RaidBosses = [Boss("owl"), Boss("ogre"), Boss("troll")];
        _game.Me.MultiBosses = [new("group", ["troll", "ogre"])];
        _game.Me.MultiBossBlockedItems = new() { ["group"] = new(["seer"], ["ring"]) };
        var bosses = _game.Start().RaidBosses!;
        Assert.Equal(["owl", "troll ogre", "troll ogre"],
            bosses.Select(static boss => string.Join(' ', boss.ConfigRaidBosses.Select(static kind => kind.RaidBossId))));
        Assert.Equal(["", "seer ring", "seer ring"], bosses.Select(static boss => string.Join(' ', boss.UsedHeroIds.Concat(boss.UsedRelicIds))));

        static RaidBoss Boss(string id) => new(id, id, DateTimeUTC.Epoc, DateTimeUTC.Epoc, 0, 0, 0, false, 0, false, false);
    }

    /// <param name="calledBefore">Minutes since the last call; null if there was none.</param>
    [Theory]
    [InlineData(null, 0, true)]
    [InlineData(null, 60, false)]
    [InlineData(29, 0, false)]
    [InlineData(30, 0, true)]
    public void Friends_can_be_called_when_they_are_active_and_have_rested(int? calledBefore, int inactiveFor, bool isAvailable)
    {
        _game.Data.Settings.SocialInactiveMinutes = 60;
        var friend = new SocialBasicInfo { GamerId = "friend", LastActivity = DateTimeUTC.FromDateTime(_game.Time.AddMinutes(-inactiveFor)) };
        if (calledBefore is { } minutes) _game.Me.FriendLastRBShareTimes = new() { ["friend"] = DateTimeUTC.FromDateTime(_game.Time.AddMinutes(-minutes)) };
        Assert.Equal(isAvailable, friend.IsAvailableForRaidBossRally(_game.Data, _game.Start(), new() { FriendShareCooldownMinutes = 30 }));
    }
}
