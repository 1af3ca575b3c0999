using QV.Profile;

namespace QV.Server;

public sealed partial class Player
{
    public OrderedMap<string, Profile.Currency> Currencies => Profile.Currencies ??= [];
    public OrderedMap<string, Profile.Hero> Heroes => Profile.Heroes ??= [];
    public OrderedMap<string, Profile.Relic> Relics => Profile.Relics ??= [];
    public OrderedMap<string, SocialBasicInfo> Friends => Profile.Friends ??= [];
    public List<InboxFriendRequest> FriendRequests => Profile.FriendRequests ??= [];
    public List<InboxMessage> InboxMessages => Profile.InboxMessages ??= [];
    public OrderedMap<string, QuestInfo> Quests => Profile.Quests ??= [];
    public OrderedMap<string, ProfileAllyMission> AllyMissions => Profile.AllyMissions ??= [];
    public OrderedMap<string, InboxCampaignClaimInfo> CampaignClaims => Profile.InboxCampaignClaims ??= [];
    public OrderedMap<string, long> Gifts => Profile.Gifts ??= [];
    public Stats Stats => Profile.Stats!;

    /// <summary>Returns a hero of this player.</summary>
    /// <exception cref="Refusal">The player doesn't own it, or the current release doesn't know its kind.</exception>
    public Profile.Hero RequireHero(string heroId) =>
        OwnsHero(heroId) ? Heroes[heroId] : throw new Refusal($"the player has no hero {heroId}");

    /// <summary>Whether the player owns a hero, and the current release knows its kind.</summary>
    public bool OwnsHero(string heroId) => Heroes.TryGetValue(heroId, out var hero) && hero.ConfigHero is not null;

    /// <summary>Returns a relic or gambit of this player.</summary>
    /// <inheritdoc cref="RequireHero"/>
    public Profile.Relic RequireRelic(string relicId) =>
        Relics.TryGetValue(relicId, out var relic) && relic.ConfigRelic is not null ? relic : throw new Refusal($"the player has no relic {relicId}");

    /// <summary>
    /// Returns the items by slot, as a client has arranged them. Items that the player doesn't own, or that are in another
    /// slot already, leave an empty one.
    /// </summary>
    /// <param name="count">The number of slots. Missing ones are added.</param>
    /// <exception cref="Refusal">There are more items than slots.</exception>
    public static List<string> Slots(List<string> ids, int count, Func<string, bool> isOwned)
    {
        if (ids.Count > count) throw new Refusal($"there are {count} slots, not {ids.Count}");
        HashSet<string> seen = [];
        return [.. ids.Select(id => isOwned(id) && seen.Add(id) ? id : ProfileConstants.EmptyString),
            .. Enumerable.Repeat(ProfileConstants.EmptyString, count - ids.Count)];
    }

    /// <summary>Spins a loot table, as often as asked.</summary>
    public List<Reward> Spin(string table, int times) => [.. Draw(table, times).Select(entry => entry.Reward)];

    /// <summary>Draws entries of a loot table by their weights.</summary>
    internal List<LootEntry> Draw(string table, int times)
    {
        var entries = Game.Rules.LootTables.GetValueOrDefault(table)?.Entries ?? [];
        if (times < 1 || !entries.Exists(static entry => entry.Weight > 0)) return [];
        return [.. Enumerable.Range(0, times).Select(_ => Game.PickWeighted(entries, static entry => entry.Weight))];
    }
}
