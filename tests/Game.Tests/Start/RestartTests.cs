using QV.Config;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class RestartTests : StartTest
{
    [Fact]
    public void A_restart_during_the_first_sign_in_leads_to_the_main_menu_without_leaks()
    {
        Server.Faults.Inject(ErrorReason.LinkAccount_Unauthorized, "authenticate");
        using var game = StartGame(token: "hasty");
        game.Driver.Press("RETRY");
        game.Pass(1.5);
        AnswerFirstQuestions(game);
        Assert.Equal(["ChromeController", "MainMenu", "Persistent"], game.World.Scenes.Select(scene => scene.Name).Order());
    }

    [Fact]
    public void Earned_experience_is_shown_once_and_each_account_accepts_its_own_terms()
    {
        using var game = StartGame(token: "winner");
        AnswerFirstQuestions(game);
        var winner = ProfileManager.Player.BasicInfo!.GamerId;
        Server.Change(state => state.Find(winner)!.Grant(new Reward("xp", LootItemType.Currency, 12)));
        game.Poll();
        game.Pass(2);
        Assert.True(game.Driver.Shows("+12 EXP"));
        game.Pass(4);
        Assert.False(game.Driver.Shows("+12 EXP"));

        using (game.World.Enter()) AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken("somebody else");
        using (game.World.Enter()) ChromeManager.Instance.RestartApp("Loading...");
        game.Pass(1.5);
        game.Driver.Press("TAKE MY SEAT");
        ReachMainMenu(game);
        Assert.NotEqual(winner, ProfileManager.Player.BasicInfo!.GamerId);
    }

    [Fact]
    public void A_message_that_a_restart_has_closed_is_shown_again()
    {
        using var game = StartGame(token: "reader");
        game.Driver.Press("New");
        game.Driver.Press("TAKE MY SEAT");
        game.Driver.Until(() => game.Driver.Shows("Opening night"), "the message");
        using (game.World.Enter()) ChromeManager.Instance.RestartApp("Loading...");
        game.Driver.Until(() => !game.Driver.Shows("Opening night"), "the restart");
        game.Driver.Until(() => game.Driver.Shows("Opening night"), "the same message");
    }

    [Fact]
    public void Toasts_appear_after_a_restart_that_has_interrupted_one()
    {
        using var game = StartGame(token: "interrupted");
        AnswerFirstQuestions(game);
        // Another device signs in to the account while the toast of a quest is visible.
        Server.Faults.Inject(ErrorReason.RefreshSession, "quest/");
        Show(new() { Title = "Before", ViewedCallback = QuestUtils.SetQuestSeen, ViewedContext = new OrderedMap<string, QuestModalState>() });
        game.Pass(4);
        game.Driver.Press("OK");
        game.Pass(1.5);
        ReachMainMenu(game);
        Show(new() { Title = "After" });

        void Show(ToastInfo toast)
        {
            using (game.World.Enter()) ChromeManager.Instance.Chrome.QueueLocalToast(toast);
            game.Driver.Until(() => game.Driver.Shows(toast.Title!), $"the toast {toast.Title}");
        }
    }

    [Fact]
    public void A_restart_while_a_screen_closes_puts_the_background_behind_the_next_one()
    {
        using var game = StartGame(token: "leaver");
        AnswerFirstQuestions(game);
        using (game.World.Enter()) SceneManager.Instance.PushScene(new TeamManagementSceneModel());
        game.Driver.Until(() => SceneManager.Instance is { CurrentScene: Scene.TeamManagement, ProcessingPendingSceneRecords: false }, "the team");
        // Another device has signed in to the account. The game notices it when the screen saves the team.
        Server.Faults.Inject(ErrorReason.RefreshSession, "team");
        using (game.World.Enter())
        {
            TeamUtil.Instance.UnequipHero(0, 0, 0);
            SceneManager.Instance.PopScene();
        }
        game.Driver.Press("OK");
        game.Pass(1.5);
        ReachMainMenu(game);
        var chrome = ChromeManager.Instance.Chrome;
        Assert.Equal((-1, 20), (chrome.BackgroundCanvas.Order, chrome.ChromeCanvas.Order));
    }

    [Fact]
    public void A_message_of_the_first_screen_waits_until_the_loading_screen_has_gone()
    {
        using (var before = StartGame(token: "crafter"))
        {
            AnswerFirstQuestions(before);
            var crafter = ProfileManager.Player.BasicInfo!.GamerId;
            Server.Change(state =>
            {
                var player = state.Find(crafter)!;
                player.Stats.Level = 9;
                player.Grant(new Reward("thread_silk", LootItemType.Catalyst, 4));
                player.Grant(new Reward("gold", LootItemType.Currency, 500));
            });
        }
        using var game = StartGame(token: "crafter");
        game.Driver.Until(() => game.Driver.Below<PopupMessageModalController>().Exists(static message => message.Object.GetAbove<Canvas>()?.Enabled != false
            && message.Object.GetAllBelow<Canvas>(inactiveToo: true).TrueForAll(static page => page.Enabled)), "the message");
        Assert.Empty(game.Driver.Below<LoadingSceneController>());
    }
}
