using System.Collections;
using Vantorial.Engine;
using static QV.AdvertisingIdentifier;

namespace QV;

/// <summary>
/// Lets the player allow access to the advertising identifier, and then closes the modal or popup that contains it.
/// </summary>
public sealed class AdvertisingIdOptInButton : TemplateAssetElement
{
    private bool _navigatedToSettings, _done;
    private Routine? _onClickTask;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) =>
        Object.Need<DarkenButton>().Setup(OnClick, null, nameof(AdvertisingIdOptInButton));

    /// <summary>Further clicks are ignored.</summary>
    public void OnClick(object? param) => _onClickTask ??= StartRoutine(AskAndClose());

    protected override void OnCreated() => World.Screen.FocusChanged += OnFocus;

    protected override void OnDestroyed() => World.Screen.FocusChanged -= OnFocus;

    /// <summary>The player has returned from the system settings, whatever the choice was.</summary>
    private void OnFocus(bool focused) => _done |= focused && _navigatedToSettings;

    private void OnAnswered()
    {
        AppInfo.SetUsedIDFAPrompt();
        _done = true;
    }

    private IEnumerator AskAndClose()
    {
        var identifier = World.Service<AdvertisingIdentifier>();
        if (identifier.Status is not (IDFAStatus.Restricted or IDFAStatus.Authorized))
        {
            if (identifier.HasOptInPrompt && identifier.Status != IDFAStatus.Denied) identifier.PromptForIdentifier(OnAnswered);
            else
            {
                _navigatedToSettings = true;
                identifier.OpenPrivacySettings();
            }
            while (!_done) yield return null;
        }
        var (isInModal, isInPopup) = (Object.GetAbove<IModalController>() is not null, Object.GetAbove<IPopupController>() is not null);
        if (!isInModal && !isInPopup) yield break;
        Analytics.Instance.NavigationButtonPress($"{AnalyticsFromScene}", AnalyticsFromInfo ?? "", "", nameof(AdvertisingIdOptInButton));
        if (isInModal) ModalManager.Instance.PopModal();
        else PopupManager.Instance.PopPopup();
    }
}
