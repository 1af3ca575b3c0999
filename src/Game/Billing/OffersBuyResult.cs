using System.Collections;
using QV.Profile;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>A purchase that is under way. It ends once: with what was granted, or with an error. A routine can yield it.</summary>
public sealed class OffersBuyResult : IWait
{
    public PurchasePack? Pack { get; private set; }

    /// <summary>
    /// Why nothing was granted. Null for a currency purchase that the server refused, and after a restart of the game.
    /// </summary>
    public Error? Error { get; private set; }

    /// <summary>The player's loot boxes right after the purchase. An empty one of a guild can be full again soon.</summary>
    public OrderedMap<string, LootBoxInfo>? LootBoxes { get; private set; }

    public bool Done { get; private set; }

    bool IWait.KeepWaiting => !Done;

    /// <summary>Later results are ignored.</summary>
    public void End(PurchasePack? pack, Error? error)
    {
        if (!Done) (Pack, Error, LootBoxes, Done) = (pack, error, ProfileManager.Player?.LootBoxes, true);
    }

    public void Fail(ErrorReason reason) => End(null, new(reason, ""));

    /// <summary>Waits for the end, and blocks the screen and its modals meanwhile. The platform's store shows popups.</summary>
    /// <param name="text">Shown with the spinner, which appears after two seconds. Empty for no spinner.</param>
    public IEnumerator Blocking(string text)
    {
        using var screen = BlockableEventSystem.Instance.SceneInputBlocker();
        using var modals = BlockableEventSystem.Instance.ModalInputBlocker();
        var spinner = text == "" ? null : ChromeManager.Instance.RequestSpinner(WaitSpinner.kServerRequestDelay, text);
        try { yield return PurchaseFlight.Await(this); }
        finally { ChromeManager.Instance.SpinnerDone(spinner); }
    }
}
