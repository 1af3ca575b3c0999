using System.Globalization;
using System.Runtime.CompilerServices;
using QV.Config;
using QV.Content;
using QV.Server;
using Vantorial.Engine;
using World = Vantorial.Engine.World;

namespace QV.Tests;

public class ContentCheckTests
{
    private static readonly Dictionary<string, Action<Data>> Slips = new()
    {
        ["there is no \"ember_rian\" in Skills"] = data => Tansy(data).ActiveSkillId = "ember_rian",
        ["there is no figures/heroes/tansy in content/"] = data => data.HeroAssets["r2_fire_warden"].AnimAssetPath = "figures/heroes/tansy",
        ["MusicAssets[tide_pool]: there is no sounds/music/tied_pool in content/"] = data => data.MusicAssets["tide_pool"].AssetPath = "sounds/music/tied_pool",
        ["there is no pictures/bern in content/"] = data => data.HeroAssets["r2_fire_warden"].BurnAssetPath = "pictures/bern",
        ["r2_fire_warden/figure is a figure taken apart"] = data => data.HeroAssets["r2_fire_warden"].CardAssetPath = "figures/heroes/r2_fire_warden/figure",
        ["portrait can't tell how it burns"] = data => data.HeroAssets["r2_fire_warden"].BurnAssetPath = "figures/heroes/r2_fire_warden/portrait",
        ["there is no \"omenz\" in ExpressionVars; did you mean omens?"] = data => Add(data, "AddVar(omenz)"),
        ["there is no \"kurse\" in SkillTypes; did you mean curse?"] = data => Add(data, "DispelEnemySkills(kurse)"),
        ["there is no \"99\" in HeroTypes"] = data => Add(data, "Damage(1, hero=99)"),
        ["GearTargets[fire]: there is no 99 among the"] = data => data.GearTargets["fire"].Id = 99,
        ["there is no \"99\" in Grades"] = data => data.Skins["r2_fire_warden_frost"].GradeId = 99,
        ["there is no \"defend_fire\" in Skills"] = data => Add(data, "NewSkill(defend_fire)"),
        ["there is no \"nobody\" in Skills"] = data =>
            Lantern(data).SkillTriggers!.AddRange(Shorthand.Triggers("HeroExists(forSkill=nobody), IfEnemySkill(-curse)")),
        ["BuySceneId: there is no \"stage_pas\" in DownloadableScenes; did you mean stage_pass?"] = data =>
            data.InboxCampaignOffers!.Values.First(static offer => offer.BuySceneId == "stage_pass").BuySceneId = "stage_pas",
        ["VipSettings.SubscriptionMultiGamerPopup: there is no \"full_box\" in PopupMessages"] = data =>
            data.VipSettings.SubscriptionMultiGamerPopup = "full_box",
        ["there is no \"order_kord\" in CraftingRecipes"] = data => data.MessageCenterSettings.NewsRecipes = ["order_kord"],
        ["there is no \"moth_queen\" in EnemySkills"] = data =>
            data.EnemySkills["defend_fire"].SkillTriggers!.AddRange(Shorthand.EnemyTriggers("EnemyExists(forSkill=moth_queen)")),
        ["names {7}, which Ninth Lantern doesn't have"] = data => Lantern(data).Description.Value = "Burns {7}",
        ["names {8}, which Lantern Night doesn't have"] = data =>
        {
            data.Skills["lantern_night"].Description.Value = "Glows for {8}";
            // Without repetition, this event ended long ago.
            data.Events["dragon_matinee"].RepeatSeconds = 0;
        },
        ["names {9}, which Second Rocket doesn't have"] = data => data.Skills["second_rocket"].Description.Value = "Goes off {9} times",
        ["can't mean 0"] = data => Lantern(data).Description.Value = "Burns for {0.turns}",
        ["asks for the variable luck"] = data => Lantern(data).SkillEffects![0].Value = Formula.Parse("ATK * $luck"),
        ["asks for {title}, which nobody defines; did you mean titel?"] = data => data.Templates["tonight"][0].SymbolId = "titel",
        ["\"pictures/home/jar\" is not in the prefetch list"] = data => data.TemplatePrefabs["jar_of_prisms"].TemplatePrefetch!.Clear(),
        ["String can't be loaded ahead"] = data => data.TemplatePrefabs["jar_of_prisms"].TemplatePrefetch!.Add(new(TemplateSymbolType.String, "jar")),
        ["there is no \"pictures/home/jra\"; did you mean pictures/home/jar?"] = data =>
            data.TemplatePrefabs["jar_of_prisms"].TemplatePrefetch!.Add(new(TemplateSymbolType.Sprite, "pictures/home/jra")),
        ["there is no \"fire_4\" in templates/battle/gems; did you mean fire_"] = data => data.GemTypes["gem_fire_1"].GemPackKey = "fire_4",
        ["DungeonQuests[prop_cellar].TotemAssetId: the map needs a template"] = data => data.DungeonQuests["prop_cellar"].TotemAssetId = "",
        ["DungeonQuests[prop_cellar].MissionRowAssetId: its page needs a template"] = data =>
            data.DungeonQuests["prop_cellar"].MissionRowAssetId = "",
        ["Regions[tide_pool].MapAssetId: its missions need a map"] = data => data.Regions["tide_pool"].MapAssetId = "",
        ["Missions[tide_pool_2].NodeAssetId: the map needs a template"] = data => data.Missions["tide_pool_2"].NodeAssetId = "",
        ["write [0] if matches add no time"] = data => data.TutorialOverrides.TutorialBoardExtraTimes.Clear(),
        ["TutorialGemCrushGemIds: it has 2 gems for 35 tiles"] = data => data.TutorialOverrides.TutorialGemCrushGemIds = "F0 W1 X2",
        ["WorldRegionIdsLookup[theatre]: a world needs regions"] = data => data.WorldRegionIdsLookup["theatre"].RegionIds.Clear(),
        ["OverrideDefaultGemFamily: there is no \"usaul\" in GemFamilies"] = data => data.Missions.Values.First().OverrideDefaultGemFamily = "usaul",
        ["Board.CollapsableSkillTypes: there is no \"curze\" in SkillTypes"] = data => data.Board.CollapsableSkillTypes = ["curze"],
        ["Affinities[Fire].TextColorHex: \"\" is not"] = data => data.Affinities[AffinityID.Fire].TextColorHex = "",
        ["VipSettings.VipTextColorHex: \"\" is not"] = data => data.VipSettings.VipTextColorHex = "",
        ["GuildLeaderboards[lamp_bearers].Leagues[finale].LeaderboardLeagueId: it is \"\", not the key"] = data =>
            data.GuildLeaderboards["lamp_bearers"].Leagues!["finale"].LeaderboardLeagueId = "",
        ["Leagues[finale].Ribbons[finale_1].BannerAssetId: the ribbon needs"] = data =>
            data.GuildLeaderboards["lamp_bearers"].Leagues!["finale"].Ribbons!["finale_1"].BannerAssetId = "",
        ["Leagues[finale]: the ribbon finale_2 begins at place 3, but the places before it end at 1"] = data =>
            data.GuildLeaderboards["lamp_bearers"].Leagues!["finale"].Ribbons!["finale_2"].PositionStart = 3,
        ["GuildLeaderboards[lamp_bearers]: a leaderboard of players has the same id"] = data =>
            data.Leaderboards["lamp_bearers"] = data.Leaderboards["moth_ball"],
        ["PlayerLevelCurve: players need a rank"] = data => data.PlayerLevelCurve.Clear(),
        ["FlyoffFormats: battles need \"Default\""] = data => data.FlyoffFormats.Remove(FlyoffFormat.DefaultKey),
        ["AssetCaches[many].CacheDepth: it must"] = data => data.AssetCaches["many"].CacheDepth = -1,
        ["QualitySettingsAndroid[1].MatchExpression: Invalid pattern"] = data => data.QualitySettingsAndroid![1].MatchExpression = "(isLowRamDevice",
        ["DeepLinkWhitelist[0].Regex: Invalid pattern"] = data => data.DeepLinkWhitelist![0].Regex = "scene/(MainMenu",
        ["Settings.PlayerDisplayAllowedCharacters: Invalid pattern"] = data => data.Settings.PlayerDisplayAllowedCharacters = "[a-z",
        ["GuildSettings.MaxChatDisplayHistory: it must"] = data => data.GuildSettings.MaxChatDisplayHistory = -1,
        ["MessageCenterSettings.SectionBannerPrefabId: the news"] = data => data.MessageCenterSettings.SectionBannerPrefabId = "",
        ["Settings.HonorPointsCurrencyId: lists"] = data => data.Settings.HonorPointsCurrencyId = "",
        ["VipSettings: there is no \"\" in VipPrefabs"] = data => data.VipSettings.InboxActivatePrefab = "",
        ["RaidBosses[raid_moth_queen].ListAssetId: its row"] = data => data.RaidBosses["raid_moth_queen"].ListAssetId = "",
        ["RaidBosses[raid_moth_queen].EnemyFormationId: nobody can"] = data => data.RaidBosses["raid_moth_queen"].EnemyFormationId = "",
        ["RaidBosses[raid_moth_queen].HeroAssetId: there is no \"r2_fire_warden_frost\" in Heroes"] = data =>
            data.RaidBosses["raid_moth_queen"].HeroAssetId = "r2_fire_warden_frost",
        ["RaidBosses[raid_moth_queen].MaxParticipants: nobody can"] = data => data.RaidBosses["raid_moth_queen"].MaxParticipants = 0,
        ["RaidBosses[raid_moth_queen]: its attacks need a currency"] = data => data.RaidBossActivities["paper_dragon"].BattleEnergyId = "",
        ["MultiBosses[night_orchestra]: it needs raid bosses"] = data => data.MultiBosses["night_orchestra"].RaidBossIds.Clear(),
        ["RaidBosses[raid_night_bass].IsMultiBoss: it must be set"] = data => data.RaidBosses["raid_night_bass"].IsMultiBoss = false,
        ["RaidBosses[raid_drum_whale].IsMultiBoss: it must be set"] = data => data.RaidBosses["raid_drum_whale"].IsMultiBoss = true,
        ["RaidBosses[raid_drum_whale].RewardIds: each objective"] = data => data.RaidBosses["raid_drum_whale"].RewardIds.RemoveAt(0),
        ["templates/map/sign has 0 places for 14 missions"] = data => data.Regions["moonlit_meadow"].MapAssetId = "templates/map/sign",
        ["there is no place \"Shop/Gem\""] = data => data.Templates["jar_of_prisms"].Find(word => word.SymbolId == "location")!.Replacement = "Shop/Gem",
        ["InfoSceneLocation: there is no place \"Setings\"; did you mean Settings?"] = data =>
            data.Regions["moonlit_meadow"].InfoSceneLocation = "Setings",
        ["InfoSceneLocation: there is no place \"Settings?tab=1\""] = data =>
            data.Regions["moonlit_meadow"].InfoSceneLocation = "Settings?tab=1",
        ["SocialLinks[news].Url: \"newz\" is neither an address"] = data => data.SocialLinks["news"].Url = "newz?from=home",
        ["asks for {patch}, which nobody defines"] = data => data.RaidBossActivities["paper_dragon"].TotemTemplateIds.Clear(),
        ["Missions[tide_pool_2]: MissionCast on \"TemplateMissionView\" asks for {enemies}"] = data =>
            data.Missions["tide_pool_2"].SoloBattlePrepHeaderTemplateIds!.Clear(),
        ["asks for {firstIcon}, which nobody defines"] = data => data.VipBenefitDisplays[0].TemplateIds = [],
        ["BaseColorHex: \"#ffc2\" is not a colour"] = data => data.Affinities.Values.First().BaseColorHex = "#ffc2",
        ["there is no \"intervall\"; did you mean interval?"] = data =>
            data.Templates["interval"].Find(word => word.SymbolId == "music")!.Replacement = "intervall",
        ["\"amber\" is not a colour"] = data => data.Templates["poster_tansy"].Find(word => word.SymbolId == "color")!.Replacement = "amber",
        ["write Damage(ATK*…,count=-1)"] = data => Add(data, "DamageMultipleAttackPercent"),
        ["ConvertGem needs Value"] = data => Add(data, "ConvertGem"),
        ["GemLeech is not for Hero skills"] = data => Add(data, "GemLeech"),
        ["Damage can't take turns"] = data => Lantern(data),
        ["nothing shows how a hero awakens"] = data => data.HeroSettings.HeroAwakenAnimationAssetId = "",
        ["nothing shows how this hero comes on stage"] = data => Tansy(data).GachaRevealFXAssetId = "",
        ["Heroes[r2_fire_warden].AwakeningMaxLevel: AwakeningCurves[awakening] has only 5"] = data => Tansy(data).AwakeningMaxLevel = 6,
        ["LeaderIconOverride: there is no \"pictures/icons/lantren\" in Assets"] = data =>
            data.HeroEventSkills.Values.First()[0].LeaderIconOverride = "pictures/icons/lantren",
        ["the card has room for 5 stars, and nothing leads to the next one"] = data => data.HeroEvolutionRecipes.Remove("r2_fire_warden_e1"),
        ["GachaOffers[hatbox]: templates/map/sign has no GachaOfferView"] = data => data.GachaOffers["hatbox"].DetailBannerAssetId = "templates/map/sign",
        ["GachaOffers[hatbox]: templates/map/sign has no GachaPackView"] = data => data.GachaOffers["hatbox"].AnimAssetId = "templates/map/sign",
        ["GachaOffers[hatbox]: there is no content/templates/pictures/home/jar"] = data => data.GachaOffers["hatbox"].AnimAssetId = "pictures/home/jar",
        ["GachaOffers[hatbox]: templates/map/sign has no GachaRevealButtons"] = data => data.GachaOffers["hatbox"].BoxButtonsAssetId = "templates/map/sign",
        ["UserPrompts[bell]: templates/map/sign has no UserPrompt"] = data => data.UserPrompts["bell"].LayoutAssetId = "templates/map/sign",
        ["Ribbons[finale_2]: templates/leaderboards/ribbons has no banner \"corral\""] = data =>
            data.GuildLeaderboards["lamp_bearers"].Leagues!["finale"].Ribbons!["finale_2"].SubchildBannerAssetId = "corral",
        ["UserPrompts[bell]: it needs a layout"] = data => data.UserPrompts["bell"].LayoutAssetId = "",
        ["HeroSettings: templates/map/sign has no CardCelebrationView"] = data => data.HeroSettings.HeroAwakenAnimationAssetId = "templates/map/sign",
        ["templates/map/sign has no RaidBossInstanceViewAnimator"] = data => data.RaidBosses["raid_moth_queen"].ListAssetId = "templates/map/sign",
        ["MultiBosses[night_orchestra]: templates/map/sign has no RaidBossInstanceView"] = data =>
            data.MultiBosses["night_orchestra"].DetailsAssetId = "templates/map/sign",
        ["templates/map/sign has no RaidBossParticipantView"] = data =>
            data.RaidBossActivities["paper_dragon"].ParticipantRowAssetId = "templates/map/sign",
        ["InboxCampaigns[first_week]: templates/map/sign has no InboxCampaignView"] = data =>
            data.InboxCampaigns["first_week"].AssetId = "templates/map/sign",
        ["InboxCampaigns[first_week]: templates/map/sign has no ClaimResponseView"] = data =>
            data.InboxCampaigns["first_week"].ModalAssetId = "templates/map/sign",
        ["AllyMissions[fetch_props]: templates/map/totemDungeon has no AllyMissionView"] = data =>
            data.AllyMissions["fetch_props"].TotemAssetId = "templates/map/totemDungeon",
        ["Worlds[theatre]: templates/map/sign has no WorldView"] = data => data.Worlds["theatre"].TotemAssetId = "templates/map/sign",
        ["ActivityMapBackgrounds[hills]: templates/battle/gems has no TemplateAssetView"] = data =>
            data.ActivityMapBackgrounds["hills"].AssetId = "templates/battle/gems",
        ["DungeonQuests[prop_cellar]: templates/map/sign has no DungeonQuestMissionRow"] = data =>
            data.DungeonQuests["prop_cellar"].MissionRowAssetId = "templates/map/sign",
        ["Skins[r2_fire_warden_frost]: templates/map/sign has no TemplateSkinView"] = data =>
            data.Skins["r2_fire_warden_frost"].DetailsAssetId = "templates/map/sign",
        ["SkinSettings: templates/map/sign has no TemplateSkinView"] = data =>
            data.SkinSettings!.DefaultSkinDetailsAssetId = "templates/map/sign",
        ["VipSettings: templates/map/sign has no VipInfoView"] = data => data.VipSettings.VipBenefitsListAssetId = "templates/map/sign",
        ["templates/raidBosses/plate has no VipInfoView"] = data => data.VipPrefabs.Values.First().AssetId = "templates/raidBosses/plate",
        ["MessageCenterSettings: templates/effects/crush_2 has no TemplateAssetView"] = data =>
            data.TemplatePrefabs[data.MessageCenterSettings.SectionBannerPrefabId].AssetId = "templates/effects/crush_2",
        ["the recipe has no card"] = data => data.HeroEvolutionRecipes["r2_fire_warden"][0].CraftAssetId = "",
        ["asks for {color}, which nobody defines"] = data => data.TemplatePrefabs["poster_tansy"].TemplateIds.Clear(),
        ["Subset elements not contained in superset:fun"] = data => Lantern(data).Types.Add("fun"),
        ["counts \"1 turns\""] = data => Tell(data, "Burns for {1:0} turns", "UI(1)"),
        ["is too exact with 33.33"] = data => Tell(data, "Burns {1:%} hotter", "UI(0.3333)"),
        ["in battle LVL is the level of whoever is struck"] = data => Add(data, "Damage(ATK * LVL)"),
        ["tMHP is 0 without a target"] = data => Add(data, "HealPlayer(tMHP)"),
        ["its blows end when the last one struck has fallen"] = data => Add(data, "ActiveTurns(3)"),
        ["TurnIncreaseSingle meets another enemy than the blow"] = data => Add(data, "TurnIncreaseSingle(2)"),
        ["r2_fire_warden_active]: HealPlayer changes nothing in battle"] = data => Add(data, "HealPlayer(0)"),
        ["r4_fire_artificer_passive_1]: nothing sets it off"] = data =>
            data.Skills["r4_fire_artificer_passive_1"].SkillTriggers = Shorthand.Triggers("ChargePercentGreaterEqual(2)"),
        ["under_his_roofs: DefensePercent changes nothing"] = data => data.Skills["under_his_roofs"].SkillEffects![0].Value = new(0),
        ["lifting it wakes nobody"] = data => Add(data, "DispelEnemySkills(stun)"),
        ["DispelEnemySkills without a count lifts one"] = data => Tell(data, "Lifts every curse", "DispelEnemySkills(curse)"),
        ["a full one hears of no match any more"] = data => data.Skills["r4_fire_artificer_passive_1"].SkillTriggers = Shorthand.Triggers("Match(value=5)"),
        ["DischargeHero without a count reaches one"] = data => data.EnemySkills["moth_queen_1"].SkillEffects![0] = Shorthand.Effect("DischargeHero(0.3)"),
        ["DefensePercent below 1 thins the armour"] = data => data.EnemySkills["thimble_knight_1"].SkillEffects!.Add(Shorthand.Effect("DefensePercent(0.8)")),
        ["the gems recover before the player can match them"] = data =>
            data.EnemySkills["thimble_knight_1"].SkillEffects!.Add(Shorthand.Effect("GemPoison(count=2, value=30)")),
        ["Quests[four_lamps]: it can never begin"] = data => data.Quests["four_lamps"].Gate2 = new() { Quest = new(["ten_lamps"], QuestGateMode.Completed) },
        ["HeroEquip never comes to 6, but at most to 5"] = data => data.Quests["new_face"].Quantity = 6,
        ["DayPlayed never comes to 8, but at most to 7"] = data => data.Quests["weekly_days"].Quantity = 8,
        ["Quests[first_light]: it can't pay 500 Currency \"godl\""] = data => data.Quests["first_light"].ItemIds[0] = "godl",
        ["Quests[encore]: nothing tells the server what to count"] = data =>
            data.Quests["encore"] = Members.Complete(new Quest { QuestId = "encore", Quantity = 1 }),
        ["Events[encore]: it depends on itself"] = data => data.Events["interlude"].ParentEventId = "encore",
        ["AndroidBundles[winter_square]: it depends on itself"] = data => data.AndroidBundles!["winter_square"].Dependencies.Add("winter_guest"),
        ["CardOffers[gems_1]: it depends on itself"] = data => data.CardOffers["gems_3"].UnlockCardOfferId = "gems_1",
        ["CardOffers[glasses].ProductId: there is no \"opera_glases\" in Relics"] = data => data.CardOffers["glasses"].ProductId = "opera_glases",
        ["Offer.OfferId: there is no \"gems_21\" in GemOffers"] = data => data.IapProducts["gems_20"].Offer!.OfferId = "gems_21",
        ["CraftingRecipes[evolve_r1_fire_seer].PrimaryResultId: there is no \"r1_fire_seer_e9\" in Heroes"] = data =>
            data.CraftingRecipes["evolve_r1_fire_seer"].PrimaryResultId = "r1_fire_seer_e9",
        ["Gate2.Quest.Id: there is no \"for_lamps\" in Quests"] = data =>
            data.Stores["prop_room"].Gate2 = new() { Quest = new(["for_lamps"], QuestGateMode.Completed) },
        ["BattleEnergyId: there is no \"raid_hornes\" in Currencies"] = data => data.RaidBossActivities["paper_dragon"].BattleEnergyId = "raid_hornes",
        ["GemOffers[gems_20].StoreProductId: it sells nothing"] = data => data.GemOffers["gems_20"].StoreProductId = "",
        ["IapProducts[thirty_nights]: who buys it gets gems_20"] = data =>
            data.IapProducts["thirty_nights"].GoogleProductId = data.IapProducts["gems_20"].GoogleProductId,
        ["CardOffers[glasses]: nobody can buy it"] = data => data.CardOffers["glasses"].CurrencyId = "",
        ["InboxCampaignOffers[tea]: nobody can buy it"] = data => data.InboxCampaignOffers!["tea"].CurrencyId = "",
        ["SubscriptionOffers[royal_seat]: nobody can buy it"] = data => data.SubscriptionOffers["royal_seat"].IapProductId = "",
        ["SubscriptionOffers[royal_seat]: its price needs a number of days"] = data => data.SubscriptionOffers["royal_seat"].IapProductId = "gems_20",
        ["StoreProducts[stagehand]: nobody can buy it"] = data => data.StoreProducts["stagehand"].BillingCurrencyId = "",
        ["Stores[prop_room]: it has no condition"] = data => data.Stores["prop_room"].Gate2 = null,
        ["Stores[prop_room].Gate2: empty or too-new gate"] = data => data.Stores["prop_room"].Gate2 = new(),
        ["Stores[prop_room].Gate2.Operator.Gates[1]: \"3\" is not a version"] = data => data.Stores["prop_room"].Gate2 =
            Gates.All(Gates.FromRank(99), new() { ClientVersion = new() { Gte = "3" } }),
        ["Stores[prop_room].Gate2: unknown gate operator"] = data =>
            data.Stores["prop_room"].Gate2 = new() { Operator = new() { Gates = [Gates.FromRank(2)] } },
        ["Stores[prop_room].Gate2.Language.Lang: there is no language \"Deutsch\""] = data =>
            data.Stores["prop_room"].Gate2 = new() { Language = new(["Spanish", "Deutsch"]) },
        ["Events[moth_masquerade]: its phases last 7.00:00:00, but it repeats after 5.00:00:00"] = data =>
            data.Events["moth_masquerade"].RepeatSeconds = 5 * 24 * 60 * 60,
        ["Events[moth_masquerade]: a phase ends before it begins"] = data =>
            data.Events["moth_masquerade"].MainEndTime = data.Events["moth_masquerade"].PreviewStartTime,
        ["there is no store \"gems\""] = data => data.StoreSettings.GemsStore = "gems",
        ["GachaOffers[hatbox]: each pack needs a number of spins"] = data => data.GachaOffers["hatbox"].GachaPackSpins.Clear(),
        ["GachaOffers[hatbox]: its banner needs a colour"] = data => data.GachaOffers["hatbox"].BannerColorHex = "",
        ["GachaOffers[hatbox]: the pack other_cabinet is empty"] = data => data.GachaOffers["hatbox"].GachaPackIds[0] = "other_cabinet",
        ["GuildLeaderboards[lamp_bearers]: a guild war needs an event"] = data => data.GuildLeaderboards["lamp_bearers"].EventIds = [],
        ["InboxCampaigns[first_week]: it is over before it begins"] = data => data.InboxCampaigns["first_week"].TotalClaims = 0,
        ["opera_glasses can't be bought where it says"] = data => data.RelicWhereToFindCardItems["opera_glasses"] =
            [Members.Complete(new StoreInventoryItem { StoreId = "green_room", OfferType = OfferType.Card, OfferId = "glasses",
                Gate2 = new() { NoOp = new() } })],
        ["CraftingRecipes[paper_crown]: each ingredient and each result needs"] = data =>
            data.CraftingRecipes["paper_crown"].IngredientAmounts.Clear(),
        ["CraftingRecipes[paper_crown]: nobody can make it, since there is no way to get mist"] = data =>
        {
            data.Catalysts["mist"] = Members.Complete(new Catalyst { CatalystId = "mist" });
            (data.CraftingRecipes["paper_crown"].IngredientTypes, data.CraftingRecipes["paper_crown"].IngredientIds) = ([LootItemType.Catalyst], ["mist"]);
        },
        ["RaidBosses[raid_paper_dragon]: its curves need the same number of levels, but raid_timed_health has 109"] = data =>
            data.RaidBossCurves["raid_timed_health"].RemoveAt(0),
        ["RaidBosses[raid_paper_dragon]: it needs curves of"] = data => data.RaidBosses["raid_paper_dragon"].DefenseCurveId = "",
        ["RaidBosses[raid_moth_queen]: the first currency that it pays"] = data =>
        {
            foreach (var reward in data.RaidBossRewards[data.RaidBosses["raid_moth_queen"].RewardIds.Single()])
                (reward.RewardType, reward.RewardItemId) = (LootItemType.Hero, "r1_fire_seer");
        },
        ["it pays must be one for its high score"] = data =>
        {
            data.RaidBosses["raid_moth_queen"].ObjectiveIds.Insert(0, "raid_Rally");
            data.RaidBosses["raid_moth_queen"].RewardIds.Insert(0, "raid_paper_dragon_Rally");
        },
        ["raid_damage needs two rows or more"] = data => data.RaidBossCurves["raid_damage"].RemoveAll(static row => row.LevelAsDouble > 0),
        ["the levels of raid_damage have to rise"] = data => data.RaidBossCurves["raid_damage"][2].LevelAsDouble = 5_000,
        ["HealEnemy finds nobody"] = data => data.EnemySkills["teapot_frog_1"].SkillEffects!.Add(Shorthand.Effect("HealEnemy(50)")),
        ["OverrideDefaultGemFamily: there is no \"toys\" in GemFamilies"] = data => data.GuildWarActivities.Values.First().OverrideDefaultGemFamily = "toys",
        ["RaidBosses[raid_moth_queen].AffinityPercentageGeneral: the board needs gems"] = data =>
            data.RaidBosses["raid_moth_queen"].AffinityPercentageGeneral = [0, 0],
        ["Missions[tide_pool_2].AffinityPercentageInitial: there is no Clear gem in GemFamilies[default]"] = data =>
            data.Missions["tide_pool_2"].AffinityPercentageInitial = [1, 1, 1, 1, 1, 1, 1],
        ["FlyoffFormats[hit]: there is no {damge}; did you mean damage?"] = data => data.FlyoffFormats["hit"].FormatString.Value = "{damge:N0}",
        ["FlyoffId: no format has the style \"Crad\"; did you mean Card?"] = data => Add(data, "Damage(1, flyoffId=Crad)"),
        ["there is no phase \"MoveEnds\"; did you mean MoveEnd?"] = data =>
            data.Skills["r4_fire_artificer_passive_1"].SkillTriggers = Shorthand.Triggers("OnPhase(MoveEnds)"),
        ["TestBuckets[bravo]: Regions[novelty].MapAssetId: there is no \"bravo\" in Assets"] = data =>
            data.TestBuckets["bravo"].Regions = new() { ["novelty"] = Members.Complete(new Region { RegionId = "novelty", MapAssetId = "bravo" }) },
        ["TestBuckets[bravo]: StoreInventories[prop_room][0]: there is no"] = data => data.TestBuckets["bravo"].StoreInventories =
            new() { ["prop_room"] = [Members.Complete(new StoreInventoryItem { Gate2 = new() { NoOp = new() } })] },
        ["TestBuckets[long_names]: Settings.AwakeningInfoSceneLocation: there is no place \"Setings\""] = data =>
            data.TestBuckets["long_names"].Settings!.AwakeningInfoSceneLocation = "Setings",
        // Only heroes have this event.
        ["no skill raises \"Activate\""] = data => data.EnemySkills["moth_queen_1"].SkillTriggers = Shorthand.EnemyTriggers("OnEvent(Activate)"),
    };

