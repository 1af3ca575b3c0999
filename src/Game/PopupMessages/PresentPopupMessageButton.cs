using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Opens a message from a banner of the main menu.</summary>
public sealed class PresentPopupMessageButton : TemplateAssetElement<MainMenuBanner>
{
    private string _fromScreenInfo = "";
    private BundleRequest? _popupBundleRequest;

    [Set, TemplateSymbol(TemplateSymbolType.PopupMessage)] public string PopupMessageId { get; set; } = "";

    public override void Setup(MainMenuBanner? model, AssetLoader? loader, ITemplateSource view)
    {
        _fromScreenInfo = model?.MainMenuBannerId ?? "";
        var id = view.Value(PopupMessageId);
        Object.Need<DarkenButton>().Setup(OnButtonPressed, id);

        // Preloads the message while the banner is visible. The old bundle is released last, so that a shared one
        // isn't unloaded.
        var previousRequest = _popupBundleRequest;
        _popupBundleRequest = BundleOf(ConfigManager.Data.PopupMessages.Need(id)) is { Length: > 0 } bundle ? BundleManager.Instance.GetBundle(bundle) : null;
        previousRequest?.Release();
    }

    public void OnButtonPressed(object? param)
    {
        var id = (string)param!;
        Analytics.Instance.NavigationButtonPress($"{SceneManager.Instance.CurrentScene}", _fromScreenInfo, $"{Scene.PopupMessageModal}", id);
        ModalManager.Instance.PushModal(new PopupMessageModalModel(id));
    }

    protected override void OnDestroyed() => _popupBundleRequest?.Release();

    private static string BundleOf(PopupMessage message) => ConfigManager.Data.Assets.Need(message.AssetId).BundleId;
}
