using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>One player uses the screens, another one on the same server only sends requests.</summary>
public sealed class GuildScreensTests : ScreenTest, IDisposable
{
    private readonly TestGame _other;
    private readonly string _ownId, _otherId;

    public GuildScreensTests()
    {
        _ownId = Me.BasicInfo!.GamerId;
        _other = TestGame.Start(Game.Server);
        World.Enter();
        _otherId = Other(() => Me.BasicInfo!.GamerId);
        Game.Change(static player => player.Stats.Level = 9);
        Other(() => _other.Change(static player => player.Stats.Level = 9));
    }

    void IDisposable.Dispose()
    {
        _other.Dispose();
        World.Enter();
        Dispose();
    }

    private static T Controller<T>() => (T)SceneManager.Instance.SceneController!;

    private T Other<T>(Func<T> query)
    {
        using (_other.World.Enter()) return query();
    }

    private void Other(Action action) => Other(() =>
    {
        action();
        return true;
    });

    private void FoundByOther(GuildJoinType joinType) =>
        Other(() => _other.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", joinType, "prop_room", "teapot")));

    private void Found()
    {
        Game.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", GuildJoinType.AutoJoin, "prop_room", "teapot"));
        Other(() => _other.Send(new GuildJoinRequest(Other(() => _other.Send(new GuildSearchRequest("PROPMASTERS")).Guild!.GuildId))));
        Game.Poll();
    }

    [Fact]
    public void A_player_fills_in_the_form_and_gets_to_the_chat_of_a_new_guild()
    {
        Open(NavigationUtil.Need("GuildLanding"));
        Press("1,000");
        var form = Controller<GuildCreateEditSceneController>();
        form.DisplayInput.Field.Text = "The Night Shift";
        form.TagInput.Field.Text = "X";
        Press("CREATE GUILD");
        Assert.Equal(("min 2 characters", "required"), (form.TagInput.ErrorText.Text, form.LocationErrorText.Text));
        form.TagInput.Field.Text = "PROPS";
        Press("CHOOSE LOCATION");
        Press("Prop Room");
        Press("CREATE GUILD");
        Assert.Equal("guild name taken", form.DisplayInput.ErrorText.Text);
        form.DisplayInput.Field.Text = "Propmasters";
        Press("CREATE GUILD");
        Assert.True(Shows("The house is open"));
        ModalManager.Instance.PopModal();
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.GuildChat, "the chat");
        Settle();
        Assert.Equal(("Propmasters", "PROPS", "prop_room"), (Me.GuildInfo!.Display, Me.GuildInfo.DisplayTag, Me.GuildInfo.LocationId));
    }

    [Fact]
    public void An_open_chat_follows_new_members_and_announcements()
    {
        Game.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", GuildJoinType.AutoJoin, "prop_room", "teapot"));
        Open(new GuildChatSceneModel());
        Assert.True(Shows("1 member"));
        Other(() => _other.Send(new GuildJoinRequest(_other.Send(new GuildSearchRequest("Propmasters")).Guild!.GuildId)));
        Game.Change(static player => player.FindGuild()!.Info.Announcement = "Glue is out.");
        Settle();
        Assert.True(Shows("2 members"));
        Assert.True(Shows("Glue is out."));
    }

    [Fact]
    public void An_open_chat_no_longer_counts_members_as_online_who_have_left()
    {
        Found();
        Game.Change(static player =>
        {
            var absent = player.Game.Create();
            absent.PretendAbsence(DateTime.UnixEpoch);
            player.FindGuild()!.Add(absent, GuildMemberType.Member3);
        });
        Open(new GuildChatSceneModel());
        Assert.True(Shows("3 members") && Shows("2 online"));
        Other(() => _other.Send(new GuildChatPostRequest("Farewell!", "1")));
        Other(() => _other.Send(new GuildLeaveRequest()));
        Game.Poll();
        Assert.True(Shows("2 members") && Shows("1 online"));
    }