    /// <summary>What works in the game, although its content has nothing like it.</summary>
    private static readonly Dictionary<string, Action<Data>> Novelties = new()
    {
        ["a support page with the game's version in its path"] = data =>
            data.SocialLinks[data.Settings.SupportSocialLinkId].Url = "https://example.org/{0}/help?player={5}",
        ["an enemy that strikes back when it dodges"] = data =>
            data.EnemySkills["moth_queen_1"].SkillTriggers = Shorthand.EnemyTriggers("OnEvent(Dodge)"),
        ["an enemy that poisons gems at the start of each turn"] = data =>
            data.EnemySkills["moth_queen_2"].SkillTriggers = Shorthand.EnemyTriggers("PlayerTurnBegin"),
        ["a hero's skill for the start of each turn"] = data =>
            data.Skills["r4_fire_artificer_passive_1"].SkillTriggers = Shorthand.Triggers("TurnBegin"),
        ["a hero's skill that reacts to the start of another one"] = data =>
            data.Skills["r4_fire_artificer_passive_1"].SkillTriggers = Shorthand.Triggers("OnEvent(Initialize)"),
        ["a skill that works once in a hundred times, and more often with the hero's level"] = data =>
            data.Skills["r4_fire_artificer_passive_1"].SkillTriggers = Shorthand.Triggers("TurnBegin, Random(LVL / 2000)"),
        ["an enemy that sometimes uses one of two skills at random"] = data =>
        {
            foreach (var id in (string[])["teapot_frog_1", "jack_in_the_box_1"])
                data.EnemySkills[id].SkillTriggers = Shorthand.EnemyTriggers("OnEvent(toss, value=1), Random(0.4)");
            data.EnemySkills["moth_queen_2"].SkillEffects!.AddRange(
                [Shorthand.Effect("SubSkill(teapot_frog_1, skillids=jack_in_the_box_1)"), Shorthand.Effect("Event(toss)")]);
        },
        ["a test bucket with an offer of its own, and a skill that only enemies can have"] = data =>
        {
            data.TestBuckets["bravo"].CardOffers =
                new() { ["novelty"] = Members.Complete(new CardOffer { CardOfferId = "novelty", CurrencyId = "gold", Gate2 = new() { NoOp = new() } }) };
            data.TestBuckets["bravo"].EnemySkills = new() { ["jack_in_the_box_1"] = data.EnemySkills["jack_in_the_box_1"] };
        },
        ["a test bucket with a link to a page of its own"] = data =>
        {
            var (bucket, page) = (data.TestBuckets["long_names"], data.DownloadableScenes["stage_pass"]);
            bucket.DownloadableScenes = new()
            {
                ["novelty"] = Members.Complete(new DownloadableScene
                {
                    DownloadableSceneID = "novelty", AssetId = page.AssetId, TemplateIds = page.TemplateIds, TemplatePrefetch = page.TemplatePrefetch,
                }),
            };
            bucket.Settings!.AwakeningInfoSceneLocation = "DownloadableScene/novelty";
        },
        ["a product that is no longer sold"] = data =>
            (data.StoreProducts["stagehand"].Disabled, data.StoreProducts["stagehand"].BillingCurrencyId) = (true, ""),
        ["a hidden world that isn't finished"] = data =>
        {
            data.Worlds["theatre"].DisplayOrder = -1;
            data.Regions["tide_pool"].MapAssetId = data.Missions["tide_pool_2"].NodeAssetId = "";
        },
        ["a first mission with two kinds of gems"] = data =>
        {
            var mission = data.Missions.Values.First();
            mission.AffinityPercentageInitial = mission.AffinityPercentageGeneral = [1, 1];
        },
    };

