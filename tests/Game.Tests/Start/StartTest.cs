using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

/// <summary>A base class for tests of the start-up. The tests are split into several classes, which run in parallel.</summary>
public abstract class StartTest : IDisposable
{
    private protected static ServerOptions Options { get; } = TestContent.Options with { SdkToken = "token" };

    private protected GameServer Server { get; } = GameServer.Start(Options);

    public void Dispose()
    {
        Server.Dispose();
        GC.SuppressFinalize(this);
    }

    /// <summary>Starts the game on the device with this token.</summary>
    /// <param name="device">Keeps files and settings between several starts.</param>
    private protected TestGame StartGame(string token, bool safeMode = false, ServerAddress? address = null, Device? device = null)
    {
        var game = new TestGame(Server);
        using var entered = game.World.Enter();
        if (device is not null)
        {
            game.World.Provide(device);
            game.World.Provide(new StoredSettings());
        }
        GameParts.AddTo(game.World);
        AuthManager.Instance.DeviceAuthToken.StoreDeviceAuthToken(token);
        if (address is not null) game.World.Provide(address);
        if (safeMode) game.World.Service<StoredSettings>().Set(StartupManager.SAFE_MODE_KEY, 1);
        game.World.Load("LoadingScreen");
        return game;
    }

    /// <summary>Answers the questions for new players.</summary>
    private protected static void AnswerFirstQuestions(TestGame newcomer)
    {
        newcomer.Driver.Press("New");
        newcomer.Driver.Press("TAKE MY SEAT");
        ReachMainMenu(newcomer);
    }

    private protected static void ReachMainMenu(TestGame game)
    {
        game.Driver.Until(() => SceneManager.Instance is { CurrentScene: Scene.MainMenu, ProcessingPendingSceneRecords: false }, "the main menu");
        Assert.True(StartupManager.Instance.LegalSettingsChecked);
        // Popup messages are not part of these tests.
        using (game.World.Enter()) ModalManager.Instance.ClearAllDismissibleModals();
        game.Driver.Until(() => !ModalManager.Instance.ModalIsActive, "the messages to go");
    }

    protected sealed class SameFolder(string folder) : Device
    {
        public override string DataFolder => folder;
    }

    private protected static void Follow(TestGame game, string link)
    {
        using var entered = game.World.Enter();
        TheQuorvikManager.Instance.DidOpenFromDeepLink(link);
    }
}
