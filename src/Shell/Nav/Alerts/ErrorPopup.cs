using System.Globalization;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows popups for errors and for general messages.</summary>
public static class ErrorPopup
{
    private static readonly LocalizedString Retry = LocalizedString.Create("ERROR_POPUP_NETWORK_RETRY", "RETRY");
    private static readonly LocalizedString Contact = LocalizedString.Create("ERROR_POPUP_NETWORK_CONTACT", "CONTACT SUPPORT");
    private static readonly LocalizedString ServerErrorTitle = LocalizedString.Create("ERROR_POPUP_SERVER_ERROR_TITLE", "Server Error");
    private static readonly LocalizedString ServerErrorBody = LocalizedString.Create("ERROR_POPUP_SERVER_ERROR_BODY", "Please try again later.");
    private static readonly LocalizedString RefusedTitle = LocalizedString.Create("ERROR_POPUP_REFUSED_TITLE", "Not Possible");
    private static readonly LocalizedString RefusedBody = LocalizedString.Create("ERROR_POPUP_REFUSED_BODY",
        "That can't be done now. Something may have changed in the meantime.");
    private static readonly LocalizedString Loading = LocalizedString.Create("ERROR_POPUP_LOADING", "Loading...");
    private static readonly LocalizedString LoggedOutTitle = LocalizedString.Create("ERROR_POPUP_LOGGED_OUT_TITLE", "Logged Out");
    private static readonly LocalizedString LoggedOutBody = LocalizedString.Create("ERROR_POPUP_LOGGED_OUT_BODY",
        "You have been logged out. Press Ok to login and continue playing on this device.");
    public static readonly LocalizedString ERROR_POPUP_OK = LocalizedString.Create("ERROR_POPUP_OK", "OK");
    private static readonly LocalizedString LoggingIn = LocalizedString.Create("ERROR_POPUP_LOGGING_IN", "Logging-in ...");

    /// <summary>
    /// The form of the game's server, prefilled with technical details. The configuration can replace it.
    /// </summary>
    private const string DefaultSupportUrl = "support?version={0}&content={1}&device={2}&player={5}";

    private static Log Log => Vantorial.Engine.World.Current.Log;

    /// <returns>The popup, so that the caller can check whether it is still open.</returns>
    public static AlertViewPopupModel NetworkRecoverable(bool showCustomerSupportButton, string title, string message,
        string analyticsDetails, Action? callback)
    {
        Log.Warning($"ErrorPopup Recoverable '{title} {message}'");
        var model = showCustomerSupportButton
            ? RetryOrSupport(title, message, callback)
            : AlertViewPopupModel.OneChoice(title, message, Retry, Closing(callback));
        model.AlertViewAnalyticsDetails = analyticsDetails;
        return Show(model, "NetworkErrorPopup");
    }

    public static void AuthErrorRetry(Action? callback)
    {
        Log.Warning("ErrorPopup AuthErrorRetry");
        Show(RetryOrSupport(ServerErrorTitle, ServerErrorBody, callback), "AuthErrorPopup");
    }

    public static void UnknownError(string? details) => Show(
        AlertViewPopupModel.OneChoice(ServerErrorTitle, string.IsNullOrEmpty(details) ? ServerErrorBody : details, Retry,
            Closing(() => ChromeManager.Instance.RestartApp(Loading!))),
        "ServerErrorPopup");

    /// <summary>Reports a refused request, after which the game goes on.</summary>
    /// <param name="reason">Replaces the general text, unless it is empty.</param>
    public static void Refused(string? reason = null) => Show(
        AlertViewPopupModel.OneChoice(RefusedTitle, string.IsNullOrEmpty(reason) ? $"{RefusedBody}" : reason, ERROR_POPUP_OK, Closing(null)), "RefusedPopup")
        .DisableScrimTapDefaultActions = false;

    /// <summary>Reports that another device is signed in to this account.</summary>
    public static void MultiDevicePopup() => Show(
        AlertViewPopupModel.OneChoice(LoggedOutTitle, LoggedOutBody, ERROR_POPUP_OK, Closing(() => ChromeManager.Instance.RestartApp(LoggingIn!))),
        "MultiDeviceErrorPopup");