    /// <summary>What the check says of each slip.</summary>
    private static readonly Dictionary<string, Lazy<List<string>>> Reports =
        Slips.ToDictionary(static slip => slip.Key, static slip => new Lazy<List<string>>(() => CheckWith(slip.Value)));

    /// <summary>Writes all reports. It takes a second for each, so all cores share them.</summary>
    private static readonly Lazy<Task> Reporting = new(static () => Task.Run(static () => Parallel.ForEach(Reports.Values, static report => _ = report.Value)));

    public static TheoryData<string> Complaints => [.. Slips.Keys];
    public static TheoryData<string> Ideas => [.. Novelties.Keys];

    [Fact]
    public void The_games_content_has_no_errors() => Assert.Empty(Book.Write().Check());

    [Fact]
    public void The_content_is_the_same_in_cultures_with_other_number_formats()
    {
        var usual = CultureInfo.CurrentCulture;
        CultureInfo.CurrentCulture = new("de-DE");
        try { Assert.Empty(Book.Write().Check()); }
        finally { CultureInfo.CurrentCulture = usual; }
    }

    [Theory]
    [MemberData(nameof(Complaints))]
    public void Each_kind_of_error_is_reported(string complaint)
    {
        var report = Reports[complaint].Value;
        // For the tests that follow. A single one doesn't wait for it.
        _ = Reporting.Value;
        Assert.Contains(report, problem => problem.Contains(complaint));
    }

