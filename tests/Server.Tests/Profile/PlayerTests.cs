using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;

namespace QV.Tests;

/// <summary>Tests the requests about the player's own data, and about friends.</summary>
public sealed class PlayerTests
{
    private static QV.Profile.Player Me => ProfileManager.Player;

    private static long Gems => Me.Currencies!["gems"].Amount;

    [Theory]
    [InlineData("Juliet", null)]
    [InlineData("  Juliet  ", null)]
    [InlineData("juniper vale", ErrorReason.PlayerDisplay_AlreadyTaken)]
    [InlineData("", ErrorReason.PlayerDisplay_ProfanityFilter)]
    [InlineData("A name that never ends", ErrorReason.PlayerDisplay_ProfanityFilter)]
    [InlineData("<b>", ErrorReason.PlayerDisplay_ProfanityFilter)]
    [InlineData("The Admin", ErrorReason.PlayerDisplay_ProfanityFilter)]
    [InlineData("Juniper Vale\u3164", ErrorReason.PlayerDisplay_ProfanityFilter)]
    [InlineData("\u115F\u1160\uFFA0", ErrorReason.PlayerDisplay_ProfanityFilter)]
    public void Invalid_and_taken_names_are_refused(string name, ErrorReason? refusal)
    {
        using var game = TestGame.Start();
        var previous = Me.BasicInfo!.Display;
        Assert.Equal(refusal, game.Refusal(new PlayerDisplayChangeRequest(name)));
        Assert.Equal(refusal is null ? "Juliet" : previous, Me.BasicInfo.Display);
        Assert.Equal(refusal is null ? 0 : 1, Me.Currencies!["renames"].Amount);
    }

    [Fact]
    public void A_player_is_found_by_name_and_shows_no_secrets()
    {
        using var game = TestGame.Start();
        var found = game.Send(new SearchPlayerRequest("osric quill")).Player;
        var profile = game.Send(new ProfileFetchRequest(found.GamerId)).Player;
        Assert.Equal("Slow and steady wins the scene.", profile.Bio!.DescriptionDisplay);
        profile.Setup(ConfigManager.Data);
        Assert.Equal(("5", "r1_earth_nomad"), (profile.RankDisplay, profile.LeaderHeroId));
        Assert.Equal(profile.Heroes!.Keys, profile.TeamGroups![0].Teams[0].HeroIds);
        Assert.Null(profile.InboxMessages);
        Assert.Equal(ErrorReason.PlayerDisplay_NotFound, game.Refusal(new SearchPlayerRequest("nobody")));
    }

    [Fact]
    public void Others_see_neither_the_accepted_terms_nor_the_end_of_a_subscription()
    {
        using var game = TestGame.Start();
        game.Send(new LegalAcceptRequest { TermsOfServiceVersion = 1, PrivacyPolicyVersion = 1, IdfaOptIn = false });
        game.Change(static player => player.Notes.SubscriptionEnd = player.Game.Now.AddDays(30).UnixSeconds);
        var me = Me;
        using var other = TestGame.Start(game.Server);
        var seen = other.Send(new ProfileFetchRequest(me.BasicInfo!.GamerId)).Player;
        Assert.Equal((true, null), (seen.VipInfo!.Active, seen.VipInfo.EndTime));
        Assert.False(seen.Stats!.IsSetTermsOfServiceVersion || seen.Stats.IsSetPrivacyPolicyVersion || seen.Stats.IsSetIdfaOptIn);
        Assert.Equal((1, true), (me.Stats!.TermsOfServiceVersion, me.VipInfo!.IsSetEndTime));
    }

    /// <summary>Normalising that many accents would take hours, in which the server serves nobody.</summary>
    [Fact]
    public void Endless_names_and_lists_do_not_block_the_server()
    {
        using var game = TestGame.Start();
        var name = "a" + new string('\u0301', 1_500_000);
        Assert.Equal(ErrorReason.PlayerDisplay_NotFound, game.Refusal(new SearchPlayerRequest(name)));
        Assert.Equal(ErrorReason.Guild_NotFound, game.Refusal(new Protocol.Guild.GuildSearchRequest(name)));
        Assert.Empty(game.Send(new QuestClaimAllRequest([.. Enumerable.Repeat("first_light", 200_000)])).Results);
    }

