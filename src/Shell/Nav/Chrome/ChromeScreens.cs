namespace QV;

/// <summary>Gives the transport access to the spinner, the current screen and error popups.</summary>
public class ChromeScreens : TransportScreens
{
    private static ChromeManager Chrome => ChromeManager.Instance;

    public override object? RequestSpinner(float afterDelay, string text) => Chrome.RequestSpinner(afterDelay, text);

    public override void SpinnerDone(object? token) => Chrome.SpinnerDone((WaitSpinner.Request?)token);

    public override void RefreshProfileViews() => SceneManager.Instance.SceneController?.RefreshProfileViews();

    public override void ConfigChanged() => SceneManager.Instance.ConfigChanged();

    public override void RestartApp(string text) => Chrome.RestartApp(text);

    public override Func<bool> NetworkRecoverable(bool showCustomerSupportButton, string title, string message, string analyticsDetails, Action callback)
    {
        var popup = ErrorPopup.NetworkRecoverable(showCustomerSupportButton, title, message, analyticsDetails, callback);
        return () => PopupManager.Instance.Holds(popup);
    }

    public override void AuthErrorRetry(Action callback) => ErrorPopup.AuthErrorRetry(callback);
    public override void UnknownError(string? details) => ErrorPopup.UnknownError(details);
    public override void Refused(string? reason) => ErrorPopup.Refused(reason);
    public override void MultiDevicePopup() => ErrorPopup.MultiDevicePopup();
    public override void ServerPopup(Protocol.ErrorPopup popup) => ErrorPopup.ServerPopup(popup);
    public override void ForceUpgrade(Protocol.ForcedUpgrade notice) => ErrorPopup.ForceUpgrade(notice);

    public override void PopPopup() => PopupManager.Instance.PopPopup();
}
