using System.Collections;
using QV.Config;

namespace QV;

/// <summary>Waits for the requests of a hero's screens. If the server refuses one, the game goes on.</summary>
public sealed class HeroRequests : IStaticLocalizer
{
    private static readonly LocalizedString HERO_REQUEST_REFUSED = LocalizedString.Create("HERO_REQUEST_REFUSED", "This isn't possible any more. Nothing was used up.");

    /// <summary>
    /// Shows a spinner until the response arrives. If the request was refused, it also updates the profile and informs the
    /// player.
    /// </summary>
    public static IEnumerator DoRequestWithErrors(ThriftServer.BaseResponseWithErrors response, string spinnerText)
    {
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, spinnerText);
        try { yield return response; }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
        if (response.Error is not null) yield return RefusedRequest.Explain($"{LocalizedButtonStrings.ERROR_UPPERCASE}", $"{HERO_REQUEST_REFUSED}", $"{LocalizedButtonStrings.CONTINUE_UPPERCASE}");
    }
}
