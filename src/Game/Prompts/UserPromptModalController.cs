using System.Collections;
using QV.Config;
using QV.Protocol.Auth;
using Vantorial.Engine;

namespace QV;

/// <summary>Closing the modal without an answer counts as "no".</summary>
public sealed class UserPromptModalController : ModalController<UserPromptModalModel>
{
    private const float AnimateDuration = 0.25f;

    /// <summary>The parent of the prompt's layout.</summary>
    [Set] public required SceneObject Panel { get; init; }

    [Set] public required Group CanvasGroup { get; init; }

    private Config.UserPrompt Prompt => Model.PromptConfig;
    private Asset? LayoutAsset => ConfigManager.Data.Assets.GetValueOrDefault(Prompt.LayoutAssetId);
    private Asset? ImageAsset => ConfigManager.Data.Assets.GetValueOrDefault(Prompt.ImageAssetId);

    public override SceneModel DebugSceneModel() =>
        new UserPromptModalModel(ConfigManager.Data.UserPrompts.Values.ElementAt(World.Random.Next(ConfigManager.Data.UserPrompts.Count)));

    public override IEnumerator SetupAssetDependencies()
    {
        if (LayoutAsset is { } layout) AssetLoader.AddSync<ObjectTemplate>(layout);
        if (ImageAsset is { } image) AssetLoader.AddSync<Picture>(image);
        yield break;
    }

    public override IEnumerator SetupLayout()
    {
        if (LayoutAsset is { } layout && AssetLoader.GetSync<ObjectTemplate>(layout) is { } template)
            template.Make(Panel).Need<UserPrompt>().Setup(Prompt, ImageAsset is { } image ? AssetLoader.GetSync<Picture>(image) : null, Answer);
        else
        {
            World.Log.Error($"the prompt \"{Prompt.PromptId}\" has no layout");
            ModalManager.Instance.PopModal();
        }
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        yield return CanvasGroup.FadeTo(1, AnimateDuration, Ease.Out, unscaled: true);
    }
    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return CanvasGroup.FadeTo(0, AnimateDuration, Ease.In, unscaled: true);
    }

    protected override void OnCreated()
    {
        CanvasGroup.Opacity = 0;
        base.OnCreated();
    }

    public override void OnScrimPressedCallback() => Answer(false);

    private void Answer(bool accepted)
    {
        var overrides = ConfigManager.Data.TutorialOverrides;
        switch (Prompt.PromptType)
        {
            case PromptType.Ratings:
                TutorialManager.ReportHint(overrides.RatingHintId);
                UserPromptUtils.Instance.CanShowRatingsModal = false;
                if (accepted) UserPromptUtils.Instance.OpenRatingsUrl();
                break;
            case PromptType.Notifications:
                TutorialManager.ReportHint(overrides.NotificationHintId);
                World.Service<StoredSettings>().Set(NotificationManager.PREF_KEY_PUSH_NOTIFICATION, accepted ? 1 : 0);
                World.Service<StoredSettings>().Save();
                if (accepted) NotificationManager.Instance.RegisterForRemoteNotifications(noSpinner: false);
                break;
            case PromptType.LinkAccount:
                TutorialManager.ReportHint(overrides.LinkAccountHintId);
                if (!accepted || !AuthManager.IsSupported(LinkedAccountType.GooglePlay)) break;
                StartRoutine(PerformLinkGooglePlay(force: false));
                return;
        }
        ModalManager.Instance.PopModal();
    }

    /// <summary>Links the player to the platform's account. After an error the prompt stays open, so that the player can try again.</summary>
    /// <param name="force">Whether to link it even if that switches this device to another player.</param>
    private IEnumerator PerformLinkGooglePlay(bool force)
    {
        using (BlockableEventSystem.Instance.ModalInputBlocker())
        {
            yield return QKGooglePlay.Instance.RefreshToken();
            yield return AuthManager.Instance.LinkGooglePlay(force);
        }
        var response = AuthManager.Instance.AccountLinkResponse;
        if (response?.Error is { } error) AccountErrors.ShowForLink(error, () => StartRoutine(PerformLinkGooglePlay(force: true)));
        else if (response is not null && force) ChromeManager.Instance.RestartApp("");
        else ModalManager.Instance.PopModal();
    }
}