    [Fact]
    public void Strangers_who_offer_help_are_about_as_strong_as_the_player()
    {
        using var game = TestGame.Start();
        Assert.InRange(Strongest(), 0, 6);
        game.Change(player => player.Heroes.Values.First().Level = 35);
        Assert.InRange(Strongest(), 25, 38);

        int Strongest() => game.Send(new FetchStrangersRequest("moonlit_meadow_1")).Strangers.Max(stranger => stranger.LeaderLevel);
    }

    [Fact]
    public void Messages_pay_once_and_unknown_ones_nothing()
    {
        using var game = TestGame.Start();
        var gems = Gems;
        game.Change(player =>
        {
            foreach (var id in new[] { "a", "b", "c" })
                player.InboxMessages.Add(new(id, "Title", "Body", 0, true, true, [new("gems", LootItemType.Currency, 5)]));
            // The message is older than the current release, which lacks its campaign.
            player.InboxMessages[2].Rewards.Add(new("forgotten", LootItemType.InboxCampaign, 1));
        });
        Assert.Equal(3, Me.InboxMessages!.Count);
        for (var i = 0; i < 2; i++) game.Send(new ClaimInboxMessageRequest("a"));
        Assert.Equal(gems + 5, Gems);
        game.Send(new ClaimAllInboxMessagesRequest { InboxMessageId = ["a", "b", "c", "gone"] });
        Assert.Equal(gems + 15, Gems);
        Assert.Empty(Me.InboxMessages);
    }

    [Fact]
    public void A_campaign_pays_a_step_a_day_and_tells_what_is_to_come()
    {
        using var game = TestGame.Start();
        ClaimInboxCampaignResponse Claim() => game.Send(new ClaimInboxCampaignRequest("first_week"));
        var first = Claim();
        Assert.Equal(("gold", 500), (first.Rewards.Single().Id, first.Rewards.Single().Amount));
        Assert.Equal([3, 7], first.Highlights!.Select(highlight => highlight.ClaimCount));
        Assert.Empty(Claim().Rewards);
        for (var day = 2; day <= 7; day++)
        {
            game.Server.Clock.Shift += TimeSpan.FromHours(24.1);
            Assert.NotEmpty(Claim().Rewards);
        }
        Assert.True(ConfigManager.Data.InboxCampaigns["first_week"].IsInRecap(ConfigManager.Data, Me));
        game.Server.Clock.Shift += TimeSpan.FromHours(24.1);
        Assert.Empty(Claim().Rewards);
        Assert.Equal(7, Me.InboxCampaignClaims!["first_week"].ClaimIndex);
        // A later release can shorten the campaign.
        game.Server.Change(state => state.Config.InboxCampaigns["first_week"].TotalClaims = 5);
        Assert.Empty(Claim().Rewards);

        var again = new Reward("first_week", LootItemType.InboxCampaign, 1);
        game.Change(player => player.Grant(again));
        Assert.Equal(first.Rewards.Single().Amount, Claim().Rewards.Single().Amount);

        // Its last gift can be the campaign itself.
        game.Server.Change(state => state.Rules.CampaignSteps["first_week"][4].Rewards.Add(again));
        for (var day = 2; day <= 5; day++)
        {
            game.Server.Clock.Shift += TimeSpan.FromHours(24.1);
            Claim();
        }
        Assert.Equal(first.Rewards.Single().Amount, Claim().Rewards.Single().Amount);
    }

