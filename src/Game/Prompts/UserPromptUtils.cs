using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Asks the player for a rating or for permission to send notifications. Each prompt is shown at most once per run.
/// </summary>
public sealed partial class UserPromptUtils : Singleton<UserPromptUtils>
{
    private bool _presentedLinkAccountPrompt;

    /// <summary>Whether the player hasn't answered yet.</summary>
    public bool CanShowRatingsModal { get; set; } = true;

    /// <summary>Only players who installed the game from a store can rate it there.</summary>
    public bool ClientCanShowRatingsPrompt() => World.Service<PlatformAccount>().TakesRatings;

    /// <summary>Another player may have signed in.</summary>
    public void Restart() => (CanShowRatingsModal, _presentedLinkAccountPrompt) = (true, false);

    /// <summary>Without a push service, notifications can't be delivered.</summary>
    public bool ClientCanShowNotificationsPrompt() => World.Service<PushService>().IsAvailable;

    /// <summary>
    /// Queues a prompt to show after all open modals. Does nothing if it is unknown or queued already.
    /// </summary>
    public void CreateUserPrompt(string promptId)
    {
        if (!ConfigManager.Data.UserPrompts.TryGetValue(promptId, out var prompt)) World.Log.Warning($"Config did not contain UserPrompt: {promptId}");
        else if (!ModalManager.Instance.ModalStack.Exists(record => record.Model is UserPromptModalModel waiting && waiting.PromptConfig == prompt))
            ModalManager.Instance.PushInsertModal(new UserPromptModalModel(prompt));
    }

    /// <summary>Returns the rating prompt if it is due on this screen, or null.</summary>
    public SceneModel? FindRatingPrompt(SceneModel screen) =>
        CanShowRatingsModal && ClientCanShowRatingsPrompt() && screen.Interruptions.HasFlag(Interruptions.Prompts)
            && ConfigManager.Data is { AndroidRatingSettings: { } settings }
        && Gate2Helpers.ShouldShow(settings.Gate2) && TutorialManager.Instance.IsTutorialState(settings.TutorialId)
        && ConfigManager.Data.UserPrompts.TryGetValue(settings.UserPromptId, out var prompt) ? new UserPromptModalModel(prompt) : null;

    private bool CanAskAboutNotifications =>
        !World.Service<StoredSettings>().Has(NotificationManager.PREF_KEY_PUSH_NOTIFICATION) && ClientCanShowNotificationsPrompt();

    /// <summary>
    /// Runs in the main menu: asks players who haven't decided about notifications, and registers the others by their
    /// choice.
    /// </summary>
    public void AskInMainMenu()
    {
        var (tutorial, overrides) = (TutorialManager.Instance, ConfigManager.Data.TutorialOverrides);
        if (!CanAskAboutNotifications)
            NotificationManager.Instance.StartupRegisterIfOptIn();
        else if (tutorial.IsTutorialState("notifcation_end") || !tutorial.IsTutorialState("notification_1_wait", "notification_2_prompt"))
            CreateUserPrompt(overrides.NotificationReturningPlayerPromptId is { Length: > 0 } id ? id : overrides.NotificationPromptId);

        ReportLinkAccountHint();
    }

    /// <summary>Ends the lesson about notifications, after a question to those who can still decide. The selection of helpers calls it.</summary>
    public void EndNotificationLesson()
    {
        if (!TutorialManager.Instance.IsTutorialState("notification_2_prompt")) return;
        var overrides = ConfigManager.Data.TutorialOverrides;
        if (CanAskAboutNotifications) CreateUserPrompt(overrides.NotificationPromptId);
        else TutorialManager.ReportHint(overrides.NotificationHintId);
    }

    /// <summary>Ends the lesson about linked accounts. The main menu and the maps call it.</summary>
    public void ReportLinkAccountHint()
    {
        if (_presentedLinkAccountPrompt || !TutorialManager.Instance.IsTutorialState("linkaccount_2_prompt")) return;
        _presentedLinkAccountPrompt = true;
        TutorialManager.ReportHint(ConfigManager.Data.TutorialOverrides.LinkAccountHintId);
    }
}
