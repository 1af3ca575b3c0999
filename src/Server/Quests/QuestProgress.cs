using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>
/// Counts the progress of quests. A quest begins as soon as its condition holds, and counts only while it holds. Quests of a
/// repeated event restart with each repetition, which makes daily and weekly quests.
/// </summary>
public static class QuestProgress
{
    /// <summary>
    /// Reports what the player has done to the quests that count it. What the player has, such as heroes, balances, skins or a
    /// guild, needs no report: it is measured after every request.
    /// </summary>
    /// <param name="id">What it was done with, such as the hero, the enemy, the mission or the offer: its id in the configuration.</param>
    public static void Count(this Player player, QuestType type, string id = "", long amount = 1) => player.Count(type, [id], amount);

    /// <param name="ids">Several items that took part, such as the heroes of a team. It is enough if a quest counts one of
    /// them, and the amount counts once.</param>
    /// <inheritdoc cref="Count(Player, QuestType, string, long)"/>
    public static void Count(this Player player, QuestType type, IReadOnlyCollection<string> ids, long amount = 1)
    {
        if (amount <= 0) return;
        foreach (var (questId, rules) in player.Game.Rules.Quests)
            if (rules.Type == type && !rules.CountsEachOnce && (rules.Ids.Count == 0 || ids.Any(rules.Ids.Contains))
                && player.FindQuest(questId) is { Status: QuestStatus.Active } info)
                Advance(info, info.Progress + amount, player);
    }

    /// <summary>Reports a battle of the team that the player used last.</summary>
    internal static void CountTeam(this Player player, QuestType heroes, QuestType skins)
    {
        var team = player.Profile.Preferences is { } used
            ? player.Profile.TeamGroups?.ElementAtOrDefault(used.LastUsedGroupIndex)?.Teams.ElementAtOrDefault(used.LastUsedTeamIndex)
            : null;
        var fighters = team?.HeroIds.Select(id => player.Heroes.GetValueOrDefault(id)).OfType<Profile.Hero>().ToList() ?? [];
        player.Count(heroes, [.. fighters.Select(hero => hero.ConfigHeroId)]);
        if (fighters.Exists(hero => hero.HasSkin)) player.Count(skins, [.. fighters.Where(hero => hero.HasSkin).Select(hero => hero.Skin!)]);
    }

    /// <summary>Begins the quests whose condition now holds, and measures those about what the player has.</summary>
    internal static void UpdateQuests(this Player player)
    {
        foreach (var (id, quest) in player.Game.Config.Quests)
        {
            if (player.FindQuest(id) is not { } info) player.PayClosed(quest);
            else if (info.Status == QuestStatus.Active)
                Advance(info, player.Game.Rules.Quests.TryGetValue(id, out var rules) ? Measure(rules, id, player) ?? 0 : 0, player);
        }
    }

    /// <summary>Returns a quest that the player can pursue or claim now, and begins it if it is new. Otherwise null.</summary>
    internal static QuestInfo? FindQuest(this Player player, string id)
    {
        var config = player.Game.Config;
        if (!config.Quests.TryGetValue(id, out var quest) || !player.Allows(quest.Gate2, forUnlock: true)) return null;
        var round = quest.Gate2 is { } gate && config.GetEventInfo(gate, unionPhases: true) is { EventId.Length: > 0 } now
            ? now.StartTime.UnixSeconds
            : 0;
        // A new release may have removed the event of a quest that has begun. The quest goes on then.
        if (player.Quests.TryGetValue(id, out var info) && (round == 0 || player.Notes.QuestRounds.GetValueOrDefault(id) == round)) return info;
        if (round != 0) player.Notes.QuestRounds[id] = round;
        // The day on which a quest begins counts as well.
        var isToday = player.Game.Rules.Quests.GetValueOrDefault(id)?.Type == QuestType.DayPlayed && Attendance.IsCountedToday(player);
        var begun = player.Quests[id] = new(id, QuestStatus.Active, isToday ? 1 : 0);
        if (info is not null && IsUnpaid(info, quest)) player.PayQuest(quest);
        return begun;
    }

