using System.Collections;
using QV.Protocol;

namespace QV;

/// <summary>Sends the player's choices and viewed items to the server.</summary>
public sealed partial class ProfileManager
{
    /// <param name="terms">The accepted version of the terms; 0 if unchanged.</param>
    /// <param name="privacy">The accepted version of the privacy policy; 0 if unchanged.</param>
    public static ThriftServer.ResponseWithErrors<LegalAcceptResponse> AcceptLegal(int terms, int privacy) =>
        ThriftServer.Instance.SendWithErrors(new LegalAcceptRequest { TermsOfServiceVersion = terms, PrivacyPolicyVersion = privacy, IdfaOptIn = IsOptedIn });

    /// <summary>The player may have changed the choice in the system settings.</summary>
    public static IEnumerator SyncOptInStatus()
    {
        if (Vantorial.Engine.World.Current.Service<AdvertisingIdentifier>().HasOptInPrompt && Player?.Stats is { } stats && stats.IdfaOptIn != IsOptedIn)
            yield return AcceptLegal(0, 0);
    }

    private static bool IsOptedIn => Vantorial.Engine.World.Current.Service<AdvertisingIdentifier>().Status == AdvertisingIdentifier.IDFAStatus.Authorized;

    /// <summary>
    /// Records that the player has seen an offer, and with it the one that it is linked with. The server is notified at the next
    /// screen change.
    /// </summary>
    public static void NoteSeenOffer(string offerId)
    {
        foreach (var id in new[] { offerId, ConfigManager.Data.GachaOffers?.GetValueOrDefault(offerId)?.LinkedGachaOfferId })
            if (!string.IsNullOrEmpty(id) && Player.SeenOfferIds?.Contains(id) != true) Player.PendingOffersSeen.Add(id);
    }

    /// <summary>
    /// Reports the offers that the player has seen. Runs between two screens and ends with the response.
    /// </summary>
    public static IEnumerator SyncOfferSeen()
    {
        if (ConfigManager.Data is not { GachaOffers: { } gachas, CardOffers: { } cards } || Player is not { PendingOffersSeen: { Count: > 0 } pending } player)
            yield break;
        var seen = pending.Where(id => !(player.SeenOfferIds?.Contains(id) ?? false) && (gachas.ContainsKey(id) || cards.ContainsKey(id))).ToHashSet();
        pending.Clear();
        if (seen.Count == 0) yield break;
        yield return ThriftServer.Instance.Send(new SeenOfferRequest(seen));
    }
}
