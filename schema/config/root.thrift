namespace csharp QV.Config

include "advertising.thrift"
include "affinities.thrift"
include "assets.thrift"
include "battle_effects.thrift"
include "board.thrift"
include "bundles.thrift"
include "common.thrift"
include "crafting.thrift"
include "currencies.thrift"
include "debugging.thrift"
include "device.thrift"
include "enemies.thrift"
include "events.thrift"
include "filters.thrift"
include "formulas.thrift"
include "gacha.thrift"
include "gates.thrift"
include "gear.thrift"
include "gems.thrift"
include "guild_wars.thrift"
include "guilds.thrift"
include "heroes.thrift"
include "inbox.thrift"
include "items.thrift"
include "leaderboards.thrift"
include "legal.thrift"
include "main_menu.thrift"
include "messages.thrift"
include "missions.thrift"
include "offers.thrift"
include "quests.thrift"
include "raid_bosses.thrift"
include "settings.thrift"
include "sharing.thrift"
include "skills.thrift"
include "skins.thrift"
include "stores.thrift"
include "templates.thrift"
include "texts.thrift"
include "tutorials.thrift"
include "vip.thrift"
include "worlds.thrift"

// The game's whole configuration: content, texts and rules.
struct Data {
  1: required settings.Settings settings
  2: required board.Board board
  4: required map<string, currencies.Currency> currencies
  7: required map<string, items.ExperiencePotion> experiencePotions
  8: required map<string, events.Event> events
  9: required device.PollSettings pollSettings
  450: required list<device.QualitySetting> qualitySettingsiOS
  451: required list<device.QualitySetting> qualitySettingsAndroid
  600: required map<string, gems.GemType> gemTypes
  601: required map<string, gems.GemMatchRule> gemMatchRules
  602: required map<string, gems.GemFamily> gemFamilies
  603: required map<string, board.BoardShape> boardShapes
  604: required map<string, battle_effects.CalloutVFX> calloutVfx
  605: required map<string, battle_effects.FlyoffFormat> flyoffFormats
  610: required bundles.ContentDownloadSettings iOSDownloadSettings
  611: required bundles.ContentDownloadSettings androidDownloadSettings
  612: required map<string, gems.CrushBonus> crushBonuses
  10: optional bundles.BundlePaths bundlePaths
  11: optional map<string, bundles.PlatformBundle> iosBundles
  12: optional map<string, bundles.PlatformBundle> androidBundles
  13: required map<string, bundles.Bundle> bundles
  14: required map<string, assets.Asset> assets
  16: required map<string, assets.EnvironmentAsset> environmentAssets
  17: required map<string, assets.MusicAsset> musicAssets
  18: required map<string, assets.SoundAsset> soundAssets
  19: required map<assets.AssetType, assets.AssetTypeToCache> assetTypesToCache
  49: required map<string, assets.AssetCache> assetCaches
  20: required map<common.AffinityID, affinities.Affinity> affinities
  21: required map<common.AffinityID, list<affinities.AffinityRelationship>> affinityRelationships
  23: required map<string, skills.Skill> skills
  24: required map<i32, heroes.HeroType> heroTypes
  25: required map<string, heroes.Hero> heroes
  26: required map<string, list<heroes.HeroLevelCurve>> heroLevelCurves
  28: required map<string, missions.HeroMissionsList> heroMissionIdsLookup
  452: required heroes.HeroSettings heroSettings
  411: required map<string, skills.SkillType> skillTypes
  453: required map<string, heroes.Generation> generations
  311: required map<string, list<heroes.AwakeningCurve>> awakeningCurves
  413: required map<string, heroes.HeroPvpType> heroPvpTypes
  415: required map<string, list<heroes.HeroEventSkills>> heroEventSkills
  416: required map<string, skills.EventSkillType> eventSkillTypes
  417: required map<string, battle_effects.AttackVFX> attackVFXs
  30: required map<string, enemies.Enemy> enemies
  31: required map<string, worlds.World> worlds
  32: required map<string, worlds.Region> regions
  33: required map<string, worlds.DungeonQuest> dungeonQuests
  34: required map<string, missions.Mission> missions
  36: optional map<string, list<enemies.EnemyFormation>> enemyFormations
  39: required map<string, skills.EnemySkill> enemySkills
  40: required map<string, gacha.GachaOffer> gachaOffers
  43: required map<string, gacha.GachaPack> gachaPacks
  54: required map<string, list<gacha.GachaFeaturedItem>> gachaFeaturedItems
  48: required map<string, gacha.LootBox> lootBoxes
  51: required map<string, gacha.LootBoxGroup> lootBoxGroups
  46: required map<string, list<gacha.Showcase>> showcases
  62: required map<string, stores.Store> stores
  64: required map<string, offers.CardOffer> cardOffers
  70: required map<string, list<stores.StoreInventoryItem>> storeInventories
  73: required map<string, offers.SubscriptionOffer> subscriptionOffers
  74: required map<string, main_menu.MainMenuSection> mainMenuSections
  76: optional main_menu.MainMenuBadgingCriteria mainMenuBadgingCriteria
  66: required map<string, offers.LegacyStoreProductOffer> legacyStoreProductOffers
  71: required stores.StoreSettings storeSettings
  68: required map<string, offers.GemOffer> gemOffers
  69: required map<string, offers.GemPassOffer> gemPassOffers
  50: required list<currencies.PlayerLevelCurve> playerLevelCurve
  72: required map<string, main_menu.MainMenuBanner> mainMenuBanners
  75: required map<string, worlds.ActivityMapBackground> activityMapBackgrounds
  80: required map<string, items.Catalyst> catalysts
  82: required map<string, list<heroes.HeroEvolutionRecipe>> heroEvolutionRecipes
  84: required map<string, missions.CatalystMissionsList> catalystMissionIdsLookup
  100: required map<string, stores.StoreProduct> storeProducts
  101: required map<string, stores.VendorProduct> vendorProducts
  102: required map<string, offers.IAPProduct> iapProducts
  111: required map<string, worlds.RegionMissionsList> regionMissionIdsLookup
  112: required map<string, worlds.WorldRegionsList> worldRegionIdsLookup
  113: required map<string, worlds.DungeonQuestMissionsList> dungeonQuestMissionIdsLookup
  140: required map<string, sharing.SocialLink> socialLinks
  180: required map<string, tutorials.TutorialState> tutorialStates
  181: required list<tutorials.TutorialStateTransition> tutorialTransitions
  182: required map<string, tutorials.TutorialAnimatic> tutorialAnimatics
  183: required tutorials.TutorialOverrides tutorialOverrides
  184: required map<string, messages.UserPrompt> userPrompts
  185: required map<string, messages.Toast> toasts
  200: required map<string, messages.DisplayMessage> displayMessages
  210: required map<string, TestBucket> testBuckets
  220: required list<heroes.HeroMaxUpgrade> heroMaxUpgrades
  280: required map<string, quests.AllyMission> allyMissions
  290: required map<string, messages.PopupMessage> popupMessages
  291: required messages.PopupMessageSettings popupMessageSettings
  292: required map<string, main_menu.DownloadableScene> downloadableScenes
  320: required map<string, leaderboards.Leaderboard> leaderboards
  326: required map<string, leaderboards.GuildLeaderboard> guildLeaderboards
  329: required map<string, leaderboards.PlayerProfileLeaderboardShowcase> profileLeaderboards
  330: required map<string, list<templates.TemplateReplacement>> templates
  332: optional map<string, gates.Gate2> gates2
  334: optional list<gates.TestGate> testGates
  335: required map<string, filters.FilterSpec> filterSpecs
  336: required map<string, filters.CardFilter> cardFilters
  340: required map<string, raid_bosses.RaidBoss> raidBosses
  341: required map<string, raid_bosses.RaidBossActivity> raidBossActivities
  342: required map<string, raid_bosses.RaidBossObjective> raidBossObjectives
  347: required map<string, list<raid_bosses.RaidBossCurve>> raidBossCurves
  348: required map<string, list<raid_bosses.RaidBossReward>> raidBossRewards
  349: required map<string, raid_bosses.RaidBossRarity> raidBossRarities
  351: required map<string, raid_bosses.RaidBossNotification> raidBossNotifications
  352: required map<string, raid_bosses.MultiBoss> multiBosses
  370: required map<string, worlds.Location> locations
  371: required guilds.GuildSettings guildSettings
  372: required map<guilds.GuildMemberType, guilds.GuildMemberTypeDisplay> guildMemberTypeDisplays
  373: required map<guilds.GuildJoinType, guilds.GuildJoinTypeDisplay> guildJoinTypeDisplays
  374: required map<string, guild_wars.GuildWarActivity> guildWarActivities
  375: required map<string, guilds.GuildEmblem> guildEmblems
  378: required map<string, templates.TemplatePrefab> templatePrefabs
  382: optional texts.LocalizationData localizationData
  385: optional list<string> languagesAvailable
  400: required map<string, items.Gift> gifts
  421: required map<string, items.Crate> crates
  430: required sharing.ShareSheetSettings shareSheetSettings
  431: required map<string, sharing.ShareText> shareTexts
  441: required advertising.AnalyticsSettings analyticsSettings
  442: required bundles.StorageSettings storageSettingsAndroid
  443: required bundles.StorageSettings storageSettingsiOS
  444: required missions.PracticeBattleSettings practiceBattleSettings
  445: required items.WhereToFindSettings whereToFindSettings
  446: required crafting.CraftingRecipeSettings craftingRecipeSettings
  447: required skins.SkinSettings skinSettings
  448: required messages.RatingSettings androidRatingSettings
  449: required messages.RatingSettings iosRatingSettings
  440: required list<advertising.AdProviderSettings> adProviderSettings
  455: optional list<advertising.AdUnit> mediationRewardedAdUnits
  460: required map<string, gear.Relic> relics
  461: required map<string, gear.Scroll> scrolls
  462: optional list<i32> relicUnlockRanks
  463: optional list<i32> scrollUnlockRanks
  467: optional list<i32> gambitUnlockRanks
  464: required map<string, gear.GearSituation> gearSituations
  465: required map<string, gear.GearTarget> gearTargets
  466: required map<string, gear.Situation> situations
  512: required map<string, formulas.ExprVar> expressionVars
  470: required list<vip.VipLevelCurve> vipLevelCurve
  471: required vip.VipSettings vipSettings
  472: required map<string, vip.VipPrefab> vipPrefabs
  473: required list<vip.VipBenefitDisplay> vipBenefitDisplays
  480: required map<string, inbox.InboxCampaign> inboxCampaigns
  492: required map<string, crafting.CraftingRecipe> craftingRecipes
  493: required map<string, list<crafting.CraftingRecipeAlternative>> craftingRecipeAlternatives
  510: required map<string, debugging.DebugTeam> debugTeams
  511: required map<string, debugging.DebugRaidBossOption> debugRaidBossOptions
  513: optional map<string, debugging.DebugInboxGift> debugInboxGifts
  514: optional map<string, debugging.DebugInventory> debugInventories
  520: required sharing.TheQuorvikSettings theQuorvikSettings
  522: optional list<sharing.DeepLinkWhitelistEntry> deepLinkWhitelist
  545: required map<string, list<stores.StoreInventoryItem>> catalystWhereToFindCardItems
  546: required map<string, list<stores.StoreInventoryItem>> relicWhereToFindCardItems
  544: optional map<string, list<stores.StoreInventoryItem>> heroWhereToFindCardItems
  547: required map<string, list<stores.StoreInventoryItem>> catalystWhereToFindGachaItems
  548: required map<string, list<stores.StoreInventoryItem>> relicWhereToFindGachaItems
  549: optional map<string, list<stores.StoreInventoryItem>> heroWhereToFindGachaItems
  560: required map<string, quests.Quest> quests
  15: required map<string, heroes.HeroAsset> heroAssets
  570: required map<string, skins.Skin> skins
  571: optional map<string, skins.CardFx> cardFxs
  575: optional map<string, skins.FrameType> frameTypes
  576: optional map<i32, skins.Grade> grades
  580: optional map<string, messages.PresetMessage> presetMessages
  581: optional map<string, inbox.InboxMessageLayout> inboxMessageLayouts
  582: optional legal.LegalSettings legalSettings
  584: required inbox.MessageCenterSettings messageCenterSettings
  483: optional map<string, inbox.InboxCampaignOffer> inboxCampaignOffers
}