    [Theory]
    [MemberData(nameof(Ideas))]
    public void Content_that_works_is_accepted(string idea) => Assert.Empty(CheckWith(Novelties[idea]));

    [Fact]
    public void Unknown_ids_are_found_in_symbols_of_every_kind()
    {
        using var world = new World(new ManualTime());
        using var entered = world.Enter();
        GameParts.AddTo(world);
        var data = Book.Write().Data;
        List<string> free = [], unclassified = [];
        foreach (var type in Enum.GetValues<TemplateSymbolType>())
        {
            if (SymbolCheck.FindProblem(data, type, "nobody!") is not { } problem) free.Add($"{type}");
            else if (!problem.Contains("nobody!")) unclassified.Add($"{type}");
        }
        Assert.Equal(["String", "Flag", "GuildWarMatch", "StringPrimitive", "Dynamic"], free);
        // No element shows these. A new kind needs its table in SymbolCheck.
        Assert.Equal(["Pvp", "Unused07", "Unused08", "Unused09", "Unused10"], unclassified);
    }

    [Theory]
    [InlineData("r1_dark_moth", "\"r1_dark_moth\" is not in the prefetch list")]
    [InlineData("r9_nobody", "TemplateAssetAsyncHeroSkeleton on \"skeleton\": there is no \"r9_nobody\"")]
    [InlineData("r1_dark_moth", "EventTimerDisplay on \"timer\" asks for {event}, which nobody defines")]
    public void Elements_of_a_template_are_checked_with_its_symbols(string hero, string complaint)
    {
        var book = Book.Write();
        book.Data.Assets["sample"] = new() { AssetId = "sample", AssetPath = "templates/samples/troupe", BundleId = "" };
        book.Data.Templates["sample"] = [new("hero", hero)];
        book.Data.TemplatePrefabs["sample"] = new("sample", ["sample"]);
        Assert.Contains(book.Check(), problem => problem.Contains(complaint));
    }

