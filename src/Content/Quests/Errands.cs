using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>
/// The daily and weekly quests, for players who have completed the first missions. Some pay raid tickets, which keep their
/// worth, since missions pay more and more.
/// </summary>
public sealed class Errands : QuestChapter
{
    private readonly List<Quest> _today = [], _week = [];

    public override void Write()
    {
        Daily("daily_missions", "sword_cross", "Two bells", "Win {0} missions", QuestType.MissionCompleted, 5, Currency(Currencies.RaidTickets, 1), Potions(Fire, 3));
        Daily("daily_gems", "gem", "Three of a kind", "Match {0} gems in missions you win", QuestType.GemMatched, 300, Currency(Currencies.Gold, 400), Potions(Earth, 3));
        Daily("daily_skills", "power", "Bravura", "Use {0} hero skills in missions you win", QuestType.SkillUsed, 8, Currency(Currencies.Gold, 400), Potions(Water, 3));
        Daily("daily_enemies", "target", "Out of the wings!", "Defeat {0} enemies in missions you win", QuestType.EnemyKilled, 25, Currency(Currencies.Gold, 400), Potions(Light, 3));
        Daily("daily_powerup", "promote", "Rehearsal", "Power up heroes {0} times", QuestType.HeroPowerup, 3, Currency(Currencies.RaidTickets, 1), Potions(Dark, 3));
        Set("daily_all", "gift", "An evening well spent", "Complete all of today's quests", Festivals.Today, _today, Currency(Currencies.Gems, 10), Currency(Currencies.Stamina, 15), Gift("bouquet", 3));

        Weekly("weekly_missions", "flag", "Thirty curtains", "Win {0} missions", QuestType.MissionCompleted, 30, Currency(Currencies.Gems, 15), Currency(Currencies.Gold, 2_000));
        Weekly("weekly_days", "calendar", "A regular", "Play on {0} different days", QuestType.DayPlayed, 5, Currency(Currencies.Gems, 10), Currency(Currencies.RaidTickets, 3));
        Weekly("weekly_allies", "friends", "Many hands", "Finish {0} ally missions", QuestType.AllyMissionCompleted, 5, Currency(Currencies.Honor, 150), Currency(Currencies.Gold, 1_500));
        Weekly("weekly_powerup", "experience", "The long rehearsal", "Power up heroes {0} times", QuestType.HeroPowerup, 15, Paint(Light, 4), Paint(Dark, 4));
        // Not everybody is in a guild, so this one doesn't belong to the set.
        var presents = Repeated(Quest("weekly_gifts", "gift", "Ribbons and bows", "", "Send {0} presents to your guild", QuestType.SendGuildGift, 5, [Currency(Currencies.Honor, 100), Gift("hatbox", 1)]), Festivals.ThisWeek);
        presents.Gate2 = All(presents.Gate2!, new Gate2 { InGuild = new() });
        Set("weekly_all", "trophy", "A week of full houses", "Complete all of this week's quests", Festivals.ThisWeek, _week, Currency(Currencies.Gems, 30), Relic("button_shield"));

        var stamina = Quest("stage_door", "stamina", "Tea at the stage door", "", "Come in", QuestType.DayPlayed, 1, [Currency(Currencies.Stamina, 5)]);
        stamina.ClaimType = QuestClaimType.Auto;
        stamina.ClaimVisualType = QuestClaimVisualType.Nothing;
        stamina.Priority = -1;
        stamina.Gate2 = During(Festivals.Today);
    }

    private void Daily(string id, string icon, string name, string task, QuestType counts, long quantity, params Profile.Reward[] pays) =>
        _today.Add(Repeated(Quest(id, icon, name, "", task, counts, quantity, pays), Festivals.Today));

    private void Weekly(string id, string icon, string name, string task, QuestType counts, long quantity, params Profile.Reward[] pays) =>
        _week.Add(Repeated(Quest(id, icon, name, "", task, counts, quantity, pays), Festivals.ThisWeek));

    /// <summary>Adds the quest for completing all others of its set.</summary>
    private void Set(string id, string icon, string name, string task, string festival, List<Quest> set, params Profile.Reward[] pays) =>
        Repeated(Quest(id, icon, name, "", task, QuestType.MultiQuest, set.Count, pays, set.Select(static quest => quest.QuestId)), festival);

    private Quest Repeated(Quest quest, string festival)
    {
        quest.Gate2 = All(During(festival), After(FirstWeek.Rehearsed));
        AnnounceEnd(quest, QuestNotificationType.Toast);
        return quest;
    }
}
