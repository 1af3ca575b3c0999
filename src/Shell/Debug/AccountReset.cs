using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Lets this device start again as somebody new, for developers and support.</summary>
public static class AccountReset
{
    private const float ResetSeconds = 0.5f;

    private static readonly LocalizedString Resetting = LocalizedString.CreateString("Resetting Account");
    private static readonly LocalizedString AccountIsReset = LocalizedString.CreateString("Account Reset");
    private static readonly LocalizedString DatReset = LocalizedString.CreateString("DAT Reset");
    private static readonly LocalizedString DatIsReset =
        LocalizedString.CreateString("Press Ok to quit game. New DAT will be effective the next time game is launched.");
    private static readonly LocalizedString Refused = LocalizedString.CreateString("The server has refused to do that.");

    /// <summary>Removes the account from this device. The settings stay.</summary>
    /// <param name="ended">Called when the developer has read that it worked.</param>
    public static IEnumerator ResetAccountCR(string instruction, Action ended)
    {
        var (spinner, done) = (ChromeManager.Instance.RequestSpinner(0, Resetting!), false);
        yield return AuthManager.Instance.DebugResetAccount(success => done = success);
        ChromeManager.Instance.SpinnerDone(spinner);
        if (!done)
        {
            ErrorPopup.ShowAlertOne(AccountIsReset, Refused, LocalizedButtonStrings.OK_UPPERCASE);
            yield break;
        }
        BundleManager.ForgetContentChoices();
        ErrorPopup.ShowAlertOne(AccountIsReset, instruction, LocalizedButtonStrings.OK_UPPERCASE, _ => ended());
    }

    /// <summary>Deletes the token of this device, but not the account on the server.</summary>
    public static IEnumerator ResetDatCR()
    {
        var spinner = ChromeManager.Instance.RequestSpinner(0, "");
        AuthManager.Instance.DeviceAuthToken.ResetAuthToken();
        yield return Wait.Seconds(ResetSeconds);
        ChromeManager.Instance.SpinnerDone(spinner);
        ErrorPopup.ShowAlertOne(DatReset, DatIsReset, LocalizedButtonStrings.OK_UPPERCASE, static _ => StartupManager.Instance.QuitApp());
    }

    /// <summary>Deletes the account and all settings of this device, but the switch for the developers' tools.</summary>
    public static IEnumerator FreshInstallCR(bool keepDebugTestBuckets)
    {
        var settings = Vantorial.Engine.World.Current.Service<StoredSettings>();
        var buckets = settings.GetText(ThriftServer.TestBucketsKey);
        var spinner = ChromeManager.Instance.RequestSpinner(0, "Resetting to Fresh Install");
        ServerAddress.Current.Settings.DeleteAll();
        settings.DeleteAll();
        settings.Set(DebugOptions.Setting, 1);
        if (keepDebugTestBuckets) settings.Set(ThriftServer.TestBucketsKey, buckets);
        settings.Save();
        AuthManager.Instance.DeviceAuthToken.ResetAuthToken();
        yield return Wait.Seconds(ResetSeconds);
        ChromeManager.Instance.SpinnerDone(spinner);
        ErrorPopup.ShowAlertOne("Reset to Fresh Install", "Press Ok to exit game.", LocalizedButtonStrings.OK_UPPERCASE,
            static _ => StartupManager.Instance.QuitApp());
    }
}
