using Vantorial.Engine;

namespace QV.Tests;

public sealed class DeviceLinkTests : StartTest
{
    [Fact]
    public void Developers_link_two_devices_by_the_stand_in_for_an_account()
    {
        using var hers = StartForDevelopers("hers");
        using var his = StartForDevelopers("his");
        var (juliet, romeo) = (PlayerOf(hers), PlayerOf(his));

        SignIn(hers);
        hers.Driver.Press("LINK DEVICE");
        hers.Driver.Until(() => hers.Driver.Shows("UNLINK DEVICE"), "the link");

        SignIn(his);
        Switch(his, "LINK DEVICE");
        his.Driver.Until(() => PlayerOf(his) == juliet, "her player");
        ReachMainMenu(his);

        OpenSettings(his);
        Switch(his, "UNLINK DEVICE");
        his.Driver.Until(() => PlayerOf(his) == romeo, "his own player");
        ReachMainMenu(his);
    }

    private TestGame StartForDevelopers(string token)
    {
        var game = StartGame(token);
        game.World.Service<StoredSettings>().Set(DebugOptions.Setting, 1);
        AnswerFirstQuestions(game);
        return game;
    }

    private static void SignIn(TestGame game)
    {
        OpenSettings(game);
        game.Driver.Press("GOOGLE PLAY SIGN IN");
        using var entered = game.World.Enter();
        var modal = (SingleInputFieldModalController)ModalManager.Instance.ModalController!;
        modal.Field.Text = "juliet";
        modal.OkButton.SimulateClick(trackAnalytics: false);
        game.Driver.Settle();
    }

    private static string? PlayerOf(TestGame game)
    {
        using var entered = game.World.Enter();
        return ProfileManager.Player?.BasicInfo?.GamerId;
    }

    private static void OpenSettings(TestGame game)
    {
        using var entered = game.World.Enter();
        SceneManager.Instance.PushScene(new SettingsSceneModel());
        game.Driver.Settle();
    }

    private static void Switch(TestGame game, string button)
    {
        game.Driver.Press(button);
        game.Driver.Until(() => game.Driver.Shows("Are you sure?"), "the question");
        game.Driver.Press("OK");
    }
}
