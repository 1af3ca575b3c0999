using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Closing the modal without an answer counts as "no".</summary>
public sealed class UserPromptModalController : ModalController<UserPromptModalModel>
{
    [Set] public required AlertView AlertView { get; init; }

    public override SceneModel DebugSceneModel() => new UserPromptModalModel(ConfigManager.Data.UserPrompts.Values.First());

    public override IEnumerator SetupLayout()
    {
        var prompt = Model!.PromptConfig;
        AlertView.SetTexts(prompt.Title, prompt.Body);
        AlertView.SetButtons([new(prompt.AcceptButton, _ => Answer(true)), new(prompt.DeclineButton, _ => Answer(false)) { DimButton = true }]);
        AlertView.Arrange();
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition) => AlertView.Appear();
    public override IEnumerator AnimateControllerDisappear(Transition transition) => AlertView.Disappear();
    public override void OnScrimPressedCallback() => Answer(false);

    private void Answer(bool accepted)
    {
        var overrides = ConfigManager.Data.TutorialOverrides;
        switch (Model!.PromptConfig.PromptType)
        {
            case PromptType.Ratings:
                TutorialManager.ReportHint(overrides.RatingHintId);
                UserPromptUtils.Instance.CanShowRatingsModal = false;
                if (accepted) URLHelper.OpenURL(ConfigManager.Data.AndroidRatingSettings.RatingsUrl);
                break;
            case PromptType.Notifications:
                TutorialManager.ReportHint(overrides.NotificationHintId);
                World.Service<StoredSettings>().Set(NotificationManager.PREF_KEY_PUSH_NOTIFICATION, accepted ? 1 : 0);
                World.Service<StoredSettings>().Save();
                if (accepted) NotificationManager.Instance.RegisterForRemoteNotifications(noSpinner: false);
                break;
            case PromptType.LinkAccount:
                TutorialManager.ReportHint(overrides.LinkAccountHintId);
                break;
        }
        ModalManager.Instance.PopModal();
    }
}
