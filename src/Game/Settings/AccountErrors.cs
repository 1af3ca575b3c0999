using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>Tells players why an account can't be linked or unlinked, and lets them decide if that switches to another player.</summary>
public sealed class AccountErrors : IStaticLocalizer
{
    private static readonly LocalizedString SETTINGS_ARE_YOU_SURE = LocalizedString.Create("SETTINGS_ARE_YOU_SURE", "Are you sure?");

    /// <param name="force">Does the same again, whichever player the device then has.</param>
    public static void Show(Error error, LocalizedString text, Action force)
    {
        if (error.ErrorReason == ErrorReason.LinkAccount_GamerIdWillChange)
        {
            ErrorPopup.ShowAlertTwo(SETTINGS_ARE_YOU_SURE, LocalizedErrorStrings.LINK_ACCOUNT_CONFIRMATION, LocalizedButtonStrings.CANCEL_UPPERCASE,
                LocalizedButtonStrings.OK_UPPERCASE, button =>
                {
                    if (button == 1) force();
                });
            return;
        }
        Vantorial.Engine.World.Current.Log.Error($"the account can't be linked or unlinked: {error.ErrorDetails}");
        ErrorPopup.ShowAlertOne(LocalizedButtonStrings.ERROR_UPPERCASE, text, LocalizedButtonStrings.OK_UPPERCASE);
    }

    public static void ShowForLink(Error error, Action force) => Show(error, error.ErrorReason == ErrorReason.LinkAccount_Unauthorized
        ? LocalizedErrorStrings.LINK_ACCOUNT_UNAUTHORIZED : LocalizedErrorStrings.LINK_ACCOUNT_ERROR, force);
}
