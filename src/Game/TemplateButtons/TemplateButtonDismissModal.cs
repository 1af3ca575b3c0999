namespace QV;

/// <summary>Closes the modal around it. Does nothing on a screen.</summary>
public sealed class TemplateButtonDismissModal : TemplateButton
{
    protected override string? AnalyticsDetails => nameof(TemplateButtonDismissModal);

    public override void OnButtonPressed(object? param)
    {
        if (!IsInModal) return;
        LogNavigation("", nameof(TemplateButtonDismissModal));
        ModalManager.Instance.PopModal();
    }
}