    [Fact]
    public void Who_wins_a_campaign_that_is_still_running_gets_the_rest_of_it_and_a_new_one()
    {
        const string campaign = "bouquet_pass";
        using var game = TestGame.Start();
        var gems = Gems;
        // A release has left out the last of its ten gifts.
        game.Server.Change(static state => state.Config.InboxCampaigns[campaign].TotalClaims = 9);
        game.Change(static player => player.Grant(new Reward(campaign, LootItemType.InboxCampaign, 1)));
        game.Send(new ClaimInboxCampaignRequest(campaign));
        game.Change(static player => player.InboxMessages.Add(new("prize", "Title", "Body", 0, true, true, [new(campaign, LootItemType.InboxCampaign, 1)])));
        game.Send(new ClaimInboxMessageRequest("prize"));
        Assert.Equal(gems + 45, Gems);
        game.Send(new ClaimInboxCampaignRequest(campaign));
        Assert.Equal(gems + 50, Gems);
    }

    [Fact]
    public void A_campaign_that_contains_itself_twice_pays_its_rest_once()
    {
        var campaign = new Reward("bouquet_pass", LootItemType.InboxCampaign, 1);
        using var game = TestGame.Start();
        var gems = Gems;
        game.Server.Change(state => state.Rules.CampaignSteps[campaign.Id][5].Rewards.AddRange([campaign, campaign]));
        for (var i = 0; i < 2; i++) game.Change(player => player.Grant(campaign));
        Assert.Equal((gems + 60, 0), (Gems, Me.InboxCampaignClaims![campaign.Id].ClaimIndex));
    }

    [Fact]
    public void Quests_pay_when_they_are_done_and_never_again()
    {
        using var game = TestGame.Start();
        var gold = Me.Currencies!["gold"].Amount;
        QuestClaimResponse Claim() => game.Send(new QuestClaimAllRequest(["first_light", "unheard_of"]));
        Assert.Empty(Claim().Results);
        game.Change(player => player.Quests["first_light"].Progress = 1);
        Assert.Equal("first_light", Claim().Results.Single().QuestId);
        Assert.Empty(Claim().Results);
        Assert.Equal(gold + 500, Me.Currencies!["gold"].Amount);
        Assert.Equal(QuestStatus.Completed, Me.Quests!["first_light"].Status);
    }

    [Fact]
    public void Ranks_are_paid_once_each()
    {
        using var game = TestGame.Start();
        game.Change(player => player.Grant(new Reward("xp", LootItemType.Currency, 100)));
        ProfileClaimRankUpResponse Claim() => game.Send(new ProfileClaimRankUpRequest());
        game.Poll();
        Assert.True(Me.HasPendingRankUp());
        Assert.Equal([200, 300], Claim().RankUps.Select(rank => rank.Rewards[0].Amount));
        Assert.Equal(("3", false), (Me.RankDisplay, Me.HasPendingRankUp()));
        Assert.Empty(Claim().RankUps);
    }

    [Fact]
    public void The_first_friends_come_with_the_second_rank()
    {
        using var game = TestGame.Start();
        game.Change(player => player.Grant(new Reward("xp", LootItemType.Currency, 30)));
        Assert.Empty(Me.Friends ?? []);
        game.Send(new ProfileClaimRankUpRequest());
        Assert.Equal(3, Me.Friends!.Count);
    }

    [Fact]
    public void A_bot_accepts_an_invitation_after_a_while_and_can_be_sent_out()
    {
        using var game = TestGame.Start();
        var bot = game.Send(new FetchStrangersRequest("ember_bazaar_1")).Strangers[0].GamerId;
        StartAllyMissionRequest start = new("fetch_props", bot);
        Assert.Equal(ErrorReason.AllyMission_AllyNotFriend, game.Refusal(start));
        Assert.Null(game.Refusal(new InviteFriendRequest(bot)));
        game.Poll();
        Assert.Empty(Me.Friends ?? []);
        game.Server.Clock.Shift += TimeSpan.FromMinutes(1);
        game.Poll();
        Assert.Contains(bot, Me.Friends!.Keys);

        game.Change(static player => player.Stats.Level = 1);
        var gold = Me.Currencies!["gold"].Amount;
        Assert.Null(game.Refusal(start));
        Assert.Equal(gold - 100, Me.Currencies["gold"].Amount);
        ClaimAllyMissionRequest claim = new("fetch_props", true);
        game.Send(claim);
        Assert.NotNull(Me.AllyMissions!["fetch_props"].Ally);
        game.Server.Clock.Shift += TimeSpan.FromMinutes(31);
        for (var i = 0; i < 2; i++) game.Send(claim);
        Assert.Null(Me.AllyMissions["fetch_props"].Ally);
        Assert.Equal(10 + ConfigManager.Data.Settings.HonorPointsPerFriendSlot, Me.Currencies["honor"].Amount);
    }

