using System.Collections;
using QV.Protocol;

namespace QV;

/// <summary>What the game has noticed about the player, and the server has to know.</summary>
public sealed partial class ProfileManager
{
    /// <summary>Tells which offers the player has seen. It runs between two screens, and ends when the answer is there.</summary>
    public static IEnumerator SyncOfferSeen()
    {
        if (ConfigManager.Data is not { GachaOffers: { } gachas, CardOffers: { } cards } || Player is not { PendingOffersSeen: { Count: > 0 } pending } player) yield break;
        var seen = pending.Where(id => !(player.SeenOfferIds?.Contains(id) ?? false) && (gachas.ContainsKey(id) || cards.ContainsKey(id))).ToHashSet();
        pending.Clear();
        if (seen.Count == 0) yield break;
        yield return ThriftServer.Instance.QueueRequest<SeenOfferResponse>(new() { Url = ProtocolConstants.SeenOfferUrl, Payload = new SeenOfferRequest(seen) });
    }
}
