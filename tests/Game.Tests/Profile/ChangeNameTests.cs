using QV.Config;
using QV.Server;

namespace QV.Tests;

/// <summary>The dialog for the player's name, which a map opens during the tutorial.</summary>
public sealed class ChangeNameTests : ScreenTest
{
    private const string Asks = Config_TutorialConstants.name_2_prompt;

    private static ChangePlayerDisplayController? Dialog => ModalManager.Instance.ModalController as ChangePlayerDisplayController;

    [Fact]
    public void The_map_asks_for_a_name_until_the_player_has_decided()
    {
        Game.Change(player => player.AdvanceTutorial(player.Game.Rules.Victories[Data.TutorialOverrides.NameMission]));
        Assert.Contains(Asks, Me.TutorialStates!);
        SceneManager.Instance.PushScene(NavigationUtil.Need($"World/{Data.Settings.CampaignWorldId}"));
        Driver.Until(static () => Dialog is not null, "the question for the name");
        Settle();

        Dialog!.OnScrimPressedCallback();
        Settle();
        Assert.NotNull(Dialog);

        Dialog.InputField.Text = " juniper vale ";
        Press("CHANGE NICKNAME");
        Driver.Until(() => Shows("juniper vale can't be your name. Try another one."), "the refusal");

        Dialog.InputField.Text = "Paper Lion";
        Press("CHANGE NICKNAME");
        Driver.Until(static () => Dialog is null, "the closed dialog");
        Settle();
        Assert.Equal("Paper Lion", Me.BasicInfo!.Display);
        Assert.DoesNotContain(Asks, Me.TutorialStates!);
        Assert.Null(Dialog);
    }

    [Fact]
    public void The_question_can_be_answered_after_another_screen_has_replaced_the_map()
    {
        Game.Change(player => player.AdvanceTutorial(player.Game.Rules.Victories[Data.TutorialOverrides.NameMission]));
        SceneManager.Instance.PushScene(NavigationUtil.Need($"World/{Data.Settings.CampaignWorldId}"));
        Driver.Until(static () => Dialog is not null, "the question for the name");
        Settle();
        SceneManager.Instance.PushScene(NavigationUtil.Need("Settings"));
        Driver.Until(static () => SceneManager.Instance.SceneController?.SceneModel is SettingsSceneModel, "the settings");
        Settle();
        Press("KEEP NICKNAME");
        Driver.Until(static () => Dialog is null, "the closed dialog");
        Driver.UntilAnswered();
        Assert.DoesNotContain(Asks, Me.TutorialStates!);
    }

    [Fact]
    public void The_dialog_stays_open_until_the_server_has_answered()
    {
        Open(NavigationUtil.Need("Settings"));
        ModalManager.Instance.PushModal(new ChangePlayerDisplayModel());
        Settle();
        var slow = Game.Server.Faults.Inject(FaultKind.Stall, "playerdisplay/change");
        Dialog!.InputField.Text = "juniper vale";
        Press("CHANGE NICKNAME");
        Driver.Until(() => slow.Hits == 1, "the request");
        Dialog!.BackButtonCallback();
        Driver.Pass(1);
        slow.Release();
        Driver.Until(() => Shows("juniper vale can't be your name. Try another one."), "the refusal");
    }

    [Fact]
    public void Nothing_is_sent_for_the_old_name_and_suggestions_are_free_names()
    {
        Open(NavigationUtil.Need("Settings"));
        var (changes, before) = (0, Me.BasicInfo!.Display);
        ModalManager.Instance.PushModal(new ChangePlayerDisplayModel { NameChangedCallback = () => changes++ });
        Settle();
        Press("KEEP NICKNAME");
        Settle();
        Assert.Equal((1, before, null), (changes, Me.BasicInfo!.Display, Dialog));

        ModalManager.Instance.PushModal(new ChangePlayerDisplayModel());
        Settle();
        Press("SUGGEST");
        Driver.Until(() => Dialog!.InputField.Text != before, "a suggestion");
        Assert.True(Shows("CHANGE NICKNAME"));
        Dialog!.InputField.Text = "  ";
        Assert.True(Dialog.ContinueButton.Disabled);
    }
}
