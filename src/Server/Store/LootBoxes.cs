using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>
/// Loot boxes hold a fixed number of each reward, and players draw without putting back. A box opens when the one before
/// it is completed.
/// </summary>
internal static class LootBoxes
{
    /// <summary>Brings the player's state of all boxes up to date with their contents.</summary>
    public static void Update(Player player)
    {
        var (config, rules) = (player.Realm.Config, player.Realm.Rules.LootBoxes);
        foreach (var (id, box) in config.LootBoxes)
        {
            if (!rules.TryGetValue(id, out var contents)) continue;
            var boxes = player.Profile.LootBoxes ??= [];
            var progress = new OrderedMap<string, LootBoxProgress> { [ConfigConstants.AllLootBoxGroupId] = new(0, 0) };
            foreach (var stock in contents.Contents)
                foreach (var group in (string[])[ConfigConstants.AllLootBoxGroupId, stock.GroupId])
                {
                    if (!progress.TryGetValue(group, out var counts)) progress[group] = counts = new(0, 0);
                    counts.Total += stock.Count;
                    counts.Used += Drawn(player, id, stock);
                }
            var all = progress[ConfigConstants.AllLootBoxGroupId];
            var status = boxes.GetValueOrDefault(id)?.Status == LootBoxStatus.Completed || all.Used >= all.Total ? LootBoxStatus.Completed
                : box.PrereqLootBoxId.Length > 0 && boxes.GetValueOrDefault(box.PrereqLootBoxId)?.Status != LootBoxStatus.Completed ? LootBoxStatus.Locked
                : LootBoxStatus.Active;
            var canSkip = status == LootBoxStatus.Active && progress.GetValueOrDefault(contents.SkipGroup ?? "") is { } main && main.Used >= main.Total;
            boxes[id] = new(status, canSkip, progress);
        }
    }

    public static List<LootBoxStock> Draw(Player player, string boxId, int draws)
    {
        var contents = player.Realm.Rules.LootBoxes[boxId].Contents;
        var drawn = new List<LootBoxStock>();
        for (var left = contents.Sum(stock => stock.Count - Drawn(player, boxId, stock)); draws > 0 && left > 0; draws--, left--)
        {
            var at = player.Realm.Random.Next(left);
            var found = contents.First(stock => (at -= stock.Count - Drawn(player, boxId, stock)) < 0);
            player.Notes.LootBoxDraws[KeyOf(boxId, found)] = Drawn(player, boxId, found) + 1;
            drawn.Add(found);
        }
        Update(player);
        return drawn;
    }

    /// <summary>Never more than the current release contains.</summary>
    private static int Drawn(Player player, string boxId, LootBoxStock stock) => Math.Min(stock.Count, player.Notes.LootBoxDraws.GetValueOrDefault(KeyOf(boxId, stock)));

    private static string KeyOf(string boxId, LootBoxStock stock) => $"{boxId}/{stock.GroupId}/{stock.Reward.Type}/{stock.Reward.Id}/{stock.Reward.Amount}";
}
