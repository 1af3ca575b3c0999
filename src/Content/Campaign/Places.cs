using QV.Config;
using static QV.Content.Gates;

namespace QV.Content;

/// <summary>The map of activities: its background, and the look of each activity.</summary>
public sealed class Places : Chapter
{
    public const string Props = "props_on_the_loose", PaperDragon = "paper_dragon", BattleOfLamps = "battle_of_lamps", LastBattleOfLamps = "last_battle_of_lamps";

    /// <summary>The building of each dungeon and mission, and the colour of the ground.</summary>
    private static readonly Dictionary<string, (string Building, string Patch)> Looks = new()
    {
        ["prop_cellar"] = ("cellar", "#b87ac8"), ["interval_kitchen"] = ("kitchen", "#d87a5a"), ["locked_wardrobe"] = ("wardrobe", "#5aa08c"),
        ["fetch_props"] = ("cart", "#d8a25a"), ["beacon_watch"] = ("lighthouse", "#4fb8e8"), ["paint_scenery"] = ("greenhouse", "#5aa08c"), ["moth_watch"] = ("lamppost", "#6a7ac8"),
    };

    public override void Write()
    {
        Data.ActivityMapBackgrounds["hills"] = Members.Complete(new ActivityMapBackground { ActivityMapBackgroundId = "hills", AssetId = AssetOf("templates/map/hills") });
        Raid(Props, "Props on the Loose", order: 19, Festivals.ThisWeek, "#4fb8e8", "Somebody has wound up the props and left the door open. Catch them before they find the street.");
        Raid(PaperDragon, "The Paper Dragon", order: 20, Festivals.Matinee, "#d87a5a", "At the matinee, the dragon wants the stage, and the Moth Queen wants a dance.");
        var (war, prefetch) = Building(BattleOfLamps, ("tent", "#d87a5a"));
        Data.GuildWarActivities[BattleOfLamps] = Members.Complete(new GuildWarActivity
        {
            GuildWarActivityId = BattleOfLamps, Display = Text("Battle of Lamps"), DisplayOrder = 21, EventIds = [Festivals.Masquerade], AttackerSituationIds = [Situations.Duel], DefenderSituationIds = [Situations.Defence],
            TotemAssetId = AssetOf("templates/map/totemWar"), TotemTemplateIds = [war], TotemTemplatePrefetch = prefetch,
            AttackImageAssetId = AssetOf("pictures/icons/war_energy"),
            PreviousGuildWarActivityId = LastBattleOfLamps, AttackerIconLeft = SkillTypeIds.Active, DefenderIconLeft = SkillTypeIds.Defence,
        });
    }

    /// <param name="patch">The colour of the ground.</param>
    /// <param name="story">The text above the list of its bosses.</param>
    private void Raid(string id, string name, int order, string festival, string patch, string story) => Data.RaidBossActivities[id] = Members.Complete(new RaidBossActivity
    {
        RaidBossActivityId = id, Display = Text(name), DisplayOrder = order, Gate2 = Around(festival), RaidBossListIds = [id], DisplayCurrencyIds = [Currencies.RaidHorns],
        TotemAssetId = AssetOf($"templates/map/totemRaid{(id == Props ? "Props" : "")}"), TotemTemplateIds = [AddPlaceTemplate(id, patch)],
        ListHeaderAssetId = AssetOf("templates/raidBosses/header"), ListHeaderTemplateIds = [AddTemplate($"{id}_list", ("story", story))],
        BattleEnergyId = Currencies.RaidHorns, BattleEnergyCost = 1, PowerAttackEnergyCost = 3, PowerAttackDamageMultiplier = 4, BattleEnergyCardOfferId = Shops.MoreHorns,
        MaxRallyFriends = 5, FriendShareCooldownMinutes = 60, SituationIds = [Situations.Raid], InfoSceneLocation = "Popup/raid_bosses",
    });

    /// <summary>Adds ally missions and dungeons to the map, in the order in which they open. Other chapters define the missions themselves.</summary>
    public override void Revise()
    {
        foreach (var world in Data.Worlds.Values) world.DisplayOrder = RankOf(world.Gate2);
        foreach (var dungeon in Data.DungeonQuests.Values)
        {
            (var template, dungeon.TotemTemplatePrefetch) = Building(dungeon.DungeonQuestId, Looks[dungeon.DungeonQuestId]);
            (dungeon.TotemTemplateIds, dungeon.DisplayOrder) = ([template], RankOf(dungeon.Gate2));
        }
        foreach (var mission in Data.AllyMissions.Values)
        {
            (var template, mission.TotemTemplatePrefetch) = Building(mission.AllyMissionId, Looks[mission.AllyMissionId]);
            (mission.TotemAssetId, mission.TotemTemplateIds, mission.DisplayOrder) = (AssetOf("templates/map/totemAlly"), [template], RankOf(mission.Gate2));
        }
    }

    private static int RankOf(Gate2? gate) => gate?.Find(static part => part.Rank is not null)?.Rank?.Unlock ?? 0;


    private (string Template, List<TemplatePrefetch> Prefetch) Building(string id, (string Building, string Patch) look)
    {
        var (open, closed) = (AssetOf($"pictures/map/{look.Building}"), AssetOf($"pictures/map/{look.Building}_locked"));
        return (AddPlaceTemplate(id, look.Patch, ("open", open), ("closed", closed)), [new(TemplateSymbolType.Sprite, open), new(TemplateSymbolType.Sprite, closed)]);
    }

    /// <param name="patch">The colour of the ground.</param>
    private string AddPlaceTemplate(string id, string patch, params (string Symbol, string Text)[] others) => AddTemplate($"place_{id}", [("patch", patch), .. others]);
}
