using QV.Profile;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class PlayerProfileTests : ScreenTest
{
    [Fact]
    public void Every_bot_has_a_profile_and_a_collection()
    {
        Open(new MainMenuSceneModel());
        foreach (var bot in Game.Server.Query(state => state.Bots.Select(bot => bot.Card!).ToList()))
        {
            Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bot));
            Assert.True(Shows(bot.Display));
            var shown = ((PlayerProfileSceneModel)SceneManager.Instance.CurrentSceneModel).Player!;
            Assert.NotEqual("", shown.Bio!.DescriptionDisplay);
            Assert.NotEqual(Data.GuildSettings.UnknownLocationId, shown.Bio.LocationId);
            Assert.NotEmpty(ProfileFeaturedHeroesView.FeaturedHeroesOf(shown));
            Driver.Below<ProfileCollectionView>().Single().CollectionButton.SimulateClick(trackAnalytics: false);
            Settle();
            Assert.Equal(Scene.Collection, SceneManager.Instance.CurrentScene);
            Return(times: 2);
        }
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void A_profile_opens_by_name()
    {
        Open(new MainMenuSceneModel());
        var mine = (PlayerProfileSceneModel)NavigationUtil.Need($"PlayerProfile/{Me.BasicInfo!.Display}");
        Assert.Same(Me, mine.Player);
        Open(NavigationUtil.Need("PlayerProfile/juniper vale"));
        Assert.True(Shows("Juniper Vale"));
    }

    [Fact]
    public void The_profile_of_a_player_who_is_gone_closes_again()
    {
        Open(new MainMenuSceneModel());
        SceneManager.Instance.PushScene(PlayerProfileSceneModel.ViewProfileWithDisplayName("Nobody"));
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("No player with username Nobody was found. Please check your spelling and try again."));
    }

    [Fact]
    public void The_power_of_a_team_fits_beside_a_long_name()
    {
        Me.TeamGroups![0].Teams[0].Display = new('W', 30);
        Open(PlayerProfileSceneModel.ViewMyProfile());
        var team = Driver.Below<ProfileCollectionView>().Single();
        Assert.StartsWith("WWW", team.TeamNameText.Text);
        Assert.True(team.TeamPowerText.Rect.Width >= team.TeamPowerText.GetPreferredSize().X);
    }

    [Fact]
    public void The_own_profile_has_a_page_for_each_free_place_of_a_featured_hero()
    {
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewMyProfile());
        var pager = Driver.Below<ProfileFeaturedHeroesView>().Single().ScrollRect;
        Assert.Equal(5, pager.PageCount);
        Assert.False(Shows("ADD FRIEND"));
        pager.GoToPage(1, snap: true);
        Settle();
        Press("Featured hero");
        Assert.Equal(Scene.TeamAddHeroSelection, SceneManager.Instance.CurrentScene);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_profiles_of_others_lead_to_a_chat_in_the_companion_app(bool isHidden)
    {
        Data.TheQuorvikSettings.HideAllButtons = isHidden;
        var bot = Game.Server.Query(static state => state.Bots.First().Card!);
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bot));
        Assert.Equal(!isHidden, Driver.Below<TemplateButtonQuorvikOneToOneChat>().Any());
        Assert.Equal(!isHidden, Game.Log.Exists(line => line.EndsWith($"Quorvik one-to-one from Scene {bot.GamerId}", StringComparison.Ordinal)));
    }

    [Fact]
    public void A_friendship_begins_and_ends_on_a_profile()
    {
        var bot = Game.Server.Query(state => state.Bots.First(bot => !Me.Friends!.ContainsKey(bot.Id)).Card!);
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bot));
        Press("ADD FRIEND");
        Assert.True(Shows("SENT"));
        LookAway();
        Assert.True(Shows("SENT"));

        // The other player accepts while the profile is open.
        Game.Change(player => Friend(player, bot.GamerId));
        Press("FRIENDS");
        Press("REMOVE");
        Assert.True(Shows("ADD FRIEND"));
        Assert.DoesNotContain(bot.GamerId, Me.Friends!.Keys);
    }

    [Fact]
    public void A_friend_who_has_ended_the_friendship_can_be_added_again()
    {
        var bots = Game.Server.Query(static state => state.Bots.Take(2).Select(static bot => bot.Card!).ToList());
        Game.Change(player => Friend(player, bots[0].GamerId));
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bots[0]));
        Assert.True(Shows("FRIENDS"));
        Game.Change(static player => player.Friends.Clear());
        Press("ADD FRIEND");
        // The request still waits for its answer when somebody else becomes a friend.
        Game.Change(player => Friend(player, bots[1].GamerId));
        Assert.True(Shows("SENT"));
    }

    [Fact]
    public void Who_has_no_room_for_friends_learns_it_without_an_invitation()
    {
        var bot = Game.Server.Query(state => state.Bots.First(bot => !Me.Friends!.ContainsKey(bot.Id)).Card!);
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(bot));
        Me.Stats!.MaxFriends = Me.Friends!.Count;
        Press("ADD FRIEND");
        Assert.True(Shows("MAX FRIENDS"));
        Assert.False(Shows("SENT"));
    }

    [Fact]
    public void A_request_is_answered_on_the_profile_that_it_opens()
    {
        var bots = Game.Server.Query(state => state.Bots.Where(bot => !Me.Friends!.ContainsKey(bot.Id)).Take(2).Select(bot => bot.Card!).ToList());
        Game.Change(player => player.FriendRequests.AddRange(bots.Select(bot => new InboxFriendRequest(bot, player.Game.Time))));
        Open(new MainMenuSceneModel());
        foreach (var (bot, answer) in bots.Zip(["ACCEPT", "REJECT"]))
        {
            Open(PlayerProfileSceneModel.ViewProfileWithFriendRequest(Me.FriendRequests!.Single(request => request.Inviter.GamerId == bot.GamerId), bot));
            Press(answer);
            Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
            Assert.Equal(answer == "ACCEPT", Me.Friends!.ContainsKey(bot.GamerId));
        }
        Assert.Empty(Me.FriendRequests!);
    }

    [Fact]
    public void A_request_needs_no_answer_once_the_players_are_friends()
    {
        var bot = Game.Server.Query(state => state.Bots.First(bot => !Me.Friends!.ContainsKey(bot.Id)).Card!);
        Game.Change(player => player.FriendRequests.Add(new(bot, player.Game.Time)));
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithFriendRequest(Me.FriendRequests!.Last(), bot));
        Assert.True(Shows("REJECT"));
        Press("ADD FRIEND");
        Assert.True(Shows("FRIENDS"));
        Assert.False(Shows("REJECT"));
    }

    [Fact]
    public void A_guild_leader_changes_ranks_on_the_profiles_of_members()
    {
        var member = CardOfBot(static (guild, bot) => guild.Add(bot, Config.GuildMemberType.Member1));
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(member));
        Assert.True(Shows("Leading Role"));
        Press("PROMOTE");
        Confirm("PROMOTE");
        Assert.True(Shows("Stage Manager"));
        // Nobody but the leader is above that.
        Press("PROMOTE");
        Assert.True(Shows("CAN'T PROMOTE"));
        Press("OK");
        Press("DEMOTE");
        Confirm("DEMOTE");
        Assert.True(Shows("Leading Role"));
    }

    [Fact]
    public void A_member_who_leaves_while_the_profile_is_open_gets_no_new_rank()
    {
        var member = CardOfBot(static (guild, bot) => guild.Add(bot, Config.GuildMemberType.Member1));
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(member));
        Press("PROMOTE");
        Game.Change(player => player.FindGuild()!.Remove(player.Game.Find(member.GamerId)!));
        Confirm("PROMOTE");
        Assert.False(Shows("PROMOTE") || PopupManager.Instance.PopupIsActive || ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void Leaders_who_lose_their_rank_can_no_longer_act_on_an_open_profile()
    {
        var member = CardOfBot(static (guild, bot) => guild.Add(bot, Config.GuildMemberType.Member1));
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(member));
        Assert.True(Shows("PROMOTE"));
        Game.Change(static player => player.FindGuild()!.SetType(player.Id, Config.GuildMemberType.Member1, player.Game));
        Assert.False(Shows("PROMOTE"));
    }

    [Fact]
    public void The_open_profile_of_a_former_guild_leader_shows_the_new_rank()
    {
        var own = Me.BasicInfo!.GamerId;
        var leader = CardOfBot((guild, bot) =>
        {
            guild.Add(bot, Config.GuildMemberType.Leader);
            guild.SetType(own, Config.GuildMemberType.Member1, bot.Game);
        });
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(leader));
        Game.Change(player =>
        {
            player.FindGuild()!.SetType(own, Config.GuildMemberType.Leader, player.Game);
            player.FindGuild()!.SetType(leader.GamerId, Config.GuildMemberType.CoLeader, player.Game);
        });
        Press("PROMOTE");
        Assert.True(Shows("CAN'T PROMOTE"));
    }

    [Fact]
    public void An_invitation_from_a_player_who_has_lost_the_guild_is_explained()
    {
        var guest = CardOfBot(static (_, _) => { });
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(guest));
        Game.Change(static player => player.LeaveGuild());
        Press("GUILD INVITE");
        Assert.True(Shows("You are no longer in a guild."));
    }

    [Fact]
    public void The_own_profile_follows_the_rank_in_the_guild_and_its_loss()
    {
        CardOfBot(static (guild, bot) => guild.Add(bot, Config.GuildMemberType.Member1));
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewMyProfile());
        Assert.True(Shows("Director") && Shows("VIEW"));
        Game.Change(static player => player.FindGuild()!.SetType(player.Id, Config.GuildMemberType.CoLeader, player.Game));
        Assert.True(Shows("Stage Manager"));
        Game.Change(static player => player.LeaveGuild());
        Assert.False(Shows("VIEW") || Shows("[PROPS]"));
    }

    [Fact]
    public void The_own_profile_counts_a_day_that_begins_while_it_is_open()
    {
        Game.Change(static player => player.Stats.ConsecutiveDaysOnline = 41);
        Open(PlayerProfileSceneModel.ViewMyProfile());
        Assert.Contains("41", Texts());
        Game.Sleep(TimeSpan.FromDays(1));
        Driver.Pass(1);
        Settle();
        Assert.Contains("42", Texts());
    }

    [Fact]
    public void An_applicant_is_accepted_on_the_profile()
    {
        var applicant = CardOfBot(static (guild, bot) => guild.Info.JoinType = Config.GuildJoinType.Request);
        Game.Server.Change(state => new JoinGuild().Handle(new(Me.GuildInfo!.GuildId), state.Find(applicant.GamerId)!));
        Game.Poll();
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithGuildJoinRequest(applicant));
        Press("ACCEPT");
        Press("Accept");
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.CurrentScene);
        Assert.Contains(Me.GuildMembers!, member => member.GamerId == applicant.GamerId);
    }

    [Fact]
    public void An_application_that_somebody_else_has_answered_needs_no_answer()
    {
        var applicant = CardOfBot(static (guild, bot) => guild.Apply(bot, ""));
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithGuildJoinRequest(applicant));
        Assert.True(Shows("REJECT"));
        Game.Change(static player => player.FindGuild()!.Applications.Clear());
        Assert.False(Shows("REJECT"));
    }

    [Fact]
    public void A_player_without_a_guild_is_invited_once()
    {
        var guest = CardOfBot(static (_, _) => { });
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(guest));
        Press("GUILD INVITE");
        Press("Invite");
        Assert.True(Shows("SENT"));

        // The guest has asked for friendship meanwhile.
        Game.Change(player => player.FriendRequests.Add(new(guest, player.Game.Time)));
        Press("ADD FRIEND");
        Assert.True(Shows("FRIENDS") && Shows("SENT"));
        LookAway();
        Assert.True(Shows("FRIENDS") && Shows("SENT"));
    }

    [Fact]
    public void The_tag_of_a_guild_fits_beside_its_long_name()
    {
        var member = CardOfBot(static (guild, bot) =>
        {
            (guild.Info.Display, guild.Info.DisplayTag) = ("Nachteulen & Freunde", "EULEN");
            guild.Add(bot, Config.GuildMemberType.Member1);
        });
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(member));
        Assert.True(Driver.Below<Label>().Single(static label => label.Text == "[EULEN]" && label.Object.GetAbove<GuildInfoView>().IsAlive()).FitsText);
    }

    [Fact]
    public void Profiles_show_the_places_of_players_and_of_their_guilds()
    {
        SocialBasicInfo? stranger = null;
        Game.Change(player =>
        {
            Compete(player, "Propmasters", 1_234);
            var other = player.Game.Create();
            Compete(other, "Prompters", 4_321);
            stranger = other.Card;
        });
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(stranger!));
        Assert.Equal(2, Texts().Count(static text => text == "4,321"));

        // Guilds of bots are rivals, of which nothing is stored.
        var leaders = Game.Server.Query(static state => state.Rules.Guilds.ConvertAll(guild => state.FindCard(state.FindShared<Guild>(guild.Info.GuildId)!
            .Members.Keys.First())!));
        Assert.Contains(leaders, leader =>
        {
            Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(leader));
            return Driver.Below<ProfileEventView>().Exists(static view => view.GuildLeaderboard.Object.ActiveInTree);
        });

        static void Compete(Server.Player player, string guild, int points)
        {
            Membership.Create(player, new(guild, player.Game.Time, guild, guild[^5..], "", Config.GuildJoinType.AutoJoin, 0, "", "", "", [], []));
            player.ScoreBattle(points, player.Game.Now);
        }
    }

    /// <param name="hasChanged">Whether the opponent loses one of the heroes before the attack.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_practice_battle_starts_on_the_page_of_the_defenders(bool hasChanged)
    {
        var opponent = CardOfBot(static (_, bot) => bot.Profile.GuildWarDefenderTeamInfo =
            new(Server.Player.Slots([.. bot.Heroes.Keys.Take(2)], DefenderTeamInfo.HeroCount, bot.Heroes.ContainsKey), []));
        Game.Change(static player => player.Stats.Level = ConfigManager.Data.ScrollUnlockRanks![0]);
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(opponent));
        Driver.Below<ScrollableTeamView>().Single().ScrollRect.GoToPage(0, snap: true);
        Settle();
        Press("PRACTICE");
        // They would have no effect.
        Assert.False(Shows("Scroll"));
        if (hasChanged)
        {
            Game.Server.Change(state => state.Find(opponent.GamerId)!.RemoveHero(state.Find(opponent.GamerId)!.Heroes.Keys.First()));
            Press("ATTACK");
            Assert.True(Shows("This team no longer exists. Its player has changed it in the meantime."));
            Press("OK");
            Press("PRACTICE");
        }
        Press("ATTACK");
        Assert.Equal(Scene.BattleTraversal, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void The_skills_that_count_in_practice_are_not_marked_on_profiles()
    {
        var opponent = Game.Server.Query(static state => state.Bots.First().Card!);
        Open(new MainMenuSceneModel());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(opponent));
        Driver.Below<ScrollableTeamView>().Single().ScrollRect.GoToPage(0, snap: true);
        Settle();
        Press("PRACTICE");
        Assert.NotEmpty(Driver.Below<HeroCardSkillPvP>());
        Return(times: 1);
        Assert.Empty(Driver.Below<HeroCardSkillPvP>());
        Open(PlayerProfileSceneModel.ViewMyProfile());
        Assert.Empty(Driver.Below<HeroCardSkillPvP>());
    }

    /// <summary>Presses a button with the same text as the title of its dialog.</summary>
    private void Confirm(string text)
    {
        Driver.Pass(0.6);
        World.Tap(ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<Label>().Last(label => label.Text == text).Object);
        Settle();
    }

    /// <summary>Founds a guild for the player, and returns the card of a bot without one.</summary>
    private SocialBasicInfo CardOfBot(Action<Guild, Server.Player> join)
    {
        var id = "";
        Game.Change(player =>
        {
            player.Stats.Level = 10;
            var guild = Membership.Create(player,
                new("props", player.Game.Time, "Propmasters", "PROPS", "", Config.GuildJoinType.AutoJoin, 0, "", "", "", [], []));
            var bot = player.Game.Bots.First(static bot => bot.FindGuild() is null && bot.Stats.Level > 5);
            join(guild, bot);
            id = bot.Id;
        });
        return Game.Server.Query(state => state.Find(id)!.Card!);
    }

    private static void Friend(Server.Player player, string gamerId)
    {
        player.FriendRequests.Clear();
        player.Friends[gamerId] = player.Game.Find(gamerId)!.Card!;
    }

    private void Return(int times)
    {
        for (; times > 0; times--)
        {
            SceneManager.Instance.PopScene();
            Settle();
        }
    }
}
