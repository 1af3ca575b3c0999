using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>
/// Loot boxes hold a fixed number of each reward, and players draw without putting back. A box opens when the one before
/// it is completed. The members of a guild draw from the same boxes, each of them a limited number of times a week, whatever the guild.
/// An empty box of a guild is filled again.
/// </summary>
internal static class LootBoxes
{
    /// <summary>Brings the player's state of all boxes up to date with their contents.</summary>
    /// <param name="drawn">The box from which the player has just drawn.</param>
    public static void Update(Player player, string? drawn = null)
    {
        var (config, rules) = (player.Game.Config, player.Game.Rules.LootBoxes);
        foreach (var (id, box) in config.LootBoxes)
        {
            if (!rules.TryGetValue(id, out var contents)) continue;
            var boxes = player.Profile.LootBoxes ??= [];
            var (isShared, draws) = (box.BoxType == LootBoxType.Guild, DrawsFrom(player, box));
            // Not before a request after the one in which the box became empty, so that the client can tell the player.
            if (isShared && draws is not null && boxes.GetValueOrDefault(id)?.Status == LootBoxStatus.Completed) RefillIfEmpty(draws, id, contents.Contents);
            var progress = new OrderedMap<string, LootBoxProgress> { [ConfigConstants.AllLootBoxGroupId] = new(0, 0) };
            foreach (var stock in contents.Contents)
                foreach (var group in (string[])[ConfigConstants.AllLootBoxGroupId, stock.GroupId])
                {
                    if (!progress.TryGetValue(group, out var counts)) progress[group] = counts = new(0, 0);
                    counts.Total += stock.Count;
                    counts.Used += Drawn(draws, id, stock);
                }
            var all = progress[ConfigConstants.AllLootBoxGroupId];
            var (isEmpty, wasCompleted) = (all.Used >= all.Total, boxes.GetValueOrDefault(id)?.Status == LootBoxStatus.Completed);
            if (isEmpty && !wasCompleted && !isShared && id != drawn) player.Retired.LootBoxes.Add(id);
            // Players can skip the rest of a box that only they draw from. What a release lacked for a while isn't skipped.
            var status = isEmpty || (wasCompleted && !isShared && !player.Retired.LootBoxes.Remove(id)) ? LootBoxStatus.Completed
                : draws is null || HasReachedLimit(player, box)
                    || (box.PrereqLootBoxId.Length > 0 && boxes.GetValueOrDefault(box.PrereqLootBoxId)?.Status != LootBoxStatus.Completed)
                    ? LootBoxStatus.Locked
                : LootBoxStatus.Active;
            // Whoever skips the last box would lose the rest of it for nothing.
            var canSkip = !isShared && status == LootBoxStatus.Active && config.LootBoxes.Values.Any(next => next.PrereqLootBoxId == id)
                && progress.GetValueOrDefault(contents.SkipGroup ?? "") is { } main && main.Used >= main.Total;
            boxes[id] = new(status, canSkip, progress);
        }
    }

    public static List<LootBoxStock> Draw(Player player, string boxId, int draws)
    {
        var (box, contents, drawn) = (player.Game.Config.LootBoxes[boxId], player.Game.Rules.LootBoxes[boxId].Contents, new List<LootBoxStock>());
        if (DrawsFrom(player, box) is not { } counts) return drawn;
        for (var left = contents.Sum(item => item.Count - Drawn(counts, boxId, item)); draws > 0 && left > 0; draws--, left--)
        {
            var stock = player.Game.PickWeighted(contents, item => item.Count - Drawn(counts, boxId, item));
            counts[KeyOf(boxId, stock)] = Drawn(counts, boxId, stock) + 1;
            drawn.Add(stock);
        }
        if (box.BoxType == LootBoxType.Guild) CountThisWeek(player, boxId);
        Update(player, boxId);
        return drawn;
    }

    /// <summary>Returns the player's state of a box.</summary>
    /// <exception cref="Refusal">The player can't draw from it, or there is no such box.</exception>
    public static LootBoxInfo Require(Player player, string boxId) =>
        player.Profile.LootBoxes?.GetValueOrDefault(boxId) is { } box && DrawsFrom(player, player.Game.Config.LootBoxes[boxId]) is not null
            ? box : throw new Refusal($"the player has no loot box {boxId}");

    /// <summary>Removes rewards from a box until a number of each kind is left.</summary>
    public static void Leave(Player player, string boxId, int amount, Predicate<LootBoxStock> isMeant)
    {
        var draws = DrawsFrom(player, player.Game.Config.LootBoxes[boxId])!;
        foreach (var group in player.Game.Rules.LootBoxes[boxId].Contents.FindAll(isMeant).GroupBy(static stock => stock.GroupId))
        {
            var left = Math.Max(0, amount);
            foreach (var stock in group)
            {
                var kept = Math.Min(left, stock.Count);
                draws[KeyOf(boxId, stock)] = stock.Count - kept;
                left -= kept;
            }
        }
        Update(player);
    }

    private static void RefillIfEmpty(OrderedMap<string, int> draws, string boxId, List<LootBoxStock> contents)
    {
        if (contents.Exists(stock => Drawn(draws, boxId, stock) < stock.Count)) return;
        foreach (var stock in contents) draws.Remove(KeyOf(boxId, stock));
    }

    /// <returns>Null for a guild's box, if the player isn't in a guild.</returns>
    private static OrderedMap<string, int>? DrawsFrom(Player player, LootBox box) =>
        box.BoxType == LootBoxType.Guild ? player.FindGuild()?.LootBoxDraws : player.Notes.LootBoxDraws;

    private static bool HasReachedLimit(Player player, LootBox box) =>
        box is { BoxType: LootBoxType.Guild, GuildMemberPurchaseLimit: > 0 }
            && player.Notes.GuildBoxWeek == WeekOf(player.Game) && player.Notes.GuildBoxDraws.GetValueOrDefault(box.LootBoxId) >= box.GuildMemberPurchaseLimit;

    private static void CountThisWeek(Player player, string boxId)
    {
        var notes = player.Notes;
        if (notes.GuildBoxWeek != WeekOf(player.Game)) notes.GuildBoxDraws.Clear();
        notes.GuildBoxWeek = WeekOf(player.Game);
        notes.GuildBoxDraws[boxId] = notes.GuildBoxDraws.GetValueOrDefault(boxId) + 1;
    }

    /// <summary>Weeks begin on Mondays, since day 0 was one.</summary>
    private static int WeekOf(GameState game) => DateOnly.FromDateTime(game.Now).DayNumber / 7;

    /// <summary>Never more than the current release contains.</summary>
    private static int Drawn(OrderedMap<string, int>? draws, string boxId, LootBoxStock stock) =>
        Math.Min(stock.Count, draws?.GetValueOrDefault(KeyOf(boxId, stock)) ?? 0);

    private static string KeyOf(string boxId, LootBoxStock stock) => $"{boxId}/{stock.GroupId}/{stock.Reward.Type}/{stock.Reward.Id}/{stock.Reward.Amount}";
}
