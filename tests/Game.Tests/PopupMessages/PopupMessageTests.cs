using QV.Config;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class PopupMessageTests : ScreenTest
{
    private static PopupMessagesManager Manager => PopupMessagesManager.Instance;

    private static string? Shown => (ModalManager.Instance.ModalController?.SceneModel as PopupMessageModalModel)?.PopupMessageId;

    public PopupMessageTests()
    {
        World.Service<AutomaticModals>().Muted.Clear();
        PopupMessagesManager.Instantiate();
    }

    private void Close()
    {
        ModalManager.Instance.PopModal();
        Settle();
    }

    private void ComeAgain()
    {
        Open(new HeroBookSceneModel());
        Open(new MainMenuSceneModel());
    }

    private static void Message(string id, int order = 0, PopupMessageTriggerGroup where = PopupMessageTriggerGroup.Any, string context = "",
        bool instant = false) => Data.PopupMessages[id] = new()
        {
            PopupMessageId = id, DisplayOrder = order, TriggerGroup = where, TriggerContext = context, Instant = instant, AssetId = "", TemplateIds = [],
        };

    private static string Next(SceneModel model) => string.Join(' ', Manager.GetNextPopupMessages(new(model)).Select(message => message.PopupMessageId));

    [Fact]
    public void Two_messages_are_shown_in_order_and_the_third_after_a_pause()
    {
        Data.PopupMessageSettings.GlobalQueueMax = 2;
        foreach (var message in Data.PopupMessages.Values) message.Gate2 = null;
        Data.PopupMessages["opening_night"].AssetId = Data.PopupMessages["welcome_back"].AssetId;
        Open(new MainMenuSceneModel());
        Assert.Equal("opening_night", Shown);
        Assert.Contains("Opening night", ModalManager.Instance.ModalController!.SceneObject.GetAllBelow<Label>().Select(label => label.Text));
        // Its dismiss button opens the next one.
        World.Tap(ModalManager.Instance.ModalController.SceneObject.NeedBelow<PopupMessageDismissButton>().Object);
        Settle();
        Assert.Equal("masquerade", Shown);
        Close();
        Assert.Null(Shown);

        ComeAgain();
        Assert.Null(Shown);
        Data.PopupMessageSettings.GlobalQueueCooldownSeconds = 5;
        Driver.Pass(5);
        ComeAgain();
        Assert.Equal("sunrise_trunk", Shown);
    }

    [Fact]
    public void A_player_who_follows_a_message_sees_no_further_ones()
    {
        foreach (var message in Data.PopupMessages.Values) message.Gate2 = null;
        Data.PopupMessageSettings.GlobalQueueMax = 2;
        Data.PopupMessages["masquerade"].DisplayOrder = -1;
        Open(new MainMenuSceneModel());
        Assert.Equal("masquerade", Shown);
        World.Tap(ModalManager.Instance.ModalController!.SceneObject.NeedBelow<PopupMessageLocationButton>().Object);
        Data.PopupMessageSettings.GlobalQueueMax = 0;
        Settle();
        Assert.Equal((Scene.Leaderboard, null), (SceneManager.Instance.CurrentScene, Shown));
    }

    [Fact]
    public void Urgent_messages_come_first_and_also_in_the_pause()
    {
        Data.PopupMessageSettings.GlobalQueueMax = 2;
        Data.PopupMessages.Clear();
        Message("late", 3);
        Message("early", 1);
        Message("urgent", 50, instant: true);
        Assert.Equal("urgent early", Next(new MainMenuSceneModel()));
        Manager.SetMessageShown("early");
        Manager.SetMessageShown("other");
        Assert.Equal("urgent", Next(new MainMenuSceneModel()));
    }

    [Fact]
    public void Messages_show_only_on_their_screens_and_for_their_quest()
    {
        Data.PopupMessages.Clear();
        Data.PopupMessageSettings.GlobalQueueMax = 10;
        Message("any", 1);
        Message("home", 2, PopupMessageTriggerGroup.StoreActivityMap);
        Message("quest", 3, PopupMessageTriggerGroup.DungeonQuest);
        Message("cellar", 4, PopupMessageTriggerGroup.ActivityMapCampaignMapDungeonQuest, context: "cellar");
        Message("nowhere", 5, (PopupMessageTriggerGroup)99);
        Assert.Equal("any home", Next(new MainMenuSceneModel()));
        Assert.Equal("any home", Next(new ActivityMapModel()));
        Assert.Equal("any quest cellar", Next(new SamplePlaceModel(Scene.DungeonQuest, "cellar")));
        Assert.Equal("any quest", Next(new SamplePlaceModel(Scene.DungeonQuest, "attic")));
        Assert.Equal("", Next(new HeroBookSceneModel()));
    }

    [Fact]
    public void A_message_pauses_after_each_time_and_ends_after_its_limit()
    {
        Game.Change(static player => player.Stats.Level = 4);
        Data.PopupMessageSettings.GlobalQueueMax = 10;
        for (var time = 1; time <= 3; time++)
        {
            Assert.Contains("sunrise_trunk", Next(new MainMenuSceneModel()));
            Manager.SetMessageShown("sunrise_trunk");
            Driver.Until(() => Me.PopupMessagesBlacklist?.Contains("sunrise_trunk") == true, "the server's list");
            Assert.DoesNotContain("sunrise_trunk", Next(new MainMenuSceneModel()));
            Game.Server.Clock.Shift += TimeSpan.FromHours(23);
            Game.Poll();
            Assert.Contains("sunrise_trunk", Me.PopupMessagesBlacklist!);
            Game.Server.Clock.Shift += TimeSpan.FromHours(2);
            Game.Poll();
        }
        Assert.Contains("sunrise_trunk", Me.PopupMessagesBlacklist!);
    }

    [Fact]
    public void Players_are_welcomed_back_once_after_each_week_away()
    {
        Game.Change(static player => player.Stats.Level = 9);
        ReturnAfter(days: 0, isWelcomed: false);
        ReturnAfter(days: 6, isWelcomed: false);
        for (var time = 0; time < 3; time++)
        {
            ReturnAfter(days: 7, isWelcomed: true);
            ReturnAfter(days: 2, isWelcomed: false);
        }

        void ReturnAfter(int days, bool isWelcomed)
        {
            Game.Server.Clock.Shift += TimeSpan.FromDays(days);
            Game.Poll();
            Assert.Equal(isWelcomed, Me.PopupMessagesBlacklist?.Contains("welcome_back") != true);
            if (!isWelcomed) return;
            Manager.SetMessageShown("welcome_back");
            Driver.Until(() => Me.PopupMessagesBlacklist?.Contains("welcome_back") == true, "the server's list");
        }
    }

    [Fact]
    public void A_message_that_comes_back_from_behind_another_modal_counts_once()
    {
        Open(new HeroBookSceneModel());
        ModalManager.Instance.PushModal(new PopupMessageModalModel("opening_night"));
        Settle();
        ModalManager.Instance.PushModal(new PopupMessageModalModel("gone"));
        Settle();
        Assert.Equal("opening_night", Shown);
        Data.PopupMessageSettings.GlobalQueueMax = 2;
        Assert.True(Manager.RateLimitCanShow);
    }

    [Fact]
    public void A_message_that_the_player_opens_while_it_rests_still_comes_by_itself_afterwards()
    {
        Game.Change(static player => player.Stats.Level = 4);
        Data.PopupMessageSettings.GlobalQueueMax = 10;
        Manager.SetMessageShown("sunrise_trunk");
        Driver.Until(() => Me.PopupMessagesBlacklist?.Contains("sunrise_trunk") == true, "the server's list");
        Manager.SetMessageShown("sunrise_trunk");
        Game.Poll();
        Game.Server.Clock.Shift += TimeSpan.FromHours(25);
        Game.Poll();
        Assert.Contains("sunrise_trunk", Next(new MainMenuSceneModel()));
    }

    [Fact]
    public void A_message_that_was_removed_doesnt_block_the_next_one()
    {
        Open(new HeroBookSceneModel());
        ModalManager.Instance.PushModal(new PopupMessageModalModel("gone"));
        Settle();
        Assert.False(ModalManager.Instance.ModalIsActive);
        Assert.Contains(Game.Log, line => line.Contains("\"gone\" has nothing to show"));
    }
}
