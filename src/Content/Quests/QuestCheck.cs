using System.Collections;
using QV.Config;
using QV.Profile;
using QV.Server;
using Vantorial.Engine;

namespace QV.Content;

/// <summary>Finds quests that can never begin, be counted, be completed or be paid.</summary>
internal static class QuestCheck
{
    public static IEnumerable<string> Check(Data data, Rules rules)
    {
        foreach (var id in rules.Quests.Keys)
            if (!data.Quests.ContainsKey(id)) yield return $"Rules.Quests[{id}]: there is no such quest{Guess.For(id, data.Quests.Keys)}";
        var reachable = FindReachable(data);
        foreach (var (id, quest) in data.Quests)
            foreach (var problem in rules.Quests.TryGetValue(id, out var counted) ? Check(quest, counted, data).Concat(CheckRewards(quest, data)) : ["nothing tells the server what to count"])
                yield return $"Quests[{id}]: {problem}";
        foreach (var id in data.Quests.Keys.Where(id => !reachable.Contains(id))) yield return $"Quests[{id}]: it can never begin, since its condition never holds";
    }

    private static IEnumerable<string> Check(Quest quest, QuestRules counted, Data data)
    {
        if (quest.Quantity < 1) yield return "its quantity has to be 1 or more";
        if (counted.Type == QuestType.MultiQuest != quest.PrimaryTarget?.QuestIds is { Count: > 0 }) yield return "a quest that consists of others counts MultiQuest, and has them as its target";
        foreach (var part in quest.PrimaryTarget?.QuestIds ?? [])
            if (part == quest.QuestId || !data.Quests.ContainsKey(part)) yield return $"it can't consist of \"{part}\"";
        if (counted.Type == QuestType.Unknown || !Enum.IsDefined(counted.Type)) yield return $"the server doesn't count {counted.Type}";
        var known = TableOf(counted.Type, data)?.Keys.Cast<object>().Select(static key => $"{key}").ToList();
        foreach (var id in counted.Ids)
            if (known is null) yield return $"\"{id}\" can't be checked, since QuestCheck.TableOf has no table for {counted.Type}";
            else if (!known.Contains(id)) yield return $"{counted.Type} doesn't know \"{id}\"{Guess.For(id, known)}";
        if (MostOf(quest, counted, data) is { } most && quest.Quantity > most) yield return $"{counted.Type} never comes to {quest.Quantity}, but at most to {most}";
        if (IsSilent(quest.StartMessageNotificationType, quest.StartMessageAssetId) || IsSilent(quest.EndMessageNotificationType, quest.EndMessageAssetId)) yield return "it has a message without a view";

        static bool IsSilent(QuestNotificationType type, string? asset) => type != QuestNotificationType.Nothing && string.IsNullOrEmpty(asset);
    }

    private static IEnumerable<string> CheckRewards(Quest quest, Data data)
    {
        if (quest.ItemTypes.Count != quest.ItemIds.Count || quest.ItemAmounts.Count != quest.ItemIds.Count)
        {
            yield return "each reward needs a type, an id and an amount";
            yield break;
        }
        foreach (var (index, id) in quest.ItemIds.Index())
            if (TableOf(quest.ItemTypes[index], data)?.Contains(id) != true || quest.ItemAmounts[index] < 1) yield return $"it can't pay {quest.ItemAmounts[index]} {quest.ItemTypes[index]} \"{id}\"";
    }

    /// <summary>Returns the table of the ids that a kind of quest can name, or null if it names none.</summary>
    private static IDictionary? TableOf(QuestType type, Data data) => type switch
    {
        QuestType.MultiQuest => data.Quests,
        QuestType.CurrencyEarn or QuestType.CurrencyOwn or QuestType.CurrencyNotOwn or QuestType.HeroSellForCurrency or QuestType.RaidBossKilledCurrency => data.Currencies,
        QuestType.EnemyKilled => data.Enemies,
        QuestType.Forge => data.CraftingRecipes,
        QuestType.GachaOpen => data.GachaOffers,
        QuestType.RaidBossKilled or QuestType.RaidBossAttackBoost => data.RaidBosses,
        QuestType.RaidBossObjective => data.RaidBossObjectives,
        QuestType.RelicOwn or QuestType.RelicNotOwn or QuestType.RelicPowerup => data.Relics,
        QuestType.SkinOwn or QuestType.SkinEquip or QuestType.SkinUseTeam or QuestType.SkinUseTeamWinMission or QuestType.SkinUseTeamKillBoss => data.Skins,
        QuestType.MissionCompleted or QuestType.CampaignStarsEarned => data.Missions,
        QuestType.AllyMissionCompleted => data.AllyMissions,
        QuestType.CatalystOwn => data.Catalysts,
        QuestType.SendGuildGift => data.Gifts,
        QuestType.StoreOfferPurchased => OffersOf(data),
        QuestType.GuildWarKill => data.Heroes,
        _ => $"{type}".StartsWith("Hero", StringComparison.Ordinal) ? data.Heroes : null,
    };

