using System.Collections;

namespace QV;

internal static class ResponseBlocking
{
    public static IEnumerator Blocking(this ThriftServer.BaseResponse response, string text)
    {
        using var scene = BlockableEventSystem.Instance.SceneInputBlocker();
        using var modal = BlockableEventSystem.Instance.ModalInputBlocker();
        var spinner = ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, text);
        try { yield return response; }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }
}