// Overrides for the players of an A/B test. The members replace those of the same name in Data.
struct TestBucket {
  1: required string testBucketId
  2: required i32 priority
  3: optional set<string> conflictingTestBucketIds
  4: optional string overridesString
  5: optional bool performValidation
  11: optional settings.Settings settings
  12: optional board.Board board
  21: optional map<common.AffinityID, list<affinities.AffinityRelationship>> affinityRelationships
  100: optional map<string, stores.StoreProduct> storeProducts
  110: optional map<string, stores.VendorProduct> vendorProducts
  200: optional map<string, gacha.GachaOffer> gachaOffers
  72: optional map<string, main_menu.MainMenuBanner> mainMenuBanners
  120: optional list<inbox.AdminGiftMessage> adminGiftMessages
  140: optional map<string, sharing.SocialLink> socialLinks
  290: optional map<string, messages.PopupMessage> popupMessages
  291: optional messages.PopupMessageSettings popupMessageSettings
  64: optional map<string, offers.CardOffer> cardOffers
  180: optional map<string, tutorials.TutorialState> tutorialStates
  102: optional map<string, offers.IAPProduct> iapProducts
  30: optional map<string, enemies.Enemy> enemies
  31: optional map<string, worlds.World> worlds
  32: optional map<string, worlds.Region> regions
  33: optional map<string, worlds.DungeonQuest> dungeonQuests
  34: optional map<string, missions.Mission> missions
  36: optional map<string, list<enemies.EnemyFormation>> enemyFormations
  39: optional map<string, skills.EnemySkill> enemySkills
  483: optional map<string, inbox.InboxCampaignOffer> inboxCampaignOffers
  68: optional map<string, offers.GemOffer> gemOffers
  69: optional map<string, offers.GemPassOffer> gemPassOffers
  70: optional map<string, list<stores.StoreInventoryItem>> storeInventories
  312: optional map<string, main_menu.MainMenuSection> mainMenuSections
  314: optional map<string, crafting.CraftingRecipe> craftingRecipes
  315: optional map<string, list<crafting.CraftingRecipeAlternative>> craftingRecipeAlternatives
  316: optional map<string, quests.Quest> quests
  317: optional map<string, inbox.InboxCampaign> inboxCampaigns
  318: optional map<string, currencies.Currency> currencies
  319: optional map<string, main_menu.DownloadableScene> downloadableScenes
  582: optional legal.LegalSettings legalSettings
  455: optional list<advertising.AdUnit> mediationRewardedAdUnits
  311: optional map<string, main_menu.MainMenuLink> mainMenuLinks
}

struct Header {
  1: required i32 schemaVersion
  2: required i32 configVersion
}

struct AlternateClientConfig {}

struct TheQuorvikLocalization {}