    [Fact]
    public void Unknown_ids_in_files_are_found_even_if_no_record_uses_the_file()
    {
        using var world = new World(new ManualTime());
        using var entered = world.Enter();
        GameParts.AddTo(world);
        var book = Book.Write();
        var check = new SettingCheck(book.Data, book.Rules);
        Dictionary<Component, string?> components = new()
        {
            [new WorldNavigationWidget { WorldActivityId = "theater" }] = "WorldNavigationWidget: there is no \"theater\"; did you mean theatre?",
            [new PresentStoreButton { StoreId = "prop_romm" }] = "PresentStoreButton.StoreId: there is no \"prop_romm\"; did you mean prop_room?",
            [new PresentLeaderboardButton { LeaderboardId = "nobody" }] = "PresentLeaderboardButton.LeaderboardId: there is no \"nobody\"",
            [new ShowToast { ToastId = "nobody" }] = "ShowToast.ToastId: there is no \"nobody\"",
            [new TemplateAssetSceneLocation { SceneLocation = "Store/prop_romm" }] =
                "TemplateAssetSceneLocation: there is no \"prop_romm\"; did you mean prop_room?",
            [new LeaderboardWidgetTopPositionInfo { RowTemplate = "leaderboards/nobody", Count = 3 }] =
                "LeaderboardWidgetTopPositionInfo.RowTemplate: there is no template \"leaderboards/nobody\"",
            [new TemplateAssetEventVisibility { EventPhases = "99" }] = "TemplateAssetEventVisibility: there is no EventPhases \"99\"",
            [new TemplateAssetUrlButton { Url = "nobody" }] =
                "TemplateAssetUrlButton: \"nobody\" is neither an address, such as https://example.org, nor a page of the server",
            [new TemplateAssetUrlButton { Url = "support?from=menu" }] = null,
            [new TemplateAssetSceneLocation { SceneLocation = "HeroDetails/r1_dark_moth/12:2" }] = null,
            [new TemplateAssetSceneLocation { SceneLocation = "HeroDetails/r1_dark_moth" }] =
                "TemplateAssetSceneLocation: \"HeroDetails/r1_dark_moth\" is incomplete: write HeroDetails/ID/LEVEL",
            [new TemplateAssetSceneLocation { SceneLocation = "ScrollDetails/scroll_health/some" }] =
                "TemplateAssetSceneLocation: \"ScrollDetails/scroll_health/some\" is incomplete: write ScrollDetails/ID/AMOUNT",
            [new TemplateAssetSceneLocation { SceneLocation = "GachaDetails" }] =
                "TemplateAssetSceneLocation: \"GachaDetails\" is incomplete: write GachaDetails/ID",
            [new TemplateAssetSceneLocation { SceneLocation = "CampaignMap" }] = null,
            [new TemplateAssetSceneLocation { SceneLocation = "LeaderboardLeagueRewards/kitchen_rush/copper" }] = null,
            [new TemplateAssetSceneLocation { SceneLocation = "LeaderboardLeagueRewards/kitchen_rush/coper" }] =
                "TemplateAssetSceneLocation: there is no \"coper\"; did you mean copper?",
            [new TemplateButtonEquipSkin { SkinId = "r2_fire_warden_forst" }] =
                "TemplateButtonEquipSkin: there is no \"r2_fire_warden_forst\"; did you mean r2_fire_warden_frost?",
            [new TemplateAssetSceneLocation { SceneLocation = "Store/Gem" }] = null,
            [new WorldNavigationWidget { WorldActivityId = "{world}" }] = null,
            [new PresentLeaderboardButton { LeaderboardId = "lamp_bearers" }] = null,
            [new LeaderboardWidgetScoreCompareVisibility { ComparingLeaderboardId = "lamp_bearers" }] = null,
            [new PopAnimatic { AnimaticGroupId = "prologue" }] = null,
        };
        foreach (var (component, problem) in components) Assert.Equal(problem, check.FindMistakes(component).SingleOrDefault());
    }