    /// <summary>Returns the offers of all kinds.</summary>
    private static Dictionary<string, IOffer> OffersOf(Data data)
    {
        IEnumerable<IOffer> offers = [.. data.CardOffers.Values, .. data.GachaOffers.Values, .. data.GemOffers.Values, .. data.GemPassOffers.Values,
            .. data.InboxCampaignOffers?.Values ?? [], .. data.LegacyStoreProductOffers.Values, .. data.SubscriptionOffers.Values];
        return offers.DistinctBy(static offer => offer.Id).ToDictionary(static offer => offer.Id);
    }

    private static IDictionary? TableOf(LootItemType type, Data data) => type switch
    {
        LootItemType.Catalyst => data.Catalysts,
        LootItemType.Currency => data.Currencies,
        LootItemType.Hero => data.Heroes,
        LootItemType.Gift => data.Gifts,
        LootItemType.Relic => data.Relics,
        LootItemType.Scroll => data.Scrolls,
        LootItemType.Crate => data.Crates,
        LootItemType.InboxCampaign => data.InboxCampaigns,
        LootItemType.Skin => data.Skins,
        _ => null,
    };

    /// <summary>Returns the highest progress that is possible, or null if there is no limit.</summary>
    private static long? MostOf(Quest quest, QuestRules counted, Data data) => counted.Type switch
    {
        QuestType.MultiQuest => quest.PrimaryTarget?.QuestIds?.Count,
        QuestType.GuildJoin => 1,
        QuestType.HeroEquip => Team.HeroCount,
        QuestType.HeroNotOwned or QuestType.RelicNotOwn or QuestType.CurrencyNotOwn => counted.Ids.Count,
        QuestType.HeroOwned or QuestType.HeroOwnedEvolution => counted.Ids.Count > 0 ? counted.Ids.Count : data.Heroes.Count,
        QuestType.SkinOwn => counted.Ids.Count > 0 ? counted.Ids.Count : data.Skins.Count,
        QuestType.CurrencyOwn when counted.Ids.Count == 0 => 0,
        QuestType.MissionCompleted when counted.CountsEachOnce => counted.Ids.Count > 0 ? counted.Ids.Count : data.Missions.Count,
        QuestType.CampaignStarsEarned => data.Missions.Values.Count(static mission => mission.ParentType == MissionParentType.Region) * 3,
        QuestType.DayPlayed when quest.Gate2 is { } gate && Data.FirstEvent(gate)?.Id.Select(id => data.Events.GetValueOrDefault(id)).OfType<Event>().FirstOrDefault() is { } during =>
            (long)Math.Ceiling((during.MainEndTime.ToDateTime() - during.MainStartTime.ToDateTime()).TotalDays),
        _ => null,
    };

    /// <summary>Finds the quests that can begin, if every other condition than those on quests holds at some time.</summary>
    private static HashSet<string> FindReachable(Data data)
    {
        var reachable = new HashSet<string>();
        while (data.Quests.FirstOrDefault(quest => !reachable.Contains(quest.Key) && CanHold(quest.Value.Gate2)) is { Key: { } next }) reachable.Add(next);
        return reachable;

        bool CanHold(Gate2? gate) => gate switch
        {
            { Disabled: not null } => false,
            { Quest: { Mode: QuestGateMode.Completed or QuestGateMode.Active } after } => after.Id.Exists(reachable.Contains),
            { Operator: { Op: GateOp.AND } all } => all.Gates.TrueForAll(CanHold),
            { Operator: { Op: GateOp.OR } any } => any.Gates.Exists(CanHold),
            _ => true,
        };
    }
}
