using QV.Config;

namespace QV;

/// <summary>Reads the items of card lists: heroes, relics and scrolls of the player.</summary>
internal static class OwnedItems
{
    /// <summary>Returns the id by which requests and teams refer to the item.</summary>
    public static string IdOf(object item) => item switch
    {
        Profile.Hero hero => hero.HeroId,
        Profile.Relic relic => relic.RelicId,
        Scroll scroll => scroll.ScrollId,
        _ => throw new ArgumentException($"a {item.GetType().Name} has no id of its own", nameof(item)),
    };
}