    [Theory]
    [InlineData(QuestType.HeroUseTeamWinMission, "r1_fire_seer", null)]
    [InlineData(QuestType.HeroUseTeamWinMission, "r1_fire_sere", "HeroUseTeamWinMission doesn't know \"r1_fire_sere\"; did you mean r1_fire_seer?")]
    [InlineData(QuestType.SkinUseTeamWinMission, "r2_fire_warden_frost", null)]
    [InlineData(QuestType.SkinUseTeamWinMission, "r2_fire_warden_forst",
        "SkinUseTeamWinMission doesn't know \"r2_fire_warden_forst\"; did you mean r2_fire_warden_frost?")]
    [InlineData(QuestType.StoreOfferPurchased, "glasses", null)]
    [InlineData(QuestType.GemMatched, "fire", "\"fire\" can't be checked, since QuestCheck.TableOf has no table for GemMatched")]
    public void Quests_know_the_ids_of_what_they_count(QuestType type, string id, string? complaint)
    {
        var book = Book.Write();
        book.Rules.Quests["weekly_missions"] = new() { Type = type, Ids = [id] };
        Assert.Equal(complaint is null ? null : $"Quests[weekly_missions]: {complaint}", book.Check().SingleOrDefault());
    }

    [Fact]
    public void Ids_that_only_the_server_knows_are_checked_too()
    {
        var book = Book.Write();
        book.Rules.Leaderboards["masquerade_league"].LetterIds[0] = "season-frist";
        book.Rules.RankRewards.Values.First()[0] = new("r9_nobody", LootItemType.Hero, 1);
        var problems = book.Check().ToList();
        Assert.Contains(problems, static problem => problem.Contains("LetterIds: there is no \"season-frist\" in Letters; did you mean season-first?"));
        Assert.Contains(problems, static problem => problem.Contains("there is no \"r9_nobody\" in Heroes"));
    }

