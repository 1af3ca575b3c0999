using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>What all kinds of cards have in common.</summary>
public static class CardUtil
{
    /// <summary>Names a thing and how much of it there is, in one word: "gift/lantern/3", "hero/r1_dark_moth/1:2".</summary>
    /// <param name="heroAwakening">Above 0, it follows a hero's amount.</param>
    /// <returns>Empty for what has no card.</returns>
    public static string KeyForLoot(LootItemType itemType, string itemId, double itemAmountOneBased, int heroAwakening = 0, bool useLargeHeroCard = false)
    {
        if (itemType == LootItemType.Nothing || !Enum.IsDefined(itemType)) return "";
        var isHero = itemType == LootItemType.Hero;
        var key = Util.Format("{0}/{1}/{2}", isHero && useLargeHeroCard ? "hero:large" : $"{itemType}".ToLowerInvariant(), itemId, (long)itemAmountOneBased);
        return isHero && heroAwakening > 0 ? $"{key}:{heroAwakening}" : key;
    }

    /// <summary>Tells the server that the player has seen them. Without any, it is over at once.</summary>
    public static IEnumerator PerformClearNewItems(LootItemType type, IReadOnlyCollection<string>? ids)
    {
        if (ids is not { Count: > 0 }) yield break;
        var request = new NewItemSeenRequest(new() { [type] = new NewItemInfo([.. ids]) });
        yield return ThriftServer.Instance.Send(request);
        SceneManager.Instance.RefreshCurrentScene();
    }
}
