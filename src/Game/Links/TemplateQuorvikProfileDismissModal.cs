using System.Collections;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// For a modal that sends the player to the companion app: fetches the changes made there when the player returns,
/// and closes the modal.
/// </summary>
public sealed class TemplateQuorvikProfileDismissModal : TemplateAssetElement
{
    private const float SpinnerDelay = 2;

    private bool _willDismiss;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _willDismiss = true;

    protected override void OnEnabled() => World.Screen.FocusChanged += OnFocus;
    protected override void OnDisabled() => World.Screen.FocusChanged -= OnFocus;

    private void OnFocus(bool focused)
    {
        if (!focused || !_willDismiss) return;
        _willDismiss = false;
        StartRoutine(DismissOnResponseDone());
    }

    private IEnumerator DismissOnResponseDone()
    {
        var spinner = ChromeManager.Instance.RequestSpinner(SpinnerDelay, "");
        using (BlockableEventSystem.Instance.ModalInputBlocker())
        {
            var response = ThriftServer.Instance.Send(new TheQuorvikProfileRequest());
            while (!response.Done) yield return null;
            ChromeManager.Instance.SpinnerDone(spinner);
        }
        if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.PopModal();
    }
}