    [Fact]
    public void Rules_belong_to_existing_records_and_leaderboards_have_the_leagues_that_they_name()
    {
        var book = Book.Write();
        var (missions, scores) = (book.Rules.Missions, book.Rules.Leaderboards["masquerade_league"].UsualScores);
        var (mission, rules) = missions.First();
        missions.Remove(mission);
        missions["lantern_meadow_99"] = rules;
        (scores["bottom"], book.Data.GuildLeaderboards["lamp_bearers"].TopLeagueId) = (1, "finnale");
        scores.Remove(scores.Keys.First());
        var problems = book.Check().ToList();
        foreach (var expected in new[]
        {
            "Rules.Missions: there is no \"lantern_meadow_99\" in Missions",
            "Rules.Leaderboards[masquerade_league].UsualScores: there is no \"bottom\" in its leagues",
            "Rules.Leaderboards[masquerade_league].UsualScores: there is none for \"",
            "Leaderboards[lamp_bearers].TopLeagueId: there is no \"finnale\" in its leagues; did you mean finale?",
        })
            Assert.Contains(problems, problem => problem.StartsWith(expected, StringComparison.Ordinal));
    }

    [Fact]
    public void Gaps_in_what_the_server_needs_are_found()
    {
        var book = Book.Write();
        var rules = book.Rules;
        rules.Letters.Remove(LetterIds.FriendDeclined);
        rules.Talk.Lines.Remove(BotLines.NewMember);
        rules.Talk.Lines[GuildWarLines.Taunt].Add(LocalizedString.CreateString("Is that a sword, or a spoon?"));
        rules.Talk.Conversations[1].Lines.Clear();
        rules.Talk.Replies[0].Pattern = "(hello";
        rules.Talk.Replies[1].Texts.Clear();
        rules.Talk.Voices["bot_dot"] = [];
        rules.Bots[2].Heroes!.Clear();
        rules.Bots[4].BasicInfo!.Display = rules.Bots[3].BasicInfo!.Display.ToUpperInvariant();
        rules.Guilds[1].Members["bot_nobody"] = GuildMemberType.Member1;
        rules.FirstNames.Clear();
        rules.WalkOns.Last.Clear();
        rules.Missions["tide_pool_2"].Waves.Clear();
        Assert.Equal(["Rules.Talk.Replies[0].Pattern: Invalid pattern '(hello' at offset 6. Not enough )'s.",
            "Rules.Letters: the server needs \"friend-declined\"", "Rules.Talk.Lines: bots need a line for \"newMember\"",
            "Rules.Talk.Lines: each taunt needs an answer", "Rules.Talk.Conversations[1]: it needs lines, and their speakers count from 0",
            "Rules.Talk.Replies[1]: it needs texts", "Rules.Talk.Voices[bot_dot]: it needs lines",
            "Rules.Bots[2]: a bot needs basic info, stats and heroes",
            $"Rules.Bots: {rules.Bots[3].BasicInfo!.GamerId} and {rules.Bots[4].BasicInfo!.GamerId} have the same name",
            "Rules.Guilds[1]: there is no bot \"bot_nobody\"", "Rules: new players need first and last names",
            "Rules.WalkOns: the players on leaderboards need first and last names",
            "Rules.Missions[tide_pool_2]: it has no enemies"], book.Check());
    }

    [Fact]
    public void What_players_never_meet_may_be_incomplete()
    {
        var book = Book.Write();
        var hidden = book.Data.DungeonQuests["prop_cellar"];
        (hidden.DisplayOrder, hidden.TotemAssetId) = (-1, "");
        book.Data.GuildWarActivities.Clear();
        book.Rules.Talk.Lines.Remove(GuildWarLines.Taunt);
        Assert.Empty(book.Check());
    }

    private sealed class Scrawl : Chapter
    {
        public override void Write() => Shorthand.Effect("Damage(ATK * LVVL)");
    }

    [Fact]
    public void An_error_in_a_chapter_is_reported_with_its_line()
    {
        var scrawl = new Scrawl();
        var mistake = new MistakeException(scrawl, Assert.Throws<FormatException>(scrawl.Write));
        Assert.Matches(@"ContentCheckTests\.cs\(\d+\): error: .*LVVL.*; did you mean LVL\?$", mistake.Message);
    }

    private sealed class Twins : Chapter
    {
        public override void Write()
        {
            Hero("tansy");
            Hero("marlow");
            Hero("tansy");
        }

        public int LastLine { get; private set; }

        private void Hero(string id, [CallerLineNumber] int line = 0)
        {
            LastLine = line;
            Data.Heroes[id] = new() { HeroId = id };
        }
    }

    [Fact]
    public void An_id_that_exists_already_is_an_error_in_the_line_of_the_second_entry()
    {
        var twins = new Twins();
        var mistake = Assert.Throws<MistakeException>(() => Book.Write([twins]));
        Assert.EndsWith($"ContentCheckTests.cs({twins.LastLine}): error: there are two entries \"tansy\"", mistake.Message);
    }

    [Fact]
    public void Missing_and_unused_translations_are_reported()
    {
        var data = Book.Write().Data;
        data.Currencies[Currencies.Renames].Display = LocalizedString.CreateString("Untold names");
        var problems = Languages.Check(data).ToList();
        foreach (var language in new[] { "French", "German" })
        {
            Assert.Contains($"content/texts/{language}.json: there is nothing for \"Untold names\"", problems);
            Assert.Contains($"content/texts/{language}.json: nobody says \"Name Changes\"", problems);
        }
    }