    [Fact]
    public void An_open_chat_tells_leaders_how_many_players_want_to_join()
    {
        Game.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", GuildJoinType.Request, "prop_room", "teapot"));
        Open(new GuildChatSceneModel());
        var chat = Controller<GuildChatSceneController>();
        Assert.False(chat.ApplicantsBadge.Active);
        Other(() => _other.Send(new GuildJoinRequest(_other.Send(new GuildSearchRequest("Propmasters")).Guild!.GuildId)));
        Game.Poll();
        Assert.Equal((true, "1"), (chat.ApplicantsBadge.Active, chat.ApplicantsCount.Text));
        Game.Send(new GuildRejectMemberRequest(_otherId) { Message = "" });
        Assert.False(chat.ApplicantsBadge.Active);
    }

    [Fact]
    public void The_emblem_above_the_chat_leads_to_the_applicants()
    {
        Game.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", GuildJoinType.Request, "prop_room", "teapot"));
        Open(new GuildChatSceneModel());
        World.Tap(Controller<GuildChatSceneController>().GuildView.Object);
        Settle();
        Assert.Equal(Scene.GuildDetails, SceneManager.Instance.CurrentScene);
    }

    [Fact]
    public void An_open_chat_shows_a_new_leader_the_buttons_and_takes_them_back()
    {
        FoundByOther(GuildJoinType.AutoJoin);
        Game.Send(new GuildJoinRequest(Game.Send(new GuildSearchRequest("Propmasters")).Guild!.GuildId));
        Open(new GuildChatSceneModel());
        var chat = Controller<GuildChatSceneController>();
        Assert.Equal((false, false), Buttons());
        Other(() => _other.Send(new GuildEditMemberTypeRequest(_ownId, GuildMemberType.Leader)));
        Game.Poll();
        Assert.Equal((true, true), Buttons());
        Game.Send(new GuildEditMemberTypeRequest(_otherId, GuildMemberType.Leader));
        Assert.Equal((false, false), Buttons());

        (bool, bool) Buttons() => (chat.EditButton.Object.Active, chat.AnnounceButton.Object.Active);
    }

    /// <summary>Both make the header higher.</summary>
    /// <param name="messages">With eight, the list only scrolls below the higher header.</param>
    [Theory]
    [InlineData(60, false)]
    [InlineData(60, true)]
    [InlineData(8, false)]
    public void The_newest_message_stays_in_view_when_the_first_announcement_comes_or_the_reader_becomes_leader(int messages, bool becomesLeader)
    {
        FoundByOther(GuildJoinType.AutoJoin);
        Game.Send(new GuildJoinRequest(Game.Send(new GuildSearchRequest("Propmasters")).Guild!.GuildId));
        Say([.. Enumerable.Range(1, messages).Select(static line => $"Line {line}")]);
        Open(new GuildChatSceneModel());
        var chat = Controller<GuildChatSceneController>();
        var height = chat.GuildChatHeader.Height;
        if (becomesLeader) Other(() => _other.Send(new GuildEditMemberTypeRequest(_ownId, GuildMemberType.Leader)));
        else Game.Change(static player => player.FindGuild()!.Info.Announcement = "Glue is out.");
        Game.Poll();
        Settle();
        Assert.True(chat.GuildChatHeader.Height > height);
        Say("Who has glue?");
        Driver.Pass(2);
        Assert.Contains("Who has glue?", Texts());
        Assert.Equal(0, chat.TableRect.VerticalNormalizedPosition, 0.001);

        void Say(params string[] lines)
        {
            Game.Server.Change(state =>
            {
                var writer = state.Find(_otherId)!;
                foreach (var line in lines) writer.FindGuild()!.Chat.Add(new(writer.Game.Time, writer.Card, Guid.NewGuid().ToString()) { Message = line });
            });
            Game.Poll();
        }
    }

