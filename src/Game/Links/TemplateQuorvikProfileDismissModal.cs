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
    private bool _willDismiss;

    public override void Setup(AssetLoader? assetLoader, ITemplateSource view, Component source) => _willDismiss = false;

    protected override void OnEnabled() => World.Screen.FocusChanged += OnFocus;
    protected override void OnDisabled() => World.Screen.FocusChanged -= OnFocus;

    private void OnFocus(bool focused)
    {
        World.Log.Info($"TemplateQuorvikProfileDismiss OnApplicationFocus willDismiss {_willDismiss} focusParam {focused}");
        if (!focused || _willDismiss) return;
        _willDismiss = true;
        StartRoutine(DismissOnResponseDone());
    }

    private IEnumerator DismissOnResponseDone()
    {
        yield return ThriftServer.Instance.Send(new TheQuorvikProfileRequest()).Blocking();
        if (ModalManager.Instance.ModalIsActive) ModalManager.Instance.PopModal();
    }
}
