using System.Collections;
using QV.Config;
using QV.Server;
using QV.Wire;

namespace QV.Content;

/// <summary>
/// Tells to which table the ids in a member of a record belong. Most names tell it: they end in a table's singular and "Id", such as supportSocialLinkId
/// or missionIds, or there is a member for the type, such as rewardType for rewardItemId. Skill effects and triggers name their ids in other ways.
/// </summary>
internal static class LinkedTables
{
    private const string Id = "Id", Gate = "Gate", Offer = "Offer", Type = "Type";

    private static readonly (string Ending, string Table)[] Endings =
    [
        .. from field in Data.StaticShape.Fields.Concat(Rules.StaticShape.Fields)
           where field.Type.StartsWith("map<string,", StringComparison.Ordinal) || field.Type.StartsWith("map<i32,", StringComparison.Ordinal)
           from singular in Singulars(field.Member)
           orderby singular.Length descending
           select (singular + Id, field.Member),
    ];

    /// <summary>The maps of <see cref="Rules"/> whose keys are ids of the client's records, with the tables that may have them.</summary>
    public static readonly Dictionary<string, string[]> TablesOfKeys = new()
    {
        [nameof(Rules.CampaignSteps)] = [nameof(Data.InboxCampaigns)], [nameof(Rules.Crates)] = [nameof(Data.Crates)],
        [nameof(Rules.Leaderboards)] = [nameof(Data.Leaderboards), nameof(Data.GuildLeaderboards)], [nameof(Rules.LootBoxes)] = [nameof(Data.LootBoxes)],
        [nameof(Rules.Missions)] = [nameof(Data.Missions)], [nameof(Rules.PurchaseBonuses)] = [nameof(Data.StoreProducts)],
        [nameof(Rules.Quests)] = [nameof(Data.Quests)], [nameof(Rules.SubscriptionRewards)] = [nameof(Data.SubscriptionOffers)],
        [nameof(Rules.TestBuckets)] = [nameof(Data.TestBuckets)], [nameof(Rules.Victories)] = [nameof(Data.Missions)],
    };

    /// <param name="index">The place of the id, if the member is a list.</param>
    /// <param name="ofEnemies">Whether the record belongs to a skill of enemies.</param>
    /// <returns>A member of <see cref="Data"/> or else of <see cref="Rules"/>; null if the member holds no ids.</returns>
    public static string? Find(Record record, string member, int index, bool ofEnemies)
    {
        if (record is SkillEffect or SkillTrigger or EnemySkillTrigger) return TableOfSkills(member, ofEnemies);
        // QuestCheck knows what each kind of quest counts.
        if (record is QuestRules) return null;
        var name = Singular(member);
        // The name of an object in the banner's template, and a key of its own.
        if (name == nameof(LeaderboardRibbon.SubchildBannerAssetId)
            || (record is PlayerProfileLeaderboardShowcase && name == nameof(PlayerProfileLeaderboardShowcase.ShowcaseId)))
            return null;
        if (name == Id && record.GetType().Name is var type && type.EndsWith(Gate, StringComparison.Ordinal)) return FindByName(type[..^Gate.Length] + Id);
        var table = TableOfOthers(record, name);
        if (table is null && name.EndsWith(Id, StringComparison.Ordinal))
            table = Array.Exists(Endings, entry => entry.Ending == name) ? FindByName(name) : ByType(record, name, index) ?? FindByName(name);
        // What players own has ids of its own.
        var isOwned = record.GetType().Namespace == typeof(Profile.Player).Namespace && name != Id && !name.StartsWith("Config", StringComparison.Ordinal);
        return isOwned && table is nameof(Data.Heroes) or nameof(Data.Relics) ? null : table;
    }

    public static string? FindByName(string name) => Endings.FirstOrDefault(entry => name.EndsWith(entry.Ending, StringComparison.OrdinalIgnoreCase)).Table;

    /// <summary>Returns the table that another member names. Its name begins like that of the id.</summary>
    private static string? ByType(Record record, string name, int index)
    {
        foreach (var field in record.Shape.Fields)
        {
            var typed = Singular(field.Member);
            if (!typed.EndsWith(Type, StringComparison.Ordinal)) continue;
            var stem = typed[..^Type.Length];
            if (stem == "" ? name != Id : !name.StartsWith(stem, StringComparison.Ordinal)) continue;
            var value = record[field.Member] is IList list ? list.Count > index ? list[index] : null : record[field.Member];
            if (value is not Enum) continue;
            if ((stem == Offer ? FindByName($"{value}{Offer}{Id}") : null) is { } offers) return offers;
            if (FindByName($"{value}{Id}") is { } table) return table;
        }
        return null;
    }

    private static string? TableOfSkills(string member, bool ofEnemies) => member switch
    {
        nameof(SkillEffect.Skillids) or nameof(SkillTrigger.ForSkill) => ofEnemies ? nameof(Data.EnemySkills) : nameof(Data.Skills),
        nameof(SkillEffect.Skill) or nameof(SkillEffect.WithTypes) => nameof(Data.SkillTypes),
        nameof(SkillEffect.ExprVar) => nameof(Data.ExpressionVars),
        nameof(SkillEffect.Hero) => nameof(Data.HeroTypes),
        nameof(SkillEffect.Enemy) => nameof(Data.Enemies),
        nameof(SkillEffect.Formation) => nameof(Data.EnemyFormations),
        nameof(SkillEffect.Family) => nameof(Data.GemFamilies),
        nameof(SkillEffect.Currency) or nameof(SkillTrigger.Currencies) => nameof(Data.Currencies),
        nameof(SkillTrigger.Mission) => nameof(Data.Missions),
        _ => null,
    };

