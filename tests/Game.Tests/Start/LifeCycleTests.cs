using QV.Config;
using QV.Protocol;
using QV.Server;
using Vantorial.Engine;
using static QV.Config.QualitySettingChoice;

namespace QV.Tests;

public sealed class LifeCycleTests : ScreenTest
{
    private int Times(string text)
    {
        lock (Game.Log) return Game.Log.Count(line => line.Contains(text, StringComparison.Ordinal));
    }

    [Fact]
    public void Memory_is_released_after_some_screens_and_at_once_when_it_is_low()
    {
        Data.QualitySettingsAndroid = [new("", On, Off, Off, Off, sceneTransitionUnloadAssetThreshold: 3)];
        for (var i = 0; i < 6; i++) Open(i % 2 == 0 ? new HeroBookSceneModel() : new GearListSceneModel());
        Assert.Equal(2, Times("Unloading unused assets."));

        Driver.Pass(4);
        LowMemoryHandler.Instance.OnLowMemory();
        Driver.Pass(4);
        LowMemoryHandler.Instance.OnLowMemory();
        LowMemoryHandler.Instance.OnLowMemory();
        Assert.Equal(1, Times("Low Memory Warning Received!!!"));
        Open(new HeroBookSceneModel());
        Assert.Equal(3, Times("Unloading unused assets."));
    }

    private sealed class Poll : IPollingModule
    {
        public string Story { get; private set; } = "";
        public bool IsPolling => false;
        public void Initialize() => Story += "begins ";
        public void Update(Component source, Scene scene, ChromeLayout chromeLayout) { }
        public void Reset() => Story += "ends ";
        public void ForcePoll() { }
    }

    [Fact]
    public void Polls_end_with_a_session_and_begin_with_the_next()
    {
        var poll = new Poll();
        PollingManager.Instance.Add(poll);
        Driver.Pass(0.1);
        var again = StartupManager.Instance.StartRoutine(StartupManager.Instance.SignInAgain());
        Driver.Until(() => again.Ended, "the new session");
        Driver.Pass(0.1);
        Assert.Equal("begins ends begins ", poll.Story);
    }

    /// <summary>A request for the old account, such as a purchase, must not reach the new one.</summary>
    [Fact]
    public void The_game_begins_anew_if_the_server_no_longer_has_the_account()
    {
        var old = Me.BasicInfo!.GamerId;
        Open(new HeroBookSceneModel());
        Game.Server.Change(game => new DeleteAccount().Handle(new(), game.Find(old)!));
        var request = ThriftServer.Instance.Send(new PollSocialDataRequest());
        Driver.Until(static () => SceneManager.Instance.SceneController is LoadingSceneController, "the loading screen");
        Driver.Until(static () => !StartupManager.Instance.LegalSettingsChecked, "the questions for new players");
        Assert.Equal((false, false), (request.Done, Me.BasicInfo!.GamerId == old));
    }

    private sealed class Bell : PushService
    {
        public override Work<string> RequestToken() => Vantorial.Engine.World.Current.Service<Workers>().Run(() => "token");
    }

    [Fact]
    public void Push_registration_completes_even_if_the_session_is_renewed_meanwhile()
    {
        var messages = NotificationManager.Instance;
        World.Provide<PushService>(new Bell());
        World.Service<StoredSettings>().Set(NotificationManager.PREF_KEY_PUSH_NOTIFICATION, 1);
        messages.StartupRegisterIfOptIn();
        Driver.Until(() => messages.State == NotificationManager.RegistrationState.RegisterStarted, "the request");
        ThriftServer.Instance.Restart();
        StartupManager.Instance.StartRoutine(StartupManager.Instance.SignInAgain());
        Driver.Until(() => messages.State == NotificationManager.RegistrationState.RegisterCompleted, "the registration");
    }

    [Theory]
    [InlineData(On, Ignore, true)]
    [InlineData(On, Off, false)]
    [InlineData(Off, On, true)]
    [InlineData(Ignore, Ignore, false)]
    public void Later_quality_rules_override_earlier_ones_and_some_change_nothing(QualitySettingChoice first, QualitySettingChoice second, bool isOn)
    {
        Data.QualitySettingsAndroid =
        [
            new("GRAPHICS: soft", first, On, Off, Off, 0), new("no such machine", On, On, On, On, 9),
            // Invalid rules are ignored.
            new("(memory", On, On, On, On, 9), new("memory", second, Ignore, Off, Off, 0),
        ];
        var quality = QualityManager.Instance;
        Assert.Equal((isOn, isOn, 0), (quality.HighResolution, quality.UseDepthOfField, quality.SceneTransitionUnloadAssetThreshold));
        quality.HighResolution = !isOn;
        quality.Destroy();
        Assert.Equal(!isOn, QualityManager.Instance.HighResolution);
    }

    [Theory]
    [InlineData(720, 480)]
    [InlineData(1080, 540)]
    [InlineData(2000, 540)]
    [InlineData(400, 400)]
    public void A_quick_picture_has_fewer_pixels_from_the_next_screen_on(int width, int painted)
    {
        var quality = QualityManager.Instance;
        (World.Screen.Width, World.Screen.Height) = (width, 2 * width);
        quality.HighResolution = true;
        quality.AdjustScreenResolution();
        quality.HighResolution = false;
        Assert.Equal(1, World.Screen.Sharpness);

        quality.AdjustScreenResolution();
        Assert.Equal(painted, width * World.Screen.Sharpness, 2);
        // The window resizes, and the next change starts from its actual size.
        World.Screen.Width = painted;
        quality.HighResolution = true;
        quality.AdjustScreenResolution();
        Assert.Equal(1, World.Screen.Sharpness);
    }

    [Fact]
    public void A_lowered_resolution_follows_the_size_of_the_window()
    {
        var quality = QualityManager.Instance;
        quality.HighResolution = false;
        foreach (var (window, rendered) in new[] { (1080, 540), (400, 400), (2000, 540) })
        {
            // The next frame renders the resized window at the scale so far.
            World.Screen.Width = (int)(window * World.Screen.Sharpness);
            quality.AdjustScreenResolution();
            Assert.Equal(rendered, window * World.Screen.Sharpness, tolerance: 1f);
        }
    }
}
