using System.Collections;
using QV.Config;
using QV.Protocol;
using QV.Protocol.Auth;
using Vantorial.Engine;

namespace QV;

/// <summary>The platform's account: signing in and out, and linking the player to it, so that another device can continue.</summary>
public sealed partial class SettingsSceneController
{
    private const LinkedAccountType Account = LinkedAccountType.GooglePlay;

    private static readonly LocalizedString SETTINGS_SIGNIN_GOOGLEPLAY = LocalizedString.Create("SETTINGS_SIGNIN_GOOGLEPLAY", "GOOGLE PLAY SIGN IN");
    private static readonly LocalizedString SETTINGS_SIGNOUT_GOOGLEPLAY = LocalizedString.Create("SETTINGS_SIGNOUT_GOOGLEPLAY", "GOOGLE PLAY SIGN OUT");
    private static readonly LocalizedString SETTINGS_LINK_DEVICE = LocalizedString.Create("SETTINGS_LINK_DEVICE", "LINK DEVICE");
    private static readonly LocalizedString SETTINGS_UNLINK_DEVICE = LocalizedString.Create("SETTINGS_UNLINK_DEVICE", "UNLINK DEVICE");
    private static readonly LocalizedString SETTING_SCENE_LINKING = LocalizedString.Create("SETTING_SCENE_LINKING", "Linking...");
    private static readonly LocalizedString SETTINGS_GOOGLESIGNIN_MODAL_BODY = LocalizedString.Create("SETTINGS_GOOGLESIGNIN_MODAL_BODY",
        "Please sign-in to your Google Play account to enable device linking.");

    /// <summary>Visible only on platforms with an account service.</summary>
    [Set] public required SceneObject PlatformRow { get; init; }

    [Set] public required DarkenButton GoogleSignInButton { get; init; }
    [Set] public required DarkenButton LinkAccountButton { get; init; }

    public void OnGooglePlaySignInPressed() => StartRoutine(PerformGooglePlaySignInToggle());

    private void SetupLinkAccountButton()
    {
        PlatformRow.Active = AuthManager.IsSupported(Account);
        if (!PlatformRow.Active) return;
        RefreshGoogleSignInButton();
        StartRoutine(WaitRefreshLinkAccountButton());
    }

    private void RefreshGoogleSignInButton() =>
        SetText(GoogleSignInButton, QKGooglePlay.Instance.IsSignedIn ? SETTINGS_SIGNOUT_GOOGLEPLAY : SETTINGS_SIGNIN_GOOGLEPLAY);

    private IEnumerator PerformGooglePlaySignInToggle()
    {
        using var blocked = BlockableEventSystem.Instance.SceneInputBlocker();
        yield return QKGooglePlay.Instance.IsSignedIn ? QKGooglePlay.Instance.SignOut() : QKGooglePlay.Instance.SignIn();
        RefreshGoogleSignInButton();
    }

    /// <summary>Offers what is possible now, as soon as the linked accounts are known.</summary>
    private IEnumerator WaitRefreshLinkAccountButton()
    {
        var accounts = AuthManager.Instance.LinkedAccounts;
        LinkAccountButton.Disabled = true;
        if (accounts.WaitForRefreshRoutine(this) is { } refresh) yield return refresh;
        var isLinked = accounts.Value.LinkedAccountWithType(Account) is not null;
        LinkAccountButton.Disabled = false;
        LinkAccountButton.Setup(_ => LinkOrUnlink(isLinked));
        SetText(LinkAccountButton, isLinked ? SETTINGS_UNLINK_DEVICE : SETTINGS_LINK_DEVICE);
    }

    private void LinkOrUnlink(bool isLinked)
    {
        if (isLinked) StartRoutine(PerformUnlinkAccount(force: false));
        else if (QKGooglePlay.Instance.IsSignedIn) StartRoutine(PerformLinkGooglePlay(force: false));
        else ErrorPopup.ShowAlertOne(SETTINGS_SIGNIN_GOOGLEPLAY, SETTINGS_GOOGLESIGNIN_MODAL_BODY, LocalizedButtonStrings.OK_UPPERCASE);
    }

    private IEnumerator PerformLinkGooglePlay(bool force)
    {
        LinkAccountButton.Disabled = true;
        using (BlockableEventSystem.Instance.SceneInputBlocker())
        {
            var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, SETTING_SCENE_LINKING!);
            try
            {
                yield return QKGooglePlay.Instance.RefreshToken();
                yield return AuthManager.Instance.LinkGooglePlay(force);
            }
            finally { ChromeManager.Instance.SpinnerDone(spinner); }
        }
        yield return Finish(AuthManager.Instance.AccountLinkResponse, force,
            error => AccountErrors.ShowForLink(error, () => StartRoutine(PerformLinkGooglePlay(force: true))));
    }

    private IEnumerator PerformUnlinkAccount(bool force)
    {
        LinkAccountButton.Disabled = true;
        yield return AuthManager.Instance.UnlinkAccount(force, Account);
        yield return Finish(AuthManager.Instance.AccountUnlinkResponse, force, error => AccountErrors.Show(error,
            LocalizedErrorStrings.UNLINK_ACCOUNT_ERROR_GOOGLEPLAY, () => StartRoutine(PerformUnlinkAccount(force: true))));
    }

    /// <param name="response">Null if nothing was sent.</param>
    private IEnumerator Finish(ThriftServer.ResponseWithErrors<AuthResponse>? response, bool force, Action<Error> showError)
    {
        LinkAccountButton.Disabled = false;
        if (response?.Error is { } error) showError(error);
        else if (response is not null && force) ChromeManager.Instance.RestartApp("");
        else if (response is not null) yield return WaitRefreshLinkAccountButton();
    }

    private static void SetText(DarkenButton button, LocalizedString text) => button.Object.NeedBelow<Label>(inactiveToo: true).Text = text!;
}