    [Theory]
    [InlineData("English")]
    [InlineData("German")]
    public void Letters_that_do_not_fit_into_their_field_are_reported(string language)
    {
        var data = Book.Write().Data;
        data.GuildSettings.KickMessageMaxLength = 100;
        Assert.Contains(Languages.Check(data), problem => problem.Contains($"[guild_kick_absent].Body: in {language} "));
    }

    [Fact]
    public void A_broken_file_is_reported_with_its_line_and_the_others_are_still_checked()
    {
        using var world = new World(new ManualTime());
        using var entered = world.Enter();
        GameParts.AddTo(world);
        Dictionary<string, string> files = new()
        {
            ["pictures/signs/signs.json"] = """
                {
                  "exit": {"left": 4}
                  "way": {"left": 4}
                }
                """,
            ["scenes/Cut.xml"] = """
                <Scene name="Cut">
                  <Label text="Half a lin
                </Scene>
                """,
            ["scenes/Slip.xml"] = """
                <Scene name="Slip">
                  <Lable text="Two letters"/>
                </Scene>
                """,
            // Without the template, nothing else can be said about this scene.
            ["scenes/User.xml"] = """<Scene name="User"><Use template="rows/cut" id="row"/><Button onClick="row.Play"/></Scene>""",
            ["templates/rows/cut.xml"] = """
                <Template>

                  <Object>
                </Template>
                """,
            ["texts/Latin.json"] = """
                {
                  "Exit": "Exitus",
                  "Way": 7
                }
                """,
        };
        var folder = Directory.CreateTempSubdirectory();
        try
        {
            foreach (var (file, text) in files)
            {
                Directory.CreateDirectory(Path.GetDirectoryName(Path.Combine(folder.FullName, file))!);
                File.WriteAllText(Path.Combine(folder.FullName, file), text);
            }
            using var assets = new Assets(folder.FullName, world.Service<Assets>());
            var problems = ContentCheck.RunBundle(assets);
            Assert.Equal(["English"], Languages.Read(assets, problems).Keys);
            Assert.Equal(
                ["pictures/signs/signs.json:3", "scenes/Cut.xml:3", "scenes/Slip.xml:2", "templates/rows/cut.xml:4", "texts/Latin.json:3"],
                problems.Select(static problem => $"{problem.File}:{problem.Line}").Distinct().Order(StringComparer.Ordinal));
        }
        finally { folder.Delete(recursive: true); }
    }

    [Fact]
    public void A_text_with_two_translations_is_found() =>
        Assert.Equal(["Gear"], Languages.FindRepeated("""{ "Gear": "Rüstung", "GEAR": "AUSR.", "Gear": "Ausrüstung" }"""));

    [Theory]
    [InlineData("GEAR", "Gear", "Ausrüstung")]
    [InlineData("TEAM_GEAR", "GEAR", "AUSR.")]
    [InlineData("TEAM_ITEMS", "Gear", "Ausrüstung")]
    public void A_key_of_one_word_does_not_take_the_translation_of_a_text_in_capitals(string key, string text, string translation) =>
        Assert.Equal(translation, Languages.Translate(LocalizedString.Create(key, text), new() { ["GEAR"] = "AUSR.", ["Gear"] = "Ausrüstung" }));

    [Fact]
    public void Short_texts_with_several_uses_are_listed_until_each_has_its_own_translation()
    {
        var data = Book.Write().Data;
        data.Currencies[Currencies.Renames].Display = LocalizedString.Create("COINED", "Collection");
        var words = Languages.FindSharedWords(data).ToList();
        Assert.Contains(words, word => word.StartsWith("\"Collection\" (", StringComparison.Ordinal) && word.Contains("Sammlung") && word.Contains("COINED"));
        Assert.DoesNotContain(words, word => word.StartsWith("\"Masquerade\"", StringComparison.Ordinal));
    }

    [Theory]
    [InlineData("Rang {0:N0} erreicht!", null)]
    [InlineData("Rang {1:#0} erreicht!", "has {1}, but the English text {0}")]
    [InlineData("Rang erreicht!", "has no values, but the English text {0}")]
    [InlineData("Rang {0:#0} erreicht!", "{0:#0} can't be written: The format of '#0' is invalid.")]
    [InlineData("Rang {0} {erreicht!", "has a brace that belongs to nothing")]
    public void A_translation_takes_the_values_of_the_English_text(string translation, string? problem) =>
        Assert.Equal(problem, TextCheck.Compare("Rank {0} Achieved!", translation));

    [Theory]
    [InlineData("Hazel | Tansy", "has \"|\", which labels replace")]
    [InlineData("20° in the shade", "has \"°\", which labels replace")]
    [InlineData("👍°b", null)]
    [InlineData("👩°d°🚀 and ❤️°🔥", null)]
    [InlineData("Win {0:N0 battles", "has a brace that belongs to nothing")]
    [InlineData("Win 0} battles", "has a brace that belongs to nothing")]
    [InlineData("Win {{0}} battles", null)]
    public void Texts_with_signs_that_labels_replace_or_loose_braces_are_reported(string text, string? problem) => Assert.Equal(problem, TextCheck.Check(text));

    [Theory]
    [InlineData("Prêts ?", true)]
    [InlineData("« Bis\u00a0»", true)]
    [InlineData("«\u00a0Bis\u00a0»\u00a0: encore\u00a0! <b>Vite</b>", false)]
    public void French_punctuation_stays_on_the_line_of_its_word(string text, bool isLoose) =>
        Assert.Equal(isLoose, TextCheck.BreaksFrenchPunctuation(text));

    [Fact]
    public void Texts_and_translations_with_invalid_placeholders_are_reported_with_their_key()
    {
        var data = Book.Write().Data;
        Tansy(data).Display = LocalizedString.Create("METRIC_KILO", "{0:#0} k");
        var problems = Languages.Check(data).ToList();
        Assert.Contains("METRIC_KILO, \"{0:#0} k\": {0:#0} can't be written: The format of '#0' is invalid.", problems);
        Assert.Contains("content/texts/German.json: \"METRIC_KILO\": \"k\" has no values, but the English text {0}", problems);
    }

    private static List<string> CheckWith(Action<Data> change)
    {
        var book = Book.Write();
        change(book.Data);
        return [.. book.Check()];
    }

    private static void Add(Data data, string effect) => data.Skills[Tansy(data).ActiveSkillId].SkillEffects!.Add(Shorthand.Effect(effect));

    private static void Tell(Data data, string text, string effect)
    {
        var skill = data.Skills[Tansy(data).ActiveSkillId];
        (skill.Description.Value, skill.SkillEffects![1]) = (text, Shorthand.Effect(effect));
    }

    private static Hero Tansy(Data data) => data.Heroes["r2_fire_warden"];

    private static Skill Lantern(Data data)
    {
        var skill = data.Skills[Tansy(data).ActiveSkillId];
        skill.SkillEffects![0].Turns = Formula.Parse("0");
        return skill;
    }
}
