using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class SafeModeTests : StartTest
{
    [Fact]
    public void A_game_that_wont_start_shows_its_tools_without_a_server()
    {
        Server.Faults.Inject(FaultKind.Unavailable, "authenticate", times: 99);
        using var game = StartGame(token: "broken", safeMode: true);
        game.Until(() => SceneManager.Instance.CurrentScene == Scene.SafeMode, "the tools");
        game.Until(() => game.Driver.Below<Label>().Any(label => label.Text.Contains(DeviceAuthToken.ComputeSHA1("broken")!, StringComparison.Ordinal)),
            "the code that support asks for");
        Server.Faults.Inject(FaultKind.Unavailable, "debug", times: 9);
        game.Driver.Press("Reset Account");
        game.Driver.Press("CONTINUE");
        game.Until(() => game.Driver.Shows("The server has refused to do that."), "the bad news");
        game.Driver.Press("OK");
        game.Pass(1);

        // The new server is used from the next start on.
        game.Driver.Press("Set Server Environment");
        game.Until(() => game.Driver.Shows("Use this server"), "the choice");
        foreach (var (typed, chosen) in new[] { ("http://example.org", null), ("https://example.org", "https://example.org/") })
        {
            using (game.World.Enter()) Vantorial.Engine.World.Current.Scenes.SelectMany(scene => scene.Root.GetAllBelow<InputField>()).Single().Text = typed;
            game.Driver.Press("Use this server");
            Assert.Equal(chosen, ServerAddress.Chosen?.AbsoluteUri);
            if (chosen is null) game.Driver.Press("OK");
        }
        game.Driver.Press("Production");
        Assert.Null(ServerAddress.Chosen);
        using (game.World.Enter()) SceneManager.Instance.PopScene();
        Server.Faults.Clear();
        game.Driver.Press("Start the game");
        Assert.False(game.World.Service<StoredSettings>().Has(StartupManager.SAFE_MODE_KEY));
        AnswerFirstQuestions(game);
    }
}