    [Fact]
    public void The_tab_of_a_player_without_a_guild_follows_a_new_release()
    {
        Open(new GuildLandingSceneModel());
        var banners = Data.GuildSettings.GuildLandingPrefabs;
        Assert.Equal(banners.Count, Driver.Below<GuildPromoView>().Count);
        banners.RemoveAt(0);
        ConfigManager.Instance.Use(Data);
        Settle();
        Assert.Equal(banners.Count, Driver.Below<GuildPromoView>().Count);
    }

    /// <summary>The banner's template isn't loaded yet.</summary>
    [Fact]
    public void The_tab_of_a_player_without_a_guild_shows_a_new_banner_although_it_is_refreshed_while_that_loads()
    {
        Open(new GuildLandingSceneModel());
        var banners = Data.GuildSettings.GuildLandingPrefabs;
        banners.Add(Data.GuildSettings.GuildLockedBannerPrefab);
        ConfigManager.Instance.Use(Data);
        SceneManager.Instance.RefreshCurrentScene();
        Settle();
        Assert.Equal(banners.Count, Driver.Below<GuildPromoView>().Count);
    }

    [Fact]
    public void An_open_guild_profile_follows_applications_and_the_own_rank()
    {
        Game.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", GuildJoinType.Request, "prop_room", "teapot"));
        Open(GuildDetailsSceneModel.ViewYourGuild());
        Other(() => _other.Send(new GuildJoinRequest(_other.Send(new GuildSearchRequest("Propmasters")).Guild!.GuildId)));
        Game.Poll();
        Assert.Contains("APPLICANTS", Texts());
        Game.Send(new GuildAcceptMemberRequest(_otherId) { Message = "" });
        Assert.DoesNotContain("APPLICANTS", Texts());
        Assert.True(MayEdit());
        Game.Send(new GuildEditMemberTypeRequest(_otherId, GuildMemberType.Leader));
        Assert.False(MayEdit());

        // A page that is still loading has no guild yet.
        World.Load($"{Scene.GuildDetails}");
        Game.Send(new GuildLeaveRequest());
        Game.Send(new GuildCreateRequest("Lamplighters", "LAMPS", "We shine.", GuildJoinType.AutoJoin, "prop_room", "teapot"));
        Assert.Empty(Game.Errors());

        bool MayEdit() => Driver.Below<DarkenButton>().Exists(static button => button.Object.Name == "edit");
    }

