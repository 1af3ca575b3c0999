using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Asks the player for something outside of the game: a rating, or leave to send messages. Never twice in one run.</summary>
public sealed class UserPromptUtils : Singleton<UserPromptUtils>
{
    private bool _presentedLinkAccountPrompt;

    /// <summary>Nobody has answered yet.</summary>
    public bool CanShowRatingsModal { get; set; } = true;

    /// <summary>Only players who came from a shop can rate the game there.</summary>
    public bool ClientCanShowRatingsPrompt() => World.Service<PlatformAccount>().TakesRatings;

    /// <summary>Elsewhere no message would ever arrive.</summary>
    public bool ClientCanShowNotificationsPrompt() => World.Service<PushService>().IsAvailable;

    /// <summary>Shown when everything that is there has been dismissed. An unknown one is not, and one that waits already needs no second.</summary>
    public void CreateUserPrompt(string promptId)
    {
        if (!ConfigManager.Data.UserPrompts.TryGetValue(promptId, out var prompt)) World.Log.Warning($"Config did not contain UserPrompt: {promptId}");
        else if (!ModalManager.Instance.ModalStack.Exists(record => record.Model is UserPromptModalModel waiting && waiting.PromptConfig == prompt))
            ModalManager.Instance.PushInsertModal(new UserPromptModalModel(prompt));
    }

    /// <summary>A plea for a rating, where nothing else is there to show.</summary>
    public SceneModel? FindRatingPrompt(SceneModel screen) =>
        CanShowRatingsModal && ClientCanShowRatingsPrompt() && screen.Interruptions.HasFlag(Interruptions.Prompts) && ConfigManager.Data is { AndroidRatingSettings: { } settings }
        && Gate2Helpers.ShouldShow(settings.Gate2) && TutorialManager.Instance.IsTutorialState(settings.TutorialId)
        && ConfigManager.Data.UserPrompts.TryGetValue(settings.UserPromptId, out var prompt) ? new UserPromptModalModel(prompt) : null;

    /// <summary>At home: who has never said whether he wants messages is asked, everybody else is registered as he said.</summary>
    public void AskAtHome()
    {
        var (tutorial, overrides) = (TutorialManager.Instance, ConfigManager.Data.TutorialOverrides);
        if (World.Service<StoredSettings>().Has(NotificationManager.PREF_KEY_PUSH_NOTIFICATION) || !ClientCanShowNotificationsPrompt())
            NotificationManager.Instance.StartupRegisterIfOptIn();
        else if (tutorial.IsTutorialState("notifcation_end") || !tutorial.IsTutorialState("notification_1_wait", "notification_2_prompt"))
            CreateUserPrompt(overrides.NotificationReturningPlayerPromptId is { Length: > 0 } id ? id : overrides.NotificationPromptId);

        if (_presentedLinkAccountPrompt || !tutorial.IsTutorialState("linkaccount_2_prompt")) return;
        _presentedLinkAccountPrompt = true;
        TutorialManager.ReportHint(overrides.LinkAccountHintId);
    }
}