    [Fact]
    public void Whoever_has_too_many_requests_can_still_be_answered_and_others_read_why_they_must_wait()
    {
        using var game = TestGame.Start();
        var (popular, invited) = ("", Me.BasicInfo!.GamerId);
        game.Server.Change(state =>
        {
            var player = state.Create();
            popular = player.Id;
            for (var i = 0; i < state.Config.Settings.MaxFriendInvites; i++) player.FriendRequests.Add(new(state.Create().Card, state.Time));
        });
        var refused = game.Transport.SendWithErrors(new InviteFriendRequest(popular));
        game.Until(() => refused.Done, "the answer");
        Assert.Equal($"{ServerTexts.TooManyFriendRequests}", refused.Error!.PlayerText);

        game.Server.Change(state => new InviteFriend().Handle(new(invited), state.Find(popular)!));
        Assert.Null(game.Refusal(new InviteFriendRequest(popular)));
        Assert.Contains(popular, Me.Friends!.Keys);
    }

    [Fact]
    public void Friendships_begin_and_end_for_both_players()
    {
        using var romeo = TestGame.Start();
        using var juliet = TestGame.Start(romeo.Server);
        string Id(TestGame game)
        {
            using var entered = game.World.Enter();
            return Me.BasicInfo!.GamerId;
        }
        void As(TestGame game, Action act)
        {
            using var entered = game.World.Enter();
            act();
        }
        As(romeo, () => Assert.Null(romeo.Refusal(new InviteFriendRequest(Id(juliet)))));
        As(juliet, () =>
        {
            juliet.Poll();
            Assert.Equal(Id(romeo), Me.FriendRequests!.Single().Inviter.GamerId);
            Assert.Null(juliet.Refusal(new AcceptFriendRequest(Id(romeo))));
            Assert.Empty(Me.FriendRequests!);
        });
        As(romeo, () =>
        {
            romeo.Poll();
            Assert.Contains(Id(juliet), Me.Friends!.Keys);
            romeo.Send(new DeleteAccountRequest());
        });
        As(juliet, () =>
        {
            juliet.Poll();
            Assert.Empty(Me.Friends!);
        });
        As(romeo, () =>
        {
            var previous = Id(romeo);
            romeo.Transport.Restart();
            romeo.SignIn();
            Assert.NotEqual(previous, Id(romeo));
        });
    }