    /// <param name="press">What the player does just before the game learns of the removal, or nothing.</param>
    [Theory]
    [InlineData(Scene.GuildGiftRecipients, "Send 1 Total")]
    [InlineData(Scene.GuildGifts, "SEND GIFTS")]
    [InlineData(Scene.GuildCreateEdit, null)]
    public void Removed_members_are_sent_to_the_first_screen_of_the_guild_tab(Scene scene, string? press)
    {
        OpenGuildTab();
        var gift = Data.Gifts.Keys.First();
        Game.Change(player => player.Gifts[gift] = 3);
        if (scene == Scene.GuildCreateEdit) Open(new GuildCreateEditSceneModel(Me.GuildInfo, isCreate: false));
        if (scene is Scene.GuildGifts or Scene.GuildGiftRecipients) Open(new GuildGiftsSceneModel { Gifts = Me.Gifts! });
        if (scene == Scene.GuildGifts) Press("AUTOMATICALLY SEND ALL");
        if (scene == Scene.GuildGiftRecipients)
        {
            Press("3");
            Press("SELECT ALL");
        }
        Assert.Equal(scene, SceneManager.Instance.CurrentScene);
        Game.Server.Change(state => state.Find(_otherId)!.FindGuild()!.Remove(state.Find(_ownId)!));
        if (press is not null) Press(press);
        else Game.Poll();
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.GuildLanding, "the guild's first screen");
        Settle();
        Assert.Single(SceneManager.Instance.NavigationStack);
    }

    [Fact]
    public void A_press_on_the_emblem_above_the_chat_leads_removed_members_to_the_first_screen_of_the_guild_tab()
    {
        OpenGuildTab();
        Game.Server.Change(state => state.Find(_otherId)!.FindGuild()!.Remove(state.Find(_ownId)!));
        Game.Poll();
        // A screen that has just been opened doesn't close at once.
        Assert.Equal(Scene.GuildChat, SceneManager.Instance.CurrentScene);
        World.Tap(Controller<GuildChatSceneController>().DetailsButton.Object);
        Settle();
        Assert.Equal(Scene.GuildLanding, SceneManager.Instance.CurrentScene);
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void Removed_members_who_write_to_the_guild_learn_that_they_have_left_it()
    {
        OpenGuildTab();
        Game.Server.Change(state => state.Find(_otherId)!.FindGuild()!.Remove(state.Find(_ownId)!));
        Game.Poll();
        var chat = Controller<GuildChatSceneController>();
        chat.MessageField.Text = "Who has the glue?";
        World.Tap(chat.ChatButton.Object);
        Settle();
        Assert.True(Shows("You are no longer in a guild."));
    }

    [Fact]
    public void Removed_members_who_close_a_profile_get_to_the_first_screen_of_the_guild_tab()
    {
        OpenGuildTab();
        Open(GuildDetailsSceneModel.ViewYourGuild());
        // A link leads to the chat again.
        Open(NavigationUtil.Need("GuildChat"));
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(Me.GuildMembers!.Single(mate => mate.GamerId == _otherId)));
        Game.Server.Change(state => state.Find(_otherId)!.FindGuild()!.Remove(state.Find(_ownId)!));
        Game.Poll();
        Settle();
        Assert.Equal(Scene.PlayerProfile, SceneManager.Instance.CurrentScene);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal([Scene.GuildLanding], SceneManager.Instance.NavigationStack.Select(static record => record.Model.Scene));
    }

    [Fact]
    public void Leaving_a_guild_opens_the_first_screen_of_the_guild_tab_once()
    {
        OpenGuildTab();
        Open(GuildDetailsSceneModel.ViewYourGuild());
        Press("LEAVE");
        World.Tap(Driver.Below<Label>().Last(static label => label.Text.StartsWith("LEAVE", StringComparison.Ordinal)).Object);
        Settle();
        Driver.Pass(2);
        Assert.Equal([Scene.GuildLanding], SceneManager.Instance.NavigationStack.Select(static record => record.Model.Scene));
    }

    /// <summary>Founds a guild, and opens its first screen.</summary>
    private void OpenGuildTab()
    {
        Found();
        ChromeManager.Instance.Chrome.TabBar.GoToGuildRoot();
        Settle();
    }

    [Fact]
    public void The_dialog_for_an_announcement_does_not_open_again_for_a_former_leader()
    {
        Found();
        Open(new GuildChatSceneModel());
        var chat = Controller<GuildChatSceneController>();
        World.Tap(chat.AnnounceButton.Object);
        Settle();
        Game.Server.Change(state =>
        {
            var guild = state.Find(_otherId)!.FindGuild()!;
            guild.SetType(_otherId, GuildMemberType.Leader, state);
            guild.SetType(_ownId, GuildMemberType.CoLeader, state);
        });
        Driver.Below<InputField>().Last().Text = "New glue";
        Press("PIN ANNOUNCEMENT");
        Assert.True(Shows("Your role in the guild doesn't allow that."));
        Assert.False(ModalManager.Instance.ModalIsActive || chat.EditButton.Object.Active);
    }

    [Fact]
    public void Who_has_nobody_to_invite_is_led_to_the_search_for_friends()
    {
        Game.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", GuildJoinType.AutoJoin, "prop_room", "teapot"));
        Me.Friends = [];
        Open(new GuildInviteFriendModel());
        Press("FRIEND SEARCH");
        Assert.Equal(Scene.FriendManagement, SceneManager.Instance.CurrentScene);
    }

    [Theory]
    [InlineData(SortOrder.Ascending)]
    [InlineData(SortOrder.Descending)]
    public void The_friend_who_was_online_last_is_invited_first_in_either_order(SortOrder order)
    {
        Found();
        var friends = Game.Server.Query(static state => state.Bots.Take(2).Select(static bot => bot.Card!.Clone()).ToList());
        friends[0].LastActivity = DateTimeUTC.Epoc;
        // A release can remove the hero of a friend who has been away since then.
        friends[0].LeaderConfigHeroId = "gone";
        Me.Friends = new() { [friends[0].GamerId] = friends[0], [friends[1].GamerId] = friends[1] };
        var filter = CardFilterManager.NewPlayerFilter([]);
        filter.SortOrder = order;
        Open(new GuildInviteFriendModel { HeroSortSpec = filter });
        Assert.Equal([friends[1].Display, friends[0].Display], Driver.Below<GuildInviteSelectionHeroCard>().Select(static card => card.PlayerNameLabel.Text));
    }

    [Fact]
    public void Members_who_may_not_invite_learn_it_before_they_write_a_message()
    {
        Found();
        var friend = Game.Server.Query(static game => game.FindCard(game.Rules.Bots[0].BasicInfo!.GamerId))!;
        Me.Friends = new() { [friend.GamerId] = friend };
        Open(new GuildInviteFriendModel());
        // The leader has changed the player's role since then.
        Me.GuildBasicInfo!.MemberType = GuildMemberType.Member1;
        Press("INVITE");
        Settle();
        Assert.True(Shows("NOT ALLOWED"));
    }

    [Theory]
    [InlineData(0, InvitationType.Allow, "This player's rank is still too low for a guild.")]
    [InlineData(9, InvitationType.Block, "This player doesn't want invitations to guilds.")]
    public void Nobody_writes_a_message_to_friends_who_cannot_be_invited(int level, InvitationType invitations, string reason)
    {
        Found();
        var friend = Game.Server.Query(static game => game.FindCard(game.Rules.Bots[0].BasicInfo!.GamerId))!.Clone();
        (friend.Level, friend.InvitationType) = (level, invitations);
        Me.Friends = new() { [friend.GamerId] = friend };
        Open(new GuildInviteFriendModel());
        Press("INVITE");
        Assert.True(Shows(reason));
        Assert.Empty(Driver.Below<InputField>());
    }

    [Fact]
    public void A_message_is_not_sent_from_a_screen_that_has_gone()
    {
        Found();
        Open(NavigationUtil.Need("GuildLanding"));
        var sent = new List<string>();
        ((Component)SceneManager.Instance.SceneController!).StartRoutine(InputGuildCustomMessage.Write("", "",
            static input => input.Setup("SEND", "", "Hello", sendDefaultTextIfBlank: true, 0, 20), (message, _) => RoutineUtil.Do(() => sent.Add(message))));
        Settle();
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Driver.Pass(3);
        Press("SEND");
        Settle();
        Assert.Empty(sent);
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void A_refused_announcement_opens_again_with_its_text()
    {
        Found();
        Open(new GuildChatSceneModel());
        World.Tap(Controller<GuildChatSceneController>().AnnounceButton.Object);
        Settle();
        SendRefusedWords("PIN ANNOUNCEMENT");
    }

    [Fact]
    public void A_refused_invitation_stays_open_until_the_server_takes_it()
    {
        Found();
        var friend = Game.Server.Query(static game => game.FindCard(game.Rules.Bots[0].BasicInfo!.GamerId))!;
        Me.Friends = new() { [friend.GamerId] = friend };
        Open(new GuildInviteFriendModel());
        Press("INVITE");
        SendRefusedWords("Invite");
        Driver.Below<InputField>().Single().Text = "We have soup.";
        Press("Invite");
        Assert.True(Shows("INVITE SENT"));
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void A_refused_application_opens_again_with_its_text()
    {
        FoundByOther(GuildJoinType.Request);
        Open(NavigationUtil.Need("GuildDetails/propmasters"));
        Press("APPLY TO JOIN");
        SendRefusedWords("Apply");
    }

    private void SendRefusedWords(string button)
    {
        Driver.Below<InputField>().Last().Text = "The shit hits the fan";
        Press(button);
        Assert.True(Shows("Some of these words can't be used here."));
        PopupManager.Instance.PopPopup();
        Settle();
        Assert.Equal("The shit hits the fan", Driver.Below<InputField>().Last().Text);
    }

    [Fact]
    public void Members_of_other_guilds_learn_before_they_answer_an_invitation_that_they_have_to_leave()
    {
        FoundByOther(GuildJoinType.InviteOnly);
        Game.Send(new GuildCreateRequest("Lamplighters", "LAMPS", "We shine.", GuildJoinType.AutoJoin, "prop_room", "teapot"));
        Other(() => _other.Send(new GuildInviteSendRequest(_ownId)));
        Game.Change(static player => player.InboxMessages.Clear());
        Open(new MessageCenterSceneModel());
        // The whole row can be pressed.
        World.Tap(Driver.Below<GuildInviteCell>().Single().TitleText.Object);
        Settle();
        Press("VIEW GUILD");
        Press("JOIN GUILD");
        Assert.True(Shows("You are in a guild already. Leave it first."));
    }

    [Fact]
    public void A_guild_is_found_in_any_letter_case_and_joined()
    {
        FoundByOther(GuildJoinType.AutoJoin);
        Open(NavigationUtil.Need("GuildJoin"));
        Assert.True(Shows("Propmasters"));
        Find("No such guild");
        Assert.True(Shows("GUILD NOT FOUND"));
        Press("TRY AGAIN");
        Find("propMASTERS");
        Press("JOIN GUILD");
        Assert.True(Shows("A hook of your own"));
        ModalManager.Instance.PopModal();
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.GuildChat, "the chat");

        void Find(string name)
        {
            Controller<GuildSearchSceneController>().GuildSearchInputField.Text = name;
            Press("SEARCH");
        }
    }

    /// <param name="isOnProfile">Whether the player waits on the guild's profile, or on the first screen of the tab.</param>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_applicant_gets_to_the_chat_when_the_guild_accepts(bool isOnProfile)
    {
        FoundByOther(GuildJoinType.Request);
        Open(NavigationUtil.Need("GuildDetails/propmasters"));
        Press("APPLY TO JOIN");
        Press("Apply");
        Assert.True(Shows("APPLICATION SENT"));
        LookAway();
        Assert.True(Shows("APPLICATION SENT"));
        if (!isOnProfile)
        {
            SceneManager.Instance.PopScene();
            Open(new GuildLandingSceneModel());
        }
        Other(() => _other.Send(new GuildAcceptMemberRequest(_ownId) { Message = "" }));
        Driver.Until(() =>
        {
            Driver.Pass(1);
            return Shows("A hook of your own");
        }, "the welcome");
        ModalManager.Instance.PopModal();
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.GuildChat, "the chat");
    }

    [Fact]
    public void The_page_of_a_guild_does_not_welcome_an_applicant_who_has_joined_another_one()
    {
        FoundByOther(GuildJoinType.Request);
        Open(NavigationUtil.Need("GuildDetails/propmasters"));
        Press("APPLY TO JOIN");
        Press("Apply");
        Open(new SettingsSceneModel());
        Game.Server.Change(state => state.FindShared<Guild>("house_btns")!.Welcome(state.Find(_ownId)!));
        Game.Poll();
        Assert.True(Me.InGuild);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal((Scene.GuildDetails, false), (SceneManager.Instance.CurrentScene, ModalManager.Instance.ModalIsActive));
    }

    [Fact]
    public void An_applicant_who_looks_for_another_guild_at_the_moment_of_acceptance_is_welcomed_once()
    {
        FoundByOther(GuildJoinType.Request);
        Open(new GuildLandingSceneModel());
        Game.Server.Change(state => state.Find(_otherId)!.FindGuild()!.Welcome(state.Find(_ownId)!));
        Press("JOIN");
        Press("ALL RIGHT");
        Driver.Until(static () => SceneManager.Instance.CurrentScene == Scene.GuildChat, "the chat");
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
    }

    /// <summary>These screens show no welcome, since the player is busy with something else.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void An_applicant_who_is_elsewhere_in_the_guild_tab_gets_to_the_chat_from_there(bool isOnForm)
    {
        FoundByOther(GuildJoinType.Request);
        Open(new GuildLandingSceneModel());
        Open(isOnForm
            ? NavigationUtil.Need("GuildCreate")
            : PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(Game.Server.Query(state => state.FindCard(_otherId))!));
        Game.Server.Change(state => state.Find(_otherId)!.FindGuild()!.Welcome(state.Find(_ownId)!));
        Game.Poll();
        if (!isOnForm) SceneManager.Instance.PopScene();
        Driver.Until(static () => SceneManager.Instance.CurrentScene is not (Scene.GuildCreateEdit or Scene.PlayerProfile), "the way back");
        Settle();
        Assert.Equal([Scene.GuildChat], SceneManager.Instance.NavigationStack.Select(static record => record.Model.Scene));
    }

    [Fact]
    public void A_leader_accepts_an_applicant_and_removes_the_member_with_a_letter()
    {
        Game.Send(new GuildCreateRequest("Propmasters", "PROPS", "We glue.", GuildJoinType.Request, "prop_room", "teapot"));
        Other(() =>
        {
            var guild = _other.Send(new GuildSearchRequest("propmasters")).Guild!;
            _other.Send(new GuildJoinRequest(guild.GuildId) { Message = "I bring my own feather." });
        });
        Game.Poll();
        Open(GuildDetailsSceneModel.ViewYourGuild());
        Press("OPEN");
        // A full guild accepts nobody.
        Me.GuildInfo!.MemberCount = Data.GuildSettings.MaxMemberCount;
        Press("ACCEPT");
        Assert.True(Shows("This guild has no free place."));
        Press("OK");
        Me.GuildInfo.MemberCount = 1;
        Press("ACCEPT");
        Press("Accept");
        Assert.Equal(2, Me.GuildMembers!.Count);
        Assert.DoesNotContain("APPLICANTS", Texts());

        var member = Game.Send(new ProfileFetchRequest(_otherId)).Player;
        member.Setup(Data);
        ModalManager.Instance.PushModal(new KickMessageModalModel(member));
        Settle();
        Press("REMOVE");
        Assert.Single(Me.GuildMembers!);
        Assert.Contains(Game.Server.Query(state => state.Find(_otherId)!.InboxMessages.ConvertAll(static letter => letter.Body)),
            static body => body.Contains("Propmasters needs the place", StringComparison.Ordinal));
    }

    [Fact]
    public void Members_whose_rank_a_release_has_removed_are_shown_with_the_lowest_rank()
    {
        Found();
        Assert.Equal(GuildMemberType.Member3, Me.GuildMembers!.Single(mate => mate.GamerId == _otherId).GuildBasicInfo!.MemberType);
        Data.GuildMemberTypeDisplays.Remove(GuildMemberType.Member3);
        Game.Server.Change(static state => state.Config.GuildMemberTypeDisplays.Remove(GuildMemberType.Member3));
        var gift = Data.Gifts.Keys.First();
        Game.Change(player => player.Gifts[gift] = 3);
        Open(new GuildGiftRecipientsSceneModel(gift, 3));
        Assert.Contains("Supporting Role", Texts());
        Open(GuildDetailsSceneModel.ViewYourGuild());
        Assert.Contains("Supporting Role", Texts());
        Open(PlayerProfileSceneModel.ViewProfileWithSocialBasicInfo(Me.GuildMembers!.Single(mate => mate.GamerId == _otherId)));
        Press("PROMOTE");
        // The title of the question is the same.
        World.Tap(Driver.Below<Label>().Last(static label => label.Text == "PROMOTE").Object);
        Settle();
        Assert.Contains("Leading Role", Texts());
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void Gifts_that_were_sent_meanwhile_can_not_be_sent_again()
    {
        Found();
        var gift = Data.Gifts.Keys.First();
        Game.Change(player => player.Gifts[gift] = 3);
        Open(new GuildGiftRecipientsSceneModel(gift, 3));
        Open(NavigationUtil.Need("Settings"));
        Game.Change(player => player.Gifts[gift] = 1);
        SceneManager.Instance.PopScene();
        Settle();
        Assert.Equal("1", ((GuildGiftRecipientsController)SceneManager.Instance.SceneController!).GiftCount.Text);
    }

    [Fact]
    public void Gifts_leave_the_stock_of_their_sender()
    {
        Found();
        var gift = Data.Gifts.Keys.First();
        Game.Change(player => player.Gifts[gift] = 3);
        Open(new GuildGiftsSceneModel { Gifts = Me.Gifts! });
        Press("3");
        Press("SELECT ALL");
        Press("Send 1 Total");
        Assert.True(Shows("GUILD GIFTS SENT"));
        Press("OK");
        Assert.Equal((Scene.GuildGifts, 2), (SceneManager.Instance.CurrentScene, Me.Gifts![gift]));
        Assert.True(Shows("2"));
        Press("AUTOMATICALLY SEND ALL");
        Press("SEND GIFTS");
        Assert.Equal(0, Me.Gifts!.GetValueOrDefault(gift));
    }

    [Fact]
    public void Gifts_for_full_inboxes_stay_on_the_screen_with_a_reason()
    {
        Found();
        var gift = Data.Gifts.Keys.First();
        Game.Change(player => player.Gifts[gift] = 3);
        Game.Server.Change(static state => state.Config.Settings.MaxGiftMessages = 0);
        Open(new GuildGiftsSceneModel { Gifts = Me.Gifts! });
        Press("AUTOMATICALLY SEND ALL");
        Press("SEND GIFTS");
        Assert.True(Shows("Their letterboxes are full to the brim. The gifts are still yours."));
        Press("OK");
        Assert.Equal(Scene.GuildGifts, SceneManager.Instance.CurrentScene);
        Assert.True(Shows("3"));
    }

    /// <param name="isAutomatic">Whether all gifts are shared out, or some sent to a certain member.</param>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Gifts_for_a_member_who_has_just_left_are_kept_with_the_reason(bool isAutomatic)
    {
        Found();
        var gift = Data.Gifts.Keys.First();
        Game.Change(player => player.Gifts[gift] = 3);
        Open(new GuildGiftsSceneModel { Gifts = Me.Gifts! });
        Press(isAutomatic ? "AUTOMATICALLY SEND ALL" : "3");
        if (!isAutomatic) Press("SELECT ALL");
        Other(() => _other.Send(new GuildLeaveRequest()));
        Press(isAutomatic ? "SEND GIFTS" : "Send 1 Total");
        Assert.True(Shows("This player has left the guild."));
        Press("OK");
        Assert.Equal((Scene.GuildGifts, 3), (SceneManager.Instance.CurrentScene, Me.Gifts![gift]));
    }

    [Fact]
    public void A_row_that_is_used_again_does_not_go_on_counting_for_the_former_recipient()
    {
        Open(NavigationUtil.Need("Settings"));
        var row = SceneManager.Instance.SceneController!.SceneObject.Make("guilds/recipient").Need<GuildGiftRecipientCellView>();
        row.SetCount(0, rolls: false);
        row.SetCount(1000, rolls: true);
        Game.Pass(0.1);
        Assert.InRange(int.Parse(row.CountText.Text, CultureInfo.InvariantCulture), 1, 999);
        row.SetCount(3, rolls: false);
        Game.Pass(0.5);
        Assert.Equal("3", row.CountText.Text);
    }
}