    /// <summary>Shows a popup with the server's texts. Its first two buttons are used, and close it.</summary>
    public static void ServerPopup(Protocol.ErrorPopup popup)
    {
        var (model, name) = popup.Buttons is [var first, var second, ..]
            ? (AlertViewPopupModel.TwoChoices(popup.Title, popup.Message, first.Display, first.ActionCallback, second.Display, second.ActionCallback),
                "ServerPopupTwoChoices")
            : (AlertViewPopupModel.OneChoice(popup.Title, popup.Message, popup.Buttons[0].Display, popup.Buttons[0].ActionCallback), "ServerPopupOneChoice");
        model.AlertViewAnalyticsDetails = popup.Title;
        Show(model, name);
    }

    /// <summary>Can't be closed, since this version of the game is no longer supported.</summary>
    public static void ForceUpgrade(ForcedUpgrade forceUpgrade) => Show(
        AlertViewPopupModel.OneChoice(forceUpgrade.Title, forceUpgrade.Message, forceUpgrade.Button, _ => Open(forceUpgrade.Url)),
        nameof(Scene.AlertViewPopup));

    /// <param name="buttonCallback">Called with the index of the button.</param>
    /// <returns>Ends when the popup has gone.</returns>
    public static IWait ShowAlertOne(string? headerText, string? bodyText, string? buttonText, Action<int>? buttonCallback = null) =>
        PopupManager.Instance.LoadPopup(AlertViewPopupModel.OneChoice(headerText, bodyText, buttonText, Closing(() => buttonCallback?.Invoke(0))));

    /// <inheritdoc cref="ShowAlertOne"/>
    public static IWait ShowAlertTwo(string? headerText, string? bodyText, string? button1Text, string? button2Text, Action<int>? buttonCallback)
    {
        var model = AlertViewPopupModel.TwoChoices(headerText, bodyText,
            button1Text, Closing(() => buttonCallback?.Invoke(0)), button2Text, Closing(() => buttonCallback?.Invoke(1)));
        model.DisableScrimTapDefaultActions = true;
        return PopupManager.Instance.LoadPopup(model);
    }

    /// <param name="popup">Whether it is opened from a popup of this class instead of a screen.</param>
    public static void OpenSupportUrl(bool popup)
    {
        var device = Vantorial.Engine.World.Current.Service<Device>();
        string?[] facts =
        [
            AppInfo.Version, ConfigManager.Version.ToString(CultureInfo.InvariantCulture), AuthManager.Instance.DeviceAuthToken.GetSHA1(),
            device.Model, Environment.OSVersion.VersionString, ThriftServer.Instance.ActiveSession?.GamerId,
        ];
        var escaped = facts.Select(object (fact) => Uri.EscapeDataString(fact ?? "")).ToArray();
        Open(WordedText.Fill(SupportUrl(popup), DefaultSupportUrl, escaped).Replace("+", "%20"));
    }

    private static string SupportUrl(bool popup)
    {
        if (ConfigManager.Data is not { } data) return DefaultSupportUrl;
        var id = popup ? data.Settings.SupportSocialLinkId : data.Settings.NetworkErrorSocialLinkId;
        if (data.SocialLinks.TryGetValue(id, out var link)) return link.Url;
        Log.Error($"Error getting some support parameters: there is no social link \"{id}\"");
        return DefaultSupportUrl;
    }

    /// <summary>Enter retries, since the support page can be on the server that doesn't respond.</summary>
    private static AlertViewPopupModel RetryOrSupport(string? title, string? message, Action? callback)
    {
        var model = AlertViewPopupModel.TwoChoices(title, message, Retry, Closing(callback), Contact, _ => OpenSupportUrl(popup: true));
        model.ButtonInfo[^1] = model.ButtonInfo[^1] with { IsDefault = true };
        return model;
    }

    private static Action<object?> Closing(Action? callback) => _ =>
    {
        PopupManager.Instance.PopPopup();
        callback?.Invoke();
    };

    private static AlertViewPopupModel Show(AlertViewPopupModel model, string analyticsScreenName)
    {
        (model.DisableScrimTapDefaultActions, model.ReportsError, model.AlertViewAnalyticsScreenName) = (true, true, analyticsScreenName);
        PopupManager.Instance.LoadPopup(model);
        return model;
    }

    private static void Open(string? address) => URLHelper.OpenURL(address);
}