    /// <summary>Returns the table of members whose names don't tell it, or tell a wrong one.</summary>
    private static string? TableOfOthers(Record record, string name)
    {
        return record switch
        {
            Enemy or RaidBoss when name == "SkillId" => nameof(Data.EnemySkills),
            _ when Ends("DefenderSkillId") => nameof(Data.EnemySkills),
            GuildLeaderboard or GuildLeaderboardLeague or GuildLeaderboardRibbon or GuildLeaderboardReward
                when name is "LeaderboardId" or "TopLeaderboardId" => nameof(Data.GuildLeaderboards),
            VipSettings or VipPrefab when Ends("Prefab", "PrefabId") => nameof(Data.VipPrefabs),
            _ when Ends("Prefab", "PrefabId") => nameof(Data.TemplatePrefabs),
            _ when Ends("MusicId") => nameof(Data.MusicAssets),
            _ when Ends("BattleEnergyId", "RaidTicketId") => nameof(Data.Currencies),
            _ when Ends("AssetForAnimId") => nameof(Data.Assets),
            _ when Ends("ShuffleGemId") => nameof(Data.GemTypes),
            Board when Ends("CalloutVfx") => nameof(Data.CalloutVfx),
            Board when Ends("CollapsableSkillType") => nameof(Data.SkillTypes),
            _ when Ends("DefaultGemFamily") => nameof(Data.GemFamilies),
            Board when Ends("PackAsset") => nameof(Data.Assets),
            FrameType when Ends("Icon") => nameof(Data.Assets),
            HeroEventSkills when Ends("IconOverride") => nameof(Data.Assets),
            PlatformBundle when Ends("Dependencie") => nameof(Data.Bundles),
            Board or GemType when Ends("ShapeId", "CollapseShape") => nameof(Data.BoardShapes),
            GemType when Ends("FamilyId") => nameof(Data.GemFamilies),
            GemType when Ends("MatchRule") => nameof(Data.GemMatchRules),
            Skill or EnemySkill or SkillType or CardFilter when name is Type or "CounterType" or "SuperTypeId" or "SuperSkillType" => nameof(Data.SkillTypes),
            Relic when Ends("LevelCurveId") => nameof(Data.HeroLevelCurves),
            LootBox when Ends("PopupId") => nameof(Data.PopupMessages),
            VipSettings when Ends("GamerPopup") => nameof(Data.PopupMessages),
            InboxCampaignOffer when Ends("SceneId") => nameof(Data.DownloadableScenes),
            CraftingRecipeSettings when Ends("FakeCraftingRecipe") => nameof(Data.CraftingRecipes),
            WhereToFindSettings when Ends("Store") => nameof(Data.Stores),
            MessageCenterSettings when Ends("NewsRecipe") => nameof(Data.CraftingRecipes),
            MessageCenterSettings when Ends("MessageItem") => nameof(Data.TemplatePrefabs),
            GuildSettings when Ends("KickPresetMessage", "KickPresetMessageDefaultId") => nameof(Data.PresetMessages),
            GuildSettings or TouringTroupe when Ends("EmblemId") => nameof(Data.GuildEmblems),
            GuildWarActivity or PracticeBattleSettings when Ends("IconLeft", "IconRight") => nameof(Data.SkillTypes),
            ShareSheetSettings when Ends("SocialLinkAndroidId", "SocialLinkiOSId") => nameof(Data.SocialLinks),
            ShareSheetSettings when Ends("BodyId", "SubjectId", "TitleId") => nameof(Data.ShareTexts),
            TutorialOverrides when Ends("Mission") => nameof(Data.Missions),
            TutorialOverrides when Ends("XpCard") => nameof(Data.Heroes),
            TutorialOverrides when Ends("PromptId") => nameof(Data.UserPrompts),
            TutorialOverrides when Ends("HintId") => nameof(Rules.Hints),
            RatingSettings or TutorialStateTransition when Ends("TutorialId", "SourceId", "DestinationId") => nameof(Data.TutorialStates),
            RaidBoss or RaidBossObjective or RaidBossReward when Ends("CurveId") => nameof(Data.RaidBossCurves),
            RaidBoss when Ends("ObjectiveId") => nameof(Data.RaidBossObjectives),
            RaidBoss when Ends("RewardId") => nameof(Data.RaidBossRewards),
            RaidBossActivity when Ends("RaidBossListId") => nameof(Data.RaidBossActivities),
            RaidBossRarity when Ends("ChestId", "AvatarFrameId") => nameof(Data.Assets),
            HintStep when name is "Close" or "Open" => nameof(Data.TutorialStates),
            LeaderboardRules when Ends("LastSeasonOf") => nameof(Data.GuildLeaderboards),
            Letter when Ends("LayoutId") => nameof(Data.InboxMessageLayouts),
            LootBoxRules or LootBoxStock when Ends("Group", "GroupId") => nameof(Data.LootBoxGroups),
            WaveRules when Ends("FormationId") => nameof(Data.EnemyFormations),
            _ => null,
        };

        bool Ends(params ReadOnlySpan<string> endings)
        {
            foreach (var ending in endings)
                if (name.EndsWith(ending, StringComparison.Ordinal)) return true;
            return false;
        }
    }

    private static string Singular(string member) => member.EndsWith('s') ? member[..^1] : member;

    private static IEnumerable<string> Singulars(string plural)
    {
        if (plural.EndsWith("ies", StringComparison.Ordinal)) yield return plural[..^3] + "y";
        else if (plural.EndsWith("oes", StringComparison.Ordinal) || plural.EndsWith("sses", StringComparison.Ordinal)
            || plural.EndsWith("xes", StringComparison.Ordinal))
            yield return plural[..^2];
        else if (plural.EndsWith('s')) yield return plural[..^1];
    }
}
