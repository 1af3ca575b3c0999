using System.Collections;
using QV.Config;
using QV.Protocol;

namespace QV;

/// <summary>Handles a request that the server refused because the player's data on this device was out of date.</summary>
public sealed class RefusedRequest : IStaticLocalizer
{
    private static readonly LocalizedString NotPossible = LocalizedString.CreateString("This isn't possible any more. Nothing was used up.");

    public static IEnumerator Explain(Error error) =>
        Explain(error, $"{LocalizedButtonStrings.ERROR_UPPERCASE}", $"{NotPossible}", $"{LocalizedButtonStrings.CONTINUE_UPPERCASE}");

    /// <summary>Updates the profile and the current scene, then informs the player.</summary>
    /// <param name="error">Its reason replaces the message if it is written for players.</param>
    /// <param name="button">The text of the button that closes the message; "OK" by default.</param>
    public static IEnumerator Explain(Error? error, string title, string text, string? button = null)
    {
        yield return ThriftServer.Instance.Send(new PollSocialDataRequest(), muteError: true).Blocking();
        SceneManager.Instance.RefreshCurrentScene();
        if (error?.PlayerText is { } reason)
            ErrorPopup.ShowAlertOne($"{LocalizedButtonStrings.ERROR_UPPERCASE}", reason, $"{LocalizedButtonStrings.CONTINUE_UPPERCASE}");
        else ErrorPopup.ShowAlertOne(title, text, button ?? $"{LocalizedButtonStrings.OK_UPPERCASE}");
    }
}
