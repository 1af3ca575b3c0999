using QV.Config;
using static QV.Config.AffinityID;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>The quests that lead a new player through the game, one after another. Marlow introduces each.</summary>
public sealed class FirstWeek : QuestChapter
{
    /// <summary>After this quest, the daily and weekly ones begin.</summary>
    public const string Rehearsed = "four_lamps";

    /// <summary>Stands beside the others, since nobody has to join a guild.</summary>
    public const string Guild = "find_a_guild";

    private const string Finale = "first_week", Dungeon = "brass_key", NewFace = "new_face";

    private readonly List<Quest> _steps = [];

    public override void Write()
    {
        // The first one shows how rewards are claimed.
        var first = Step("first_light", "sword_cross", "Curtain up", "The moon is gone, the house is full, and somebody has to go on. You, for example.",
            "Win “First Light”", QuestType.MissionCompleted, 1, [Currency(Currencies.Gold, 500)], "moonlit_meadow_1");
        first.StartMessageNotificationType = QuestNotificationType.Nothing;
        AnnounceEnd(first, QuestNotificationType.Modal);
        Step(Rehearsed, "flag", "Four lamps", "Four lamps on the meadow, and the wind is up. Light them before it learns to whistle.",
            "Win the first {0} missions", QuestType.MissionCompleted, 4, [Currency(Currencies.Gems, 10), Potions(Fire, 4)], "moonlit_meadow_1", "moonlit_meadow_2", "moonlit_meadow_3", "moonlit_meadow_4");
        // A later step is about the hero that the fourth mission brings.
        Rules.Quests[Rehearsed].CountsEachOnce = true;
        Step("first_rehearsal", "promote", "Once more, with feeling", "Nobody is born knowing the lines. A cordial helps, and so does shouting from the third row.",
            "Power up a hero", QuestType.HeroPowerup, 1, [Currency(Currencies.Gold, 800), Potions(Water, 3), Potions(Earth, 3)]);
        Step(NewFace, "heroes", "A new face", "Cinder Poll has been waiting at the stage door for a week. She has brought her own matches.",
            "Put Cinder Poll or another new hero into a team", QuestType.HeroEquip, 1, [Currency(Currencies.Gems, 10), Potions(Fire, 4)]);
        Step("stars_wanted", "star_outline", "Stars wanted", "The sky has holes. Win in a few turns, and they give you a star. We will nail it up somewhere.",
            "Earn {0} stars on the road", QuestType.CampaignStarsEarned, 18, [Currency(Currencies.Gold, 1_500), Currency(Currencies.Gems, 10)]);
        Step("own_magic", "skills/flame_all", "Their great moment", "A full bar is a hero holding his breath. Do let him out now and then.",
            "Use {0} hero skills in battles that you win", QuestType.SkillUsed, 10, [Potions(Light, 3), Potions(Dark, 3), Currency(Currencies.Stamina, 20)]);
        Step("ten_lamps", "flag", "Halfway to the tower", "Red thread in the grass, and it pulls. Follow it, but do not wind it up.",
            "Win “The Wishing Well”", QuestType.MissionCompleted, 1, [Paint(Fire, 4), Currency(Currencies.Gold, 4_000)], "moonlit_meadow_10");
        Step("fresh_paint", "refresh", "A new coat", "Four pots of ember paint and an old costume. Come back as somebody taller.",
            "Evolve a hero", QuestType.HeroEvolve, 1, [Currency(Currencies.Gems, 15), Potions(Fire, 5)]);
        Step("errand", "friends", "Somebody has to carry it", "The props stand in the wrong theatre again. You have friends. Friends have arms.",
            "Send an ally on a mission, and thank him", QuestType.AllyMissionCompleted, 1, [Currency(Currencies.Honor, 100), Currency(Currencies.Stamina, 30)]);
        Step("moth_queen", "affinity_dark", "She has eaten the moon", "She only wanted a night light. Say so politely, and duck.",
            "Defeat the Moth Queen", QuestType.MissionCompleted, 1, [Relic("star_lantern"), Currency(Currencies.Gems, 20)], "moonlit_meadow_14");
        Step(Dungeon, "items/relics/brass_key", "Where does this key go?", "It hung behind the boiler. Something behind that door hums, and it is not the boiler.",
            "Win {0} missions in dungeons", QuestType.MissionCompleted, 3, [Currency(Currencies.Gems, 15), Currency(Currencies.Stamina, 30)]);

        var finale = Quest(Finale, "trophy", "The first week", "All those evenings, and the house still stands. The company has saved you a hero. He came by boat.",
            "Complete all of Marlow's first quests", QuestType.MultiQuest, _steps.Count, [Hero("r2_water_warden"), Currency(Currencies.Gems, 50)], _steps.Select(static step => step.QuestId));
        finale.ClaimType = QuestClaimType.Solo;
        finale.Gate2 = After(_steps[^1].QuestId);
        finale.ClaimFxAssetId = AssetOf("templates/quests/fireworks");
        AnnounceEnd(finale, QuestNotificationType.Modal);
        JoinGuild();
    }

    private void JoinGuild()
    {
        var guild = Quest(Guild, "guild", "A hook of your own", "Every guild has a wardrobe, and in every wardrobe there is one free hook. I have counted them.",
            "Join a guild, or found one", QuestType.GuildJoin, 1, [Gift("bouquet", 3), Gift("ticket", 2), Currency(Currencies.Gems, 10)]);
        (guild.ClaimType, guild.Gate2) = (QuestClaimType.Solo, After(Rehearsed));
        AnnounceEnd(guild, QuestNotificationType.Toast);
    }

    /// <summary>Runs after the chapters that add dungeons and heroes.</summary>
    public override void Revise()
    {
        Rules.Quests[Dungeon].Ids = [.. Data.Missions.Values.Where(static mission => mission.ParentType == MissionParentType.DungeonQuest).Select(static mission => mission.MissionId)];
        // Any hero counts whom players don't have from the start, since Cinder Poll may have been spent on a power-up.
        var first = Rules.NewPlayer.Heroes!.Values.Select(static hero => hero.ConfigHeroId).ToList();
        Rules.Quests[NewFace].Ids = [.. Data.Heroes.Values.Where(hero => !hero.HideInUi && !first.Exists(hero.HeroId!.StartsWith)).Select(static hero => hero.HeroId!)];
    }

    private Quest Step(string id, string icon, string name, string story, string task, QuestType counts, long quantity, Profile.Reward[] pays, params string[] ids)
    {
        var quest = Quest(id, icon, name, story, task, counts, quantity, pays, ids);
        quest.ClaimType = QuestClaimType.Solo;
        // What was done earlier doesn't have to be done again.
        Rules.Quests[id].IncludesPast = counts is QuestType.MissionCompleted or QuestType.CampaignStarsEarned or QuestType.HeroPowerup;
        if (_steps is [.., var last]) quest.Gate2 = After(last.QuestId);
        AnnounceStart(quest, QuestNotificationType.Modal);
        AnnounceEnd(quest, QuestNotificationType.Toast);
        _steps.Add(quest);
        return quest;
    }
}
