namespace QV;

/// <summary>Opens the page of the subscription, unless the configuration hides it.</summary>
public sealed class TemplateButtonVipDetails : TemplateButton
{
    public override void OnButtonPressed(object? param)
    {
        if (IsInModal) ModalManager.Instance.PopModal();
        if (!Data.VipSettings.HideVipUI) SceneManager.Instance.PushScene(NavigationUtil.Need("VipDetails"));
    }
}
