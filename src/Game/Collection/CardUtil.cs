using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>What all kinds of cards have in common.</summary>
public static class CardUtil
{
    /// <summary>Tells the server that the player has seen them. Without any, it is over at once.</summary>
    public static IEnumerator PerformClearNewItems(LootItemType type, IReadOnlyCollection<string>? ids)
    {
        if (ids is not { Count: > 0 }) yield break;
        var request = new NewItemSeenRequest(new() { [type] = new NewItemInfo([.. ids]) });
        yield return ThriftServer.Instance.QueueRequest<NewItemSeenResponse>(new() { Url = ProtocolConstants.NewItemSeenUrl, Payload = request });
        SceneManager.Instance.RefreshCurrentScene();
    }
}