    /// <summary>Pays a quest that was completed, but can't be claimed any more, since its event has ended.</summary>
    private static void PayClosed(this Player player, Quest quest)
    {
        if (!player.Quests.TryGetValue(quest.QuestId, out var info) || !IsUnpaid(info, quest)) return;
        info.Status = QuestStatus.Completed;
        player.PayQuest(quest);
    }

    /// <summary>Rewards that the player didn't claim in time are not lost. Those without a press are for players who are there.</summary>
    private static bool IsUnpaid(QuestInfo info, Quest quest) =>
        info.Status == QuestStatus.Active && info.Progress >= quest.Quantity && quest.ClaimType != QuestClaimType.Auto;

    internal static List<Reward> PayQuest(this Player player, Quest quest) =>
        player.Grant(quest.ItemIds.Select((item, index) => Reward.FromConfig(quest.ItemTypes[index], item, quest.ItemAmounts[index])));

    /// <summary>
    /// Clients accept a claim only for exactly the quantity, which a new release may have lowered. What the player has may shrink again, but not
    /// the progress.
    /// </summary>
    private static void Advance(QuestInfo info, long progress, Player player) =>
        info.Progress = Math.Min(Math.Max(info.Progress, progress), player.Game.Config.Quests[info.QuestId].Quantity);

    /// <returns>Null for quests that count actions.</returns>
    private static long? Measure(QuestRules rules, string questId, Player player)
    {
        var (profile, config) = (player.Profile, player.Game.Config);
        return rules.Type switch
        {
            QuestType.MultiQuest => config.Quests[questId].PrimaryTarget?.QuestIds?.Count(id =>
                player.FindQuest(id) is { } part && (part.Status == QuestStatus.Completed || part.Progress >= config.Quests[id].Quantity)),
            QuestType.HeroOwn or QuestType.HeroOwnEvolution => player.Heroes.Values.Count(hero => Counts(hero.ConfigHeroId)),
            QuestType.HeroOwnLevel => player.Heroes.Values.Count(hero => Counts(hero.ConfigHeroId) && hero.Level + 1 >= rules.Least),
            QuestType.HeroOwnAwakening => player.Heroes.Values.Count(hero => Counts(hero.ConfigHeroId) && hero.AwakeningLevel >= rules.Least),
            QuestType.HeroOwned or QuestType.HeroOwnedEvolution => profile.HeroHistories?.Count(entry => entry.Value == HeroHistory.Owned && Counts(entry.Key)),
            QuestType.HeroNotOwned => rules.Ids.Count(id => profile.HeroHistories?.GetValueOrDefault(id) != HeroHistory.Owned),
            QuestType.HeroEquip => profile.TeamGroups?.SelectMany(static group => group.Teams)
                .Max(team => team.HeroIds.Count(id => player.Heroes.TryGetValue(id, out var hero) && Counts(hero.ConfigHeroId))),
            QuestType.RelicOwn => player.Relics.Values.Count(relic => Counts(relic.ConfigRelicId)),
            QuestType.RelicNotOwn => rules.Ids.Count(id => player.AmountOf(LootItemType.Relic, id) == 0),
            QuestType.SkinOwn => profile.Skins?.Keys.Count(Counts),
            QuestType.SkinEquip => player.Heroes.Values.Count(hero => hero.HasSkin && Counts(hero.Skin!)),
            QuestType.CatalystOwn => profile.Catalysts?.Sum(entry => Counts(entry.Key) ? entry.Value : 0),
            QuestType.CurrencyOwn => rules.Ids.Sum(player.AmountOf),
            QuestType.CurrencyNotOwn => rules.Ids.Count(id => player.AmountOf(id) == 0),
            QuestType.GuildJoin => profile.InGuild ? 1 : 0,
            QuestType.MissionCompleted when rules.IncludesPast || rules.CountsEachOnce => profile.CompletedMissionMoves?.Keys.Count(Counts),
            // Heroes gain experience only in power-ups.
            QuestType.HeroPowerup when rules.IncludesPast => player.Heroes.Values.Count(hero => hero.Xp > 0 && Counts(hero.ConfigHeroId)),
            QuestType.CampaignStarsEarned when rules.IncludesPast => player.Missions.Stars,
            _ => null,
        };

        bool Counts(string id) => rules.Ids.Count == 0 || rules.Ids.Contains(id);
    }
}
