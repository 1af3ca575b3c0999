namespace QV.Tests;

/// <summary>Records the popups of the transport, and presses their buttons.</summary>
internal sealed class PlayerScreens : TransportScreens
{
    private readonly Dictionary<string, Action> _buttons = [];

    /// <summary>The open popup, or null.</summary>
    public string? Popup { get; private set; }

    public event Action? ConfigChanges;
    public int ConfigChangeCount { get; private set; }
    public int Refreshes { get; private set; }
    public int Restarts { get; private set; }
    public List<string> Buttons => [.. _buttons.Keys];

    public void Press(string button)
    {
        var action = _buttons[button];
        action();
    }

    /// <summary>Closes the popup, as a restart does.</summary>
    public override void PopPopup()
    {
        Popup = null;
        _buttons.Clear();
    }

    public override void RefreshProfileViews() => Refreshes++;

    public override void ConfigChanged()
    {
        ConfigChangeCount++;
        ConfigChanges?.Invoke();
    }

    public override void RestartApp(string text)
    {
        PopPopup();
        Restarts++;
        ThriftServer.Instance.Restart();
    }

    public override Func<bool> NetworkRecoverable(bool showCustomerSupportButton, string title, string message, string analyticsDetails, Action callback)
    {
        Show("Network", ("RETRY", () => { PopPopup(); callback(); }));
        if (showCustomerSupportButton) _buttons["CONTACT SUPPORT"] = static () => { };
        return () => Popup == "Network";
    }

    public override void AuthErrorRetry(Action callback) => Show("Sign-in failed", ("RETRY", () => { PopPopup(); callback(); }));

    public override void UnknownError(string? details) => Show("Server Error", ("RETRY", () => RestartApp("Loading...")));

    public override void Refused(string? reason) => Show(reason ?? "Not Possible", ("OK", PopPopup));

    public override void MultiDevicePopup() => Show("Logged Out", ("OK", () => RestartApp("Logging-in ...")));

    public override void ServerPopup(Protocol.ErrorPopup popup) =>
        Show(popup.Title, [.. popup.Buttons.Take(2).Select(button => (button.Display, (Action)(() => button.ActionCallback!(null))))]);

    public override void ForceUpgrade(Protocol.ForcedUpgrade notice) => Show(notice.Title);

    private void Show(string name, params (string Name, Action Press)[] buttons)
    {
        Popup = name;
        foreach (var (button, press) in buttons) _buttons[button] = press;
    }
}
