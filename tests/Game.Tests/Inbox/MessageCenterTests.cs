using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class MessageCenterTests : ScreenTest
{
    private static readonly Reward Gold = new("gold", LootItemType.Currency, 100);

    private readonly List<string> _claims = [];

    public MessageCenterTests()
    {
        Analytics.Instance.Add(new ClaimRecorder(_claims));
        Analytics.Instance.Setup();
        // Their rows have the same button.
        Game.Change(static player => player.CampaignClaims.Clear());
    }

    private static IEnumerable<string> Rows =>
        SceneManager.Instance.SceneController!.SceneObject.GetAllBelow<MessageCell>().Select(static cell => cell.TitleText.Text);

    [Fact]
    public void A_claimed_message_pays_and_disappears()
    {
        Send(Message("a", openable: false), Message("b", openable: false));
        Open(new MessageCenterSceneModel());
        var gold = Game.AmountOf("gold");
        Press("CLAIM");
        Assert.Equal(["b"], Rows);
        Assert.Equal(gold + 100, Game.AmountOf("gold"));
        Assert.Equal(["a"], _claims);
    }

    [Fact]
    public void The_row_after_an_opened_letter_is_as_bright_as_before()
    {
        Send(Message("a"), Message("b"));
        Open(new MessageCenterSceneModel());
        var bright = Driver.Below<MessageCell>()[0].OpenText.Color;
        Press("OPEN");
        Press("CLAIM");
        Assert.Equal(["b"], Rows);
        Assert.Equal(bright, Driver.Below<MessageCell>()[0].OpenText.Color);
    }

    [Fact]
    public void Claim_all_is_one_request_and_leaves_letters_that_have_to_be_opened()
    {
        Send(Message("a", openable: false), Message("letter", claimable: false), Message("b"));
        Open(new MessageCenterSceneModel());
        var gold = Game.AmountOf("gold");
        Press("CLAIM ALL");
        Assert.Equal(["letter"], Rows);
        Assert.Equal(gold + 200, Game.AmountOf("gold"));
        Assert.Equal(["a", "b"], _claims);
        Assert.False(Shows("CLAIM ALL"));
    }

    [Fact]
    public void A_counter_rises_when_the_claimed_currency_has_flown_there()
    {
        Send(Message("a", openable: false));
        Open(new MessageCenterSceneModel());
        var counter = ChromeManager.Instance.Chrome.GamerHudBar.GoldAmount;
        var (before, begun) = (counter.Text, double.NaN);
        World.Tap(Driver.Below<MessageCell>()[0].ClaimButton.Object);
        Driver.Until(() =>
        {
            if (double.IsNaN(begun) && SceneManager.Instance.SceneController!.SceneObject.Children.Any(static child => child.Name == "PurchaseFlight"))
                begun = World.Clock.Time;
            return counter.Text != before;
        }, "the new amount");
        Assert.InRange(World.Clock.Time - begun, 0.45, 0.6);
    }

    [Fact]
    public void The_age_of_a_message_counts_whole_days()
    {
        Game.Change(static player =>
        {
            foreach (var hours in new[] { -5, 23, 30, 47, 48 })
            {
                var message = Message($"{hours}");
                message.Timestamp = DateTimeUTC.FromDateTime(player.Game.Now.AddHours(-hours));
                player.InboxMessages.Add(message);
            }
            player.InboxMessages.Add(Message("none"));
        });
        Open(new MessageCenterSceneModel());
        Driver.Below<TableRect>()[0].VerticalNormalizedPosition = 0;
        Settle();
        var cells = Driver.Below<MessageCell>().OrderBy(static cell => cell.Name).ToList();
        Assert.Equal(["Today", "Today", "Yesterday", "Yesterday", "2 days ago"], cells.Take(5).Select(static cell => cell.DateText.Text));
        Assert.False(cells[5].DateText.Object.Active);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void An_instalment_of_a_pass_is_claimed_once_by_its_button_or_its_row(bool pressesRow)
    {
        var product = RecurringProductUtil.GetRecurringStoreProducts()[0];
        Game.Change(player => player.Profile.RecurringProducts = new()
        {
            [product.StoreProductId] = new(product.StoreProductId, DateTimeUTC.Epoc, DateTimeUTC.FromDateTime(player.Game.Now.AddDays(9.5)), 10, "pass"),
        });
        Assert.Equal(1, RecurringProductUtil.CountClaimableRecurringProducts());
        Open(new MessageCenterSceneModel());
        var before = Game.AmountOf(product.ItemId);
        if (pressesRow) World.Tap(Driver.Below<RecurringProductWidget>().Single().TitleText.Object);
        else Press("CLAIM");
        Settle();
        Assert.Equal(before + product.Amount, Game.AmountOf(product.ItemId));
        Assert.False(Shows("CLAIM"));
    }

    [Fact]
    public void An_opened_letter_is_claimed_by_its_button()
    {
        Game.Change(static player => player.SendLetter("from_marlow"));
        Open(new MessageCenterSceneModel());
        Press("OPEN");
        Assert.True(Shows("It got stuck again"));
        Press("CLAIM");
        Assert.Empty(Rows);
        Assert.Equal(["It got stuck again"], _claims);
    }

    [Fact]
    public void Gifts_of_other_players_are_shown_to_their_receiver()
    {
        var bouquet = new Reward("bouquet", LootItemType.Gift, 3);
        var (received, found) = (Message("received"), Message("found"));
        (received.HighlightedReward, found.Rewards) = (bouquet, [bouquet]);
        Send(received, found, Message("gold"));
        Open(new MessageCenterSceneModel());
        foreach (var cell in Driver.Below<MessageCell>())
        {
            var sign = new SceneObject("sign", cell.Gift.Object).Add(new GiftCardVisibility { VisibleReceiver = true });
            cell.Setup(cell.Message!);
            var isGift = cell.TitleText.Text != "gold";
            Assert.Equal((isGift, !isGift, cell.TitleText.Text == "received"), (cell.Gift.Object.Active, cell.Card.Object.Active, sign.Object.ActiveInTree));
            if (isGift) Assert.Equal("3", cell.Gift.Object.NeedBelow<Label>().Text);
        }
        // The gift leaves the press to the row.
        World.Tap(Driver.Below<MessageCell>()[0].Gift.Object);
        Settle();
        Assert.True(ModalManager.Instance.ModalIsActive);
    }

    [Fact]
    public void The_button_of_a_letter_reports_which_window_it_opens()
    {
        var presses = new List<string>();
        Analytics.Instance.Add(new PressRecorder(presses));
        Analytics.Instance.Setup();
        var ((id, layout), notice) = (Data.InboxMessageLayouts!.First(), $"Popup/{Data.PopupMessages.Keys.First()}");
        layout.SceneLocation = notice;
        var letter = Message("a");
        letter.InboxMessageLayoutId = id;
        Send(letter);
        Open(new MessageCenterSceneModel());
        Press("OPEN");
        World.Tap(Driver.Below<InboxMessageButton>().Single().Object);
        Settle();
        Assert.Equal(Scene.PopupMessageModal, ModalManager.Instance.ModalController!.SceneModel!.Scene);
        Assert.EndsWith($" > PopupMessageModal {notice}", Assert.Single(presses));
    }

    [Fact]
    public void A_letter_that_arrives_while_the_inbox_is_open_is_shown()
    {
        Open(new MessageCenterSceneModel());
        Assert.True(Shows("No letters today"));
        Game.Change(static player => player.SendLetter("from_quill"));
        Settle();
        Assert.Equal(["Bad news"], Rows);
    }

    /// <summary>Letters that arrive while the friends are open, and the other way round.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_tabs_of_the_inbox_count_what_arrives_on_the_other_one(bool isFriendsOpen)
    {
        Open(isFriendsOpen ? new FriendManagementModel() : new MessageCenterSceneModel());
        Game.Change(player =>
        {
            if (isFriendsOpen) player.SendLetter("from_quill");
            else player.FriendRequests.Add(new(player.Game.Bots.First().Card, player.Game.Time));
        });
        Settle();
        var (tab, count) = isFriendsOpen ? ("MESSAGES", MessageCenterController.GetClaimableCount()) : ("FRIENDS", 1);
        Assert.True(Shows($"{tab}\n<size=78%>({count} NEW)</size>"));
    }

    [Fact]
    public void The_inbox_opens_although_a_release_lists_a_piece_of_news_twice()
    {
        var news = Data.MessageCenterSettings!.MessageItems!;
        Data.TemplatePrefabs[news[0]].Gate2 = null;
        news.Add(news[0]);
        Send(Message("a"));
        Open(new MessageCenterSceneModel());
        Assert.Equal(["a"], Rows);
    }

    [Fact]
    public void News_that_fit_their_height_to_the_text_leave_the_next_row_free()
    {
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            File.WriteAllText(Path.Combine(folder.CreateSubdirectory("templates/inbox").FullName, "news.xml"), """
                <Template>
                  <TemplateAssetView size="304 10">
                    <and.VerticalGroup/>
                    <and.ContentFitter height="preferred"/>
                    <Label text="{{title}}{{title}}{{title}}{{title}}" fontSize="20"><and.TemplateAssetText/></Label>
                  </TemplateAssetView>
                </Template>
                """);
            World.Provide(new Assets(folder.FullName, World.Service<Assets>()));
            World.Provide(new SceneFiles());
            var news = Data.TemplatePrefabs[Data.MessageCenterSettings!.MessageItems!.Single()];
            news.Gate2 = null;
            Open(new MessageCenterSceneModel());
            AssertRoom(lines: 3);
            Data.Templates["longer"] = [new("title", "A Cord for the Curtain, and a Curtain for the Cord")];
            news.TemplateIds.Add("longer");
            SceneManager.Instance.RefreshCurrentScene();
            Settle();
            AssertRoom(lines: 6);
        }
        finally { folder.Delete(recursive: true); }

        void AssertRoom(int lines)
        {
            var (row, next) = (Driver.Below<TableRect>()[0].ItemAt(1, 0)!.Rect, Driver.Below<TableRect>()[0].ItemAt(1, 1)!.Rect);
            Assert.True(row.Height > lines * 20);
            Assert.True(next.ToWorld(new(0, next.Box.Top, 0)).Y <= row.ToWorld(new(0, row.Box.Bottom, 0)).Y);
        }
    }

    [Fact]
    public void The_picture_of_an_empty_inbox_leaves_room_for_the_offer_to_subscribe()
    {
        Open(new MessageCenterSceneModel());
        Assert.True(Shows("No letters today"));
        var (offer, picture) = (Driver.Below<VipInfoView>().Single().Rect, Driver.Below<MessageCenterController>()[0].EmptySection.Rect);
        Assert.True(picture.ToWorld(new(0, picture.Box.Top, 0)).Y <= offer.ToWorld(new(0, offer.Box.Bottom, 0)).Y);
    }

    [Fact]
    public void The_screen_stays_until_pending_claims_are_answered()
    {
        Send(Message("a", openable: false));
        Open(new MessageCenterSceneModel());
        Game.Server.Faults.Inject(FaultKind.LoseResponse, ProtocolConstants.ClaimInboxMessageUrl);
        var gold = Game.AmountOf("gold");
        Driver.Below<MessageCell>()[0].ClaimButton.HandleOnClick(trackAnalytics: false);
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Settle();
        Assert.Equal(Scene.MainMenu, SceneManager.Instance.SceneController!.SceneModel!.Scene);
        Assert.Empty(Me.InboxMessages!);
        Assert.Equal(gold + 100, Game.AmountOf("gold"));
    }

    [Fact]
    public void Late_responses_pay_once_however_often_the_player_has_pressed()
    {
        Send(Message("a", openable: false), Message("b", openable: false));
        Open(new MessageCenterSceneModel());
        var late = Game.Server.Faults.Inject(FaultKind.StallHalfway, "inbox/claim");
        var gold = Game.AmountOf("gold");
        for (var i = 0; i < 3; i++)
        {
            foreach (var cell in Driver.Below<MessageCell>()) cell.ClaimButton.HandleOnClick(trackAnalytics: false);
            Driver.Below<MessageCenterController>()[0].FooterButton.HandleOnClick(trackAnalytics: false);
            Driver.Until(() => late.Hits > 0, "the first claim");
            Game.Pass(1);
        }
        SceneManager.Instance.PushScene(new MainMenuSceneModel());
        Game.Pass(2);
        Assert.Single(Driver.Below<MessageCenterController>());
        late.Release();
        Driver.Until(() => Driver.Below<MessageCenterController>().Count == 0, "the main menu");
        Assert.Empty(Me.InboxMessages!);
        Assert.Equal(gold + 200, Game.AmountOf("gold"));
    }

    /// <summary>Walks through all letters in one language, as a player would.</summary>
    [Theory]
    [InlineData("English")]
    [InlineData("French")]
    [InlineData("German")]
    public void Every_letter_fits_its_window_and_its_button_leads_to_an_open_place(string language)
    {
        LocalizationManager.ActiveLanguage = language;
        Game.Poll();
        var letters = Game.Server.Query(static state => state.Rules.Letters.Keys.ToList());
        Game.Change(player =>
        {
            foreach (var id in letters) player.SendLetter(id, "The Midnight Ushers of Lantern Meadow", "Bouquet", 100, 100, 100);
        });
        foreach (var message in Me.InboxMessages!.ToList())
        {
            if (SceneManager.Instance.CurrentScene != Scene.MessageCenter) Open(new MessageCenterSceneModel());
            Driver.Below<MessageCell>()[0].OpenButton.HandleOnClick(trackAnalytics: false);
            Settle();
            var letter = (HorizontalRewardsController)ModalManager.Instance.ModalController!;
            Assert.Equal(message.Body, letter.BodyText.Text);
            Assert.False(letter.BodyScrollRect.Vertical, $"\"{message.Body}\" is too long for its window");
            var layout = Data.InboxMessageLayouts!.GetValueOrDefault(message.InboxMessageLayoutId ?? "");
            Press(layout is not null ? letter.Object.GetAllBelow<InboxMessageButton>()[0].Text!.Text : letter.ConfirmText.Text);
            Assert.False(ModalManager.Instance.ModalIsActive);
            if (layout is not null) Assert.Equal(NavigationUtil.Need(layout.SceneLocation).Scene, SceneManager.Instance.CurrentScene);
        }
        Assert.Empty(Me.InboxMessages!);
    }

    [Fact]
    public void The_button_of_a_letter_keeps_its_own_words_if_the_layout_has_none()
    {
        var layout = Data.InboxMessageLayouts!.GetAt(0).Value;
        layout.ButtonText = new() { Value = "" };
        var message = Message("a");
        message.InboxMessageLayoutId = layout.Id;
        Send(message);
        Open(new MessageCenterSceneModel());
        Driver.Below<MessageCell>()[0].OpenButton.HandleOnClick(trackAnalytics: false);
        Settle();
        Assert.Equal("GO", ModalManager.Instance.ModalController!.SceneObject.NeedBelow<InboxMessageButton>().Text!.Text);
    }

    /// <summary>The server may be newer than the game.</summary>
    [Fact]
    public void A_letter_with_a_reward_that_has_no_card_opens_and_pays()
    {
        var letter = Message("odd");
        letter.Rewards.InsertRange(0, [new("", LootItemType.Nothing, 1), new("moon", (LootItemType)99, 1)]);
        Send(letter);
        var gold = Game.AmountOf("gold");
        Open(new MessageCenterSceneModel());
        Driver.Below<MessageCell>()[0].OpenButton.HandleOnClick(trackAnalytics: false);
        Settle();
        Press(((HorizontalRewardsController)ModalManager.Instance.ModalController!).ConfirmText.Text);
        Assert.Equal(gold + Gold.Amount, Game.AmountOf("gold"));
        Assert.Empty(Game.Errors());
    }

    [Fact]
    public void An_invitation_to_a_guild_waits_until_it_is_declined()
    {
        Game.Change(static player => (player.Profile.InboxGuildInvites ??= [])
            .Add(new(player.Game.FindByName("Juniper Vale")!.Card, player.Game.FindOpenGuilds("", 1).Single().Info, player.Game.Time)));
        Open(new MessageCenterSceneModel());
        Press("Join my Guild");
        Press("VIEW GUILD");
        Assert.Equal(Scene.GuildDetails, SceneManager.Instance.CurrentScene);
        SceneManager.Instance.PopScene();
        Settle();
        Press("Join my Guild");
        ModalManager.Instance.PopModal();
        Settle();
        Press("Join my Guild");
        Press("DECLINE");
        Press("Decline");
        Assert.Empty(Me.InboxGuildInvites!);
        Assert.False(ModalManager.Instance.ModalIsActive || Shows("Join my Guild"));
    }

    private void Send(params InboxMessage[] messages) => Game.Change(player => player.InboxMessages.AddRange(messages));

    private static InboxMessage Message(string id, bool openable = true, bool claimable = true) => new(id, id, "", 0, openable, claimable, [Gold.Copy()]);

    private sealed class ClaimRecorder(List<string> claims) : AnalyticsModule
    {
        public override void InboxClaim(InboxMessage inboxMessage) => claims.Add(inboxMessage.Title);
    }
}
