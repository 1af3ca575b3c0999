using System.Collections;
using QV.Protocol;

namespace QV;

/// <summary>What the game has noticed about the player, and the server has to know.</summary>
public sealed partial class ProfileManager
{
    /// <param name="terms">The version that the player has accepted; 0 for no news.</param>
    /// <param name="privacy">The same.</param>
    public static ThriftServer.Response<LegalAcceptResponse> AcceptLegal(int terms, int privacy) =>
        ThriftServer.Instance.Send(new LegalAcceptRequest { TermsOfServiceVersion = terms, PrivacyPolicyVersion = privacy, IdfaOptIn = IsOptedIn });

    /// <summary>The player may have changed his mind in the settings of the machine.</summary>
    public static IEnumerator SyncOptInStatus()
    {
        if (Vantorial.Engine.World.Current.Service<AdvertisingIdentifier>().HasOptInPrompt && Player?.Stats is { } stats && stats.IdfaOptIn != IsOptedIn) yield return AcceptLegal(0, 0);
    }

    private static bool IsOptedIn => Vantorial.Engine.World.Current.Service<AdvertisingIdentifier>().Status == AdvertisingIdentifier.IDFAStatus.Authorized;

    /// <summary>Tells which offers the player has seen. It runs between two screens, and ends when the answer is there.</summary>
    public static IEnumerator SyncOfferSeen()
    {
        if (ConfigManager.Data is not { GachaOffers: { } gachas, CardOffers: { } cards } || Player is not { PendingOffersSeen: { Count: > 0 } pending } player) yield break;
        var seen = pending.Where(id => !(player.SeenOfferIds?.Contains(id) ?? false) && (gachas.ContainsKey(id) || cards.ContainsKey(id))).ToHashSet();
        pending.Clear();
        if (seen.Count == 0) yield break;
        yield return ThriftServer.Instance.Send(new SeenOfferRequest(seen));
    }
}
