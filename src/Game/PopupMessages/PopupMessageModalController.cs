using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Loads the template of a message and shows it on a panel with a scaling animation.</summary>
public sealed class PopupMessageModalController : ModalController<PopupMessageModalModel>
{
    /// <summary>In seconds.</summary>
    private const float AnimateDuration = 0.3f, AppearDelay = 0.1f;

    private PopupMessageView? _popupMessageView;

    [Set] public required LayoutRect Panel { get; init; }
    [Set] public required SceneObject ContentContainer { get; init; }
    [Set] public required DarkenButton CloseButton { get; init; }

    /// <summary>The default background. Some messages have their own.</summary>
    [Set] public required Image Background { get; init; }

    /// <summary>Null if the message is no longer in the configuration.</summary>
    private PopupMessage? Message => ConfigManager.Data.PopupMessages.GetValueOrDefault(Model.PopupMessageId);

    public override string GetName() => "PopupMessageModalController";

    public override SceneModel DebugSceneModel() =>
        new PopupMessageModalModel(ConfigManager.Data.PopupMessages.Keys.ElementAt(World.Random.Next(ConfigManager.Data.PopupMessages.Count)));
    protected override void OnCreated()
    {
        Panel.LocalScale = Vector3.Zero;
        base.OnCreated();
    }

    public override IEnumerator RefreshAssets()
    {
        InitRefreshAssetLoader();
        if (Message is not { } message) yield break;
        if (ConfigManager.Data.Assets.TryGetValue(message.AssetId, out var asset)) RefreshAssetLoader.AddSync<ObjectTemplate>(asset);
        TemplateUtilities.PrefetchAssets(RefreshAssetLoader, message.TemplatePrefetch);
    }

    public override IEnumerator RefreshLayout()
    {
        _popupMessageView.Live()?.Destroy();
        _popupMessageView = null;
        if (Message is { } message && ConfigManager.Data.Assets.TryGetValue(message.AssetId, out var asset)
            && RefreshAssetLoader.GetSync<ObjectTemplate>(asset) is { } template)
            Show(message, template);
        else
        {
            World.Log.Error($"the message \"{Model.PopupMessageId}\" has nothing to show");
            ModalManager.Instance.PopModal();
        }
        yield break;
    }

    public override IEnumerator AnimateControllerAppear(Transition transition)
    {
        if (!_popupMessageView.IsAlive()) yield break;
        yield return Wait.Unscaled(AppearDelay);
        yield return Panel.ScaleTo(1, AnimateDuration, Ease.BackOut);
    }

    public override IEnumerator AnimateControllerDisappear(Transition transition)
    {
        yield return Panel.ScaleTo(0, AnimateDuration, Ease.In);
    }

    private void Show(PopupMessage message, ObjectTemplate template)
    {
        _popupMessageView = template.Make(ContentContainer).Need<PopupMessageView>();
        _popupMessageView.AnalyticsInfo = Model.AnalyticsDetails;
        _popupMessageView.Setup(message, RefreshAssetLoader, message.TemplateIds);
        CloseButton.Object.Active = message.Theme is not (PopupMessageTheme.HideClose or PopupMessageTheme.HideAll);
        CloseButton.Setup(static _ => ModalManager.Instance.PopModal(), null, $"dismiss-popup-{message.PopupMessageId}");
        Background.Object.Active = message.Theme is not (PopupMessageTheme.HideBackground or PopupMessageTheme.HideAll);
        if (!Model.IsReported) PopupMessagesManager.Instance.SetMessageShown(message.PopupMessageId);
        Model.IsReported = true;
    }
}
