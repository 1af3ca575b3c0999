using System.Collections;
using System.Globalization;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace QV;

/// <summary>Tries out what the chrome and the device do: toasts, the spinner, notifications, the log.</summary>
public sealed class DebugMiscCategory : DebugCategory
{
    private const int PushDelaySeconds = 6;

    public override DebugCategoryOrder Order => DebugCategoryOrder.Misc;

    protected override void SetupLayout()
    {
        var bundles = BundleManager.Instance;
        AddCategoryButton("Misc 🐰");
        AddIntegerPreferenceToggleButton("Include large profiles in logs", ThriftServer.LargeProfilesKey);
        AddButton("Share External", static () => ShareExternalManager.ShareGamer());
        AddButton("Open Rating Prompt", () =>
        {
            Screen.Model.RemoveFromStack = true;
            UserPromptUtils.Instance.OpenRatingsModal();
        });
        AddButton("Debug BundleManager", bundles.PrintStateOfManager);
        AddButton("Uncache BundleManager", () => bundles.PurgeCache());
        AddButton("Forget Download Dialog Choices", static () => BundleManager.ForgetContentChoices());
        AddButton("Register Push", RegisterPush);
        AddButton("Test Push Notification", SendTestPushNotification);
        AddButton("Test Local Notification", static () => VntPlugins.SendLocalNotification("Test Local Notification"));
        AddButton("Test System Chat", static () => new SendTestSystemChatRequest());
        AddButton("Ally Missions", static () => Leave(new DebugAllyMissionsModel()));
        AddButton("Reset Gacha Seen", static () => new ResetSeenOfferRequest());
        var battles = Screen.World.Service<BattleDebugOptions>();
        AddToggleButton("Start 1 HP battle", battles.StartBattleWithOnlyOneHealth, isOn => battles.StartBattleWithOnlyOneHealth = isOn);
        AddButtonsRow(("Local Toast", () => Toast(1, MakeLocalToast)), ("Local Toast x5", () => Toast(5, MakeLocalToast)));
        AddButtonsRow(("Raid Toast", () => Toast(1, MakeRaidBossToast)), ("Raid Toast x5", () => Toast(5, MakeRaidBossToast)));
        AddButton("Spin 5 Sec", () => ChromeManager.Instance.SpinnerWaitForRoutine(Screen.StartRoutine(Pause(5)), 0, "Spinning..."));
        AddButton("Send Log file 📝📱📤", static () => FileLogger.Instance.SendLogFile());
        AddButton("Force Exception", ForceExceptionCR);
        AddButton("Mock Crate Redeem", static () => ModalManager.Instance.PushModal(CrateRedeemModalController.DebugModel()));
        AddButton("Log Stored Settings", LogStoredSettings);
        AddButton("Hero Test", static () => Leave(new HeroTestModel()));
        AddButton("Test Gates", TestGatesView.Open);
        AddIntegerPreferenceToggleButton("COPY/PASTE BOARD", BattleSceneController.COPY_PASTE_BOARD_KEY, defaultValue: 1);
    }

    private void LogStoredSettings()
    {
        foreach (var (name, otherwise) in PlayerPrefs.FindAll(typeof(PlayerPrefs).Assembly, typeof(DebugMiscCategory).Assembly))
            Screen.World.Log.Info(PlayerPrefs.Describe(name, otherwise));
    }

    private static IEnumerator Pause(float seconds)
    {
        yield return Wait.Seconds(seconds);
    }

    private static IEnumerator RegisterPush()
    {
        NotificationManager.Instance.RegisterForRemoteNotifications(noSpinner: false);
        while (!NotificationManager.Instance.IsInitialized) yield return null;
    }

    private IEnumerator SendTestPushNotification()
    {
        if (NotificationManager.Instance.DeviceToken is not { } token)
        {
            ErrorPopup.ShowAlertOne("Please Register for Push Notifications", "Settings->Register for Push", LocalizedButtonStrings.OK_UPPERCASE);
            yield break;
        }
        yield return Screen.DebugRequestCR(null, new SendTestPushNotificationRequest { GoogleRegistrationId = token, DelaySeconds = PushDelaySeconds });
        Screen.World.Service<PushService>().Deliver("Test Push Notification", PushDelaySeconds);
    }

    /// <summary>Shows what the log contains when a routine fails while others go on.</summary>
    private IEnumerator ForceExceptionCR()
    {
        var spinner = ChromeManager.Instance.RequestSpinner(0, "");
        var failing = Screen.StartRoutine(ActualException());
        for (var seconds = 0f; seconds < 3; seconds += 0.025f)
        {
            Screen.World.Log.Info($"Logging {seconds}");
            yield return Wait.Seconds(0.025f);
        }
        yield return failing.Outcome;
        ChromeManager.Instance.SpinnerDone(spinner);
    }

    private static IEnumerator ActualException()
    {
        yield return Wait.Seconds(2);
        throw new InvalidOperationException("A developer has asked for this exception");
    }

    // --- Toasts

    private void Toast(int count, Func<int, int, ToastInfo> make)
    {
        for (var i = 1; i <= count; i++) ChromeManager.Instance.Chrome.QueueLocalToast(make(i, count));
        ModalManager.Instance.PopModal();
    }

    private string NextTitle(int index, int count)
    {
        var number = Screen.World.Service<DebugHistory>().ToastCount++;
        return count == 1 ? Util.Format("Toast #{0:N0}", number) : Util.Format("Toast #{0:N0}. {1} of {2}", number, index, count);
    }

    private static string TimeText() => ServerTimeManager.Instance.GetUTC().ToString("yyyy/MM/dd HH:mm:ss", CultureInfo.InvariantCulture);

    private ToastInfo MakeLocalToast(int index, int count) => new() { Title = NextTitle(index, count), Body = $"Body: {TimeText()}" };

    /// <summary>Shows one of the player's raid bosses, if there is any.</summary>
    private ToastInfo MakeRaidBossToast(int index, int count)
    {
        var bosses = ProfileManager.Player.RaidBosses?.FindAll(static boss => boss.ConfigRaidBoss is not null);
        if (bosses is not { Count: > 0 })
        {
            return new RaidBossToastInfo
            {
                Title = NextTitle(index, count), Body = count == 1 ? $"Body: {TimeText()}" : $"Body {index} of {count}: {TimeText()}",
                ShowButton = true, ButtonText = "EXIT", ButtonCallback = static _ => World.Current.Log.Info("Exit pressed"),
            };
        }
        var boss = bosses[Screen.World.Random.Next(bosses.Count)];
        var body = $"Lv {boss.Level + 1}: {boss.ConfigRaidBoss!.Display} here.";
        return RaidBossToasts.About(boss, count == 1 ? body : $"{body}  {index} of {count}", buttonText: "JOIN!",
            pressed: () => SceneManager.Instance.PushScene(new RaidBossDetailsModel { RaidBossInstance = new(boss) }));
    }
}
