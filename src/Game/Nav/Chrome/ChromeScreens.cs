namespace QV;

/// <summary>Lets the transport have the chrome's spinner and the current screen.</summary>
public class ChromeScreens : TransportScreens
{
    private static ChromeManager Chrome => ChromeManager.Instance;

    public override object? RequestSpinner(float afterDelay, string text) => Chrome.RequestSpinner(afterDelay, text);

    public override void SpinnerDone(object? token) => Chrome.SpinnerDone((WaitSpinner.Request?)token);

    public override void RefreshProfileViews() => SceneManager.Instance.SceneController?.RefreshProfileViews();

    public override void ConfigChanged() => SceneManager.Instance.ConfigChanged();

    public override void RestartApp(string text) => Chrome.RestartApp(text);

    public override void PopPopup() => PopupManager.Instance.PopPopup();
}