    [Fact]
    public void Invitations_can_be_refused_and_friends_thanked_once_and_left()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            foreach (var bot in player.Game.Bots.Take(3)) player.FriendRequests.Add(new(bot.Card, player.Game.Time));
        });
        var inviters = Me.FriendRequests!.Select(request => request.Inviter.GamerId).ToList();
        Assert.Null(game.Refusal(new AcceptFriendRequest(inviters[0])));
        for (var i = 0; i < 2; i++) game.Send(new RejectFriendRequest(inviters[1]));
        Assert.Equal([inviters[2]], Me.FriendRequests!.Select(request => request.Inviter.GamerId));
        game.Send(new RejectAllFriendsRequest());
        Assert.Empty(Me.FriendRequests!);
        Assert.Equal(ErrorReason.Invite_PlayerNotExist, game.Refusal(new AcceptFriendRequest(inviters[2])));

        game.Change(player => player.AllowThanks("that evening", inviters[0]));
        foreach (var mission in new[] { "that evening", "that evening", "made up" }) game.Send(new ThankFriendRequest(mission));
        var honor = 0L;
        game.Server.Change(state => honor = state.Find(inviters[0])!.AmountOf("honor"));
        Assert.Equal(ConfigManager.Data.Settings.FriendHonorPoints, honor);

        for (var i = 0; i < 2; i++) game.Send(new RemoveFriendRequest(inviters[0]));
        Assert.Empty(Me.Friends!);
    }

    [Fact]
    public void Deleting_a_player_removes_the_invitations_that_it_sent()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            var inviter = player.Game.Create();
            player.FriendRequests.Add(new(inviter.Card, player.Game.Time));
        });
        var deletedId = Me.FriendRequests!.Single().Inviter.GamerId;
        game.Server.Change(state => state.Delete(state.Find(deletedId)!));
        game.Poll();
        Assert.Empty(Me.FriendRequests!);
    }

    [Theory]
    [InlineData("👩‍🚀", 0, true)]
    [InlineData("é", 0, true)]
    [InlineData("a", 1, false)]
    public void The_length_of_a_bio_counts_what_the_player_sees(string character, int surplus, bool isAccepted)
    {
        using var game = TestGame.Start();
        var text = string.Concat(Enumerable.Repeat(character, ConfigManager.Data.Settings.PlayerBioMaxLength + surplus));
        Assert.Equal(isAccepted, game.Refusal(new ProfileEditRequest(new Bio("", text, InvitationType.Allow))) is null);
    }

    [Fact]
    public void A_letter_with_countless_accents_is_too_long_for_a_bio()
    {
        using var game = TestGame.Start();
        Assert.NotNull(game.Refusal(new ProfileEditRequest(new Bio("", "a" + new string('\u0301', 10_000), InvitationType.Allow))));
    }

    [Fact]
    public void Gifts_leave_the_stock_for_guild_mates_only()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            (player.Gifts["bouquet"], player.Gifts["retired"]) = (5, 3);
            player.Profile.GuildMembers = [player.Game.Create().Card, player.Game.Create().Card];
        });
        var mates = Me.GuildMembers!.Select(mate => mate.GamerId).ToList();
        game.Send(new SendGiftsRequest("bouquet", new() { [mates[0]] = 2, [mates[1]] = 0, ["stranger"] = 1 }));
        Assert.Equal(3, Me.Gifts!["bouquet"]);
        game.Send(new AutomaticSendGiftsRequest());
        Assert.Equal((0, 5), (Me.Gifts["bouquet"], Me.Stats!.GiftsSent));
        Assert.Equal(2, game.Server.Query(state => state.Find(mates[0])!.InboxMessages.Count));
    }

    [Fact]
    public void Gifts_that_are_left_over_go_to_random_members()
    {
        using var game = TestGame.Start();
        game.Change(static player => player.Profile.GuildMembers = [player.Game.Create().Card, player.Game.Create().Card]);
        for (var evening = 0; evening < 20; evening++)
        {
            game.Change(static player => player.Gifts["bouquet"] = 1);
            game.Send(new AutomaticSendGiftsRequest());
        }
        Assert.All(Me.GuildMembers!, mate => Assert.NotEmpty(game.Server.Query(state => state.Find(mate.GamerId)!.InboxMessages)));
    }

    [Fact]
    public void Several_gifts_arrive_in_full()
    {
        using var game = TestGame.Start();
        game.Change(static player =>
        {
            player.Game.Rules.LootTables["gift_bouquet"] = new([new(1, new Reward("gold", LootItemType.Currency, 100))]);
            player.Gifts["bouquet"] = 3;
            player.Profile.GuildMembers = [player.Game.Create().Card];
        });
        var mate = Me.GuildMembers!.Single().GamerId;
        game.Send(new SendGiftsRequest("bouquet", new() { [mate] = 3 }));
        Assert.Equal(300, game.Server.Query(state => state.Find(mate)!.InboxMessages.Single().Rewards.Single().Amount));
    }

    [Fact]
    public void Gifts_for_a_full_inbox_stay_in_stock()
    {
        using var game = TestGame.Start();
        game.Change(player =>
        {
            player.Gifts["bouquet"] = 5;
            var (first, second) = (player.Game.Create(), player.Game.Create());
            player.Profile.GuildMembers = [first.Card, second.Card];
            var full = first.InboxMessages;
            while (full.Count < player.Game.Config.Settings.MaxGiftMessages) full.Add(new($"{full.Count}", "", "", 0, openable: true, claimable: true, []));
        });
        game.Send(new SendGiftsRequest("bouquet", new() { [Me.GuildMembers![0].GamerId] = 2, [Me.GuildMembers[1].GamerId] = 1 }));
        Assert.Equal((4, 1), (Me.Gifts!["bouquet"], Me.Stats!.GiftsSent));
        // The others get all that is shared out.
        game.Send(new AutomaticSendGiftsRequest());
        Assert.Equal((0, 5), (Me.Gifts["bouquet"], Me.Stats.GiftsSent));
    }

    [Fact]
    public void Seen_marks_and_settings_are_stored()
    {
        using var game = TestGame.Start();
        var gems = Gems;
        for (var i = 0; i < 2; i++) game.Send(new ClaimSocialLinkRequest("news"));
        Assert.Equal(gems + 10, Gems);

        game.Send(new ShownHintRequest("NotificationHint"));
        Assert.DoesNotContain("notification_2_prompt", Me.TutorialStates!);
        Assert.Contains("notifcation_end", Me.TutorialStates!);

        for (var i = 0; i < 3; i++) game.Send(new ShownPopupMessageRequest("masquerade"));
        Assert.Contains("masquerade", Me.PopupMessagesBlacklist!);

        game.Send(new LegalAcceptRequest { TermsOfServiceVersion = 1, PrivacyPolicyVersion = 1, IdfaOptIn = false });
        game.Send(new LegalAcceptRequest { TermsOfServiceVersion = 0, PrivacyPolicyVersion = 0, IdfaOptIn = true });
        Assert.Equal((1, 1, true), (Me.Stats!.TermsOfServiceVersion, Me.Stats.PrivacyPolicyVersion, Me.Stats.IdfaOptIn));

        game.Send(new QuestModalViewedRequest(new() { ["first_light"] = QuestModalState.ViewedStart }));
        Assert.Equal(QuestModalState.ViewedStart, Me.Quests!["first_light"].ModalState);

        game.Change(player => player.Grant(new Reward("first_week", LootItemType.InboxCampaign, 1)));
        game.Send(new InboxCampaignShownRequest(Me.InboxCampaignsToShow!.Single()));
        Assert.Empty(Me.InboxCampaignsToShow!);

        Assert.Null(game.Send(new VelkaAuthRequest("code")).RedirectUrl);
        Assert.True(Me.BasicInfo!.IsLinkedToTheQuorvik);

        game.Change(player => player.Grant(new Reward("r1_dark_moth", LootItemType.Hero, 1)));
        game.Send(new NewItemSeenRequest(new() { [LootItemType.Hero] = new([.. Me.NewHeroes!]) }));
        Assert.Empty(Me.NewHeroes!);
    }

    [Fact]
    public void Energy_comes_back_with_time_and_stops_at_its_limit()
    {
        using var game = TestGame.Start();
        game.Change(player => Assert.True(player.TryPay("stamina", 30)));
        game.Server.Clock.Shift = TimeSpan.FromMinutes(26);
        game.Change(player => Assert.Equal(5, player.AmountOf("stamina")));
        game.Server.Clock.Shift = TimeSpan.FromDays(2);
        game.Change(player => Assert.Equal(30, player.AmountOf("stamina")));
        // Gifts can exceed the limit, and last until they are spent.
        game.Change(static player => player.Grant(new Reward("stamina", LootItemType.Currency, 50)));
        game.Server.Clock.Shift = TimeSpan.FromDays(3);
        Assert.Equal(80, game.AmountOf("stamina"));
    }

    [Fact]
    public void Spending_energy_keeps_the_time_until_the_next_unit()
    {
        using var game = TestGame.Start();
        game.Change(static player => player.Charge("stamina", 10));
        game.Server.Clock.Shift = TimeSpan.FromMinutes(4);
        game.Change(static player => player.Charge("stamina", 1));
        game.Server.Clock.Shift = TimeSpan.FromMinutes(5.5);
        Assert.Equal(20, game.AmountOf("stamina"));
    }

    [Fact]
    public void Days_in_a_row_count_until_one_is_missed()
    {
        using var game = new TestGame();
        game.Server.Clock.Shift = TimeSpan.FromHours(12) - game.Server.Clock.Source().TimeOfDay;
        game.SignIn();
        int After(int days)
        {
            game.Server.Clock.Shift += TimeSpan.FromDays(days);
            game.Poll();
            return Me.Stats!.ConsecutiveDaysOnline;
        }
        Assert.Equal([1, 2, 3, 3, 1, 2], new[] { 0, 1, 1, 0, 2, 1 }.Select(After));
    }

    /// <summary>The times are those of the server, in UTC.</summary>
    [Theory]
    // 19:30 each evening in New York, when summer time ends and when it begins.
    [InlineData("11-05 23:30, 11-06 23:30, 11-08 00:30, 11-09 00:30", "1, 2, 3, 4")]
    [InlineData("03-13 00:30, 03-14 00:30, 03-14 23:30, 03-15 23:30", "1, 2, 2, 3")]
    // One morning and the next evening in Honolulu.
    [InlineData("05-01 18:30, 05-03 04:30", "1, 2")]
    [InlineData("05-01 12:00, 05-03 00:30", "1, 1")]
    // The machine's clock is a day behind for one visit, or a day or a month ahead.
    [InlineData("05-01 12:00, 05-02 12:00, 05-01 18:00, 05-03 20:00", "1, 2, 2, 3")]
    [InlineData("05-01 12:00, 05-02 18:00, 05-01 20:00, 05-02 20:00, 05-03 20:00", "1, 2, 2, 2, 3")]
    [InlineData("05-01 12:00, 06-01 12:00, 05-01 13:00, 05-02 12:00", "1, 1, 2, 3")]
    public void Days_in_a_row_are_those_of_the_player(string visits, string expected)
    {
        using var game = new TestGame();
        Assert.Equal(expected, string.Join(", ", visits.Split(", ").Select(time =>
        {
            game.Server.Clock.Source = () => DateTime.Parse($"2027-{time}Z", CultureInfo.InvariantCulture, DateTimeStyles.AdjustToUniversal);
            game.SignIn();
            return Me.Stats!.ConsecutiveDaysOnline;
        })));
    }

    [Fact]
    public void Changes_survive_a_server_that_is_killed()
    {
        var folder = Directory.CreateTempSubdirectory("vantorial-players-").FullName;
        try
        {
            var file = Path.Combine(folder, "players.db");
            using var server = GameServer.Start(TestContent.Options with { Players = file });
            using var game = TestGame.Start(server);
            game.Send(new ProfileEditRequest(new Bio("", "written in ink", InvitationType.Allow)));
            var id = Me.BasicInfo!.GamerId;

            // Copy the files while they are in use, as a killed process leaves them.
            var left = Directory.CreateDirectory(Path.Combine(folder, "left")).FullName;
            foreach (var part in new[] { "players.db", "players.db-wal" }) File.Copy(Path.Combine(folder, part), Path.Combine(left, part));
            using var next = GameServer.Start(TestContent.Options with { Players = Path.Combine(left, "players.db") });
            Assert.Equal("written in ink", next.Query(state => state.Find(id)!.Profile.Bio!.DescriptionDisplay));
        }
        finally { Directory.Delete(folder, recursive: true); }
    }
}
