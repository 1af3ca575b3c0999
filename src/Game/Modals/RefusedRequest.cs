using System.Collections;
using QV.Protocol;

namespace QV;

/// <summary>Handles a request that the server refused because the player's data on this device was out of date.</summary>
public static class RefusedRequest
{
    /// <summary>Updates the profile and the current scene, then informs the player.</summary>
    /// <param name="button">The text of the button that closes the message; "OK" by default.</param>
    public static IEnumerator Explain(string title, string text, string? button = null)
    {
        using (BlockableEventSystem.Instance.AppInputBlocker())
        {
            var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, "");
            try { yield return ThriftServer.Instance.Send(new PollSocialDataRequest(), muteError: true); }
            finally { ChromeManager.Instance.SpinnerDone(spinner); }
        }
        SceneManager.Instance.RefreshCurrentScene();
        ErrorPopup.ShowAlertOne(title, text, button ?? $"{LocalizedButtonStrings.OK_UPPERCASE}");
    }
}
