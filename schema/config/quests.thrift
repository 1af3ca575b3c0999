namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct Quest {
  1: required string questId
  3: required i32 priority
  4: required list<common.LootItemType> itemTypes
  5: required list<string> itemIds
  6: required list<i64> itemAmounts
  10: required i64 quantity
  12: required list<string> situationIds
  62: optional gates.Gate2 gate2
  30: required texts.LocalizedString display
  31: required texts.LocalizedString context
  32: required texts.LocalizedString description
  33: required QuestClaimType claimType
  34: required QuestClaimVisualType claimVisualType
  35: required string claimFxAssetId
  40: optional QuestNotificationType startMessageNotificationType
  41: optional string startMessageAssetId
  42: optional list<string> startMessageTemplateIds
  43: optional list<templates.TemplatePrefetch> startMessageTemplatePrefetch
  50: optional QuestNotificationType endMessageNotificationType
  51: optional string endMessageAssetId
  52: optional list<string> endMessageTemplateIds
  53: optional list<templates.TemplatePrefetch> endMessageTemplatePrefetch
  100: optional QuestTarget primaryTarget
}

enum QuestClaimType {
  Bulk = 0
  Solo = 1
  Auto = 2
}

enum QuestClaimVisualType {
  Default = 0
  Nothing = 1
}

enum QuestNotificationType {
  Nothing = 0
  Toast = 1
  Modal = 2
}

struct QuestTarget {
  1: optional list<string> questIds
}

struct QuestGroup {
  1: required string questGroupId
  2: required QuestGroupType itemType
  3: required list<string> itemIds
}

enum QuestGroupType {
  Nothing = 0
  QuestGroup = 1
  Catalyst = 2
  CraftingRecipe = 3
  Crate = 4
  Currency = 5
  Enemy = 6
  GachaOffer = 7
  Gift = 8
  Hero = 9
  RaidBoss = 10
  Relic = 11
  Scroll = 12
  Quest = 13
  Skin = 14
  HeroRarity = 15
  Mission = 16
  Offer = 17
  RaidBossObjective = 18
  World = 19
}

struct QuestHeroGroup {}

// The kinds of progress that the server counts.
enum QuestType {
  Unknown = 0
  MultiQuest = 1
  CurrencyEarn = 2
  EnemyKilled = 3
  Forge = 4
  GachaOpen = 5
  HeroEvolve = 6
  HeroOwn = 7
  HeroPowerup = 8
  RaidBossKilledCurrency = 9
  RaidBossObjective = 10
  RelicOwn = 11
  RelicPowerup = 12
  HeroAwaken = 14
  HeroUseTeam = 15
  HeroUseTeamWinMission = 16
  HeroOwnAwakening = 17
  HeroOwnEvolution = 18
  HeroOwnLevel = 19
  HeroOwned = 20
  HeroOwnedEvolution = 21
  GuildJoin = 22
  RaidBossKilled = 23
  CurrencyOwn = 24
  HeroUseTeamKillBoss = 25
  CampaignStarsEarned = 26
  HeroSell = 27
  HeroSellForCurrency = 28
  RaidBossAttackBoost = 29
  GuildWarKill = 30
  HeroEquip = 31
  StoreOfferPurchased = 32
  MissionCompleted = 33
  SkinOwn = 34
  SkinEquip = 35
  SkinUseTeam = 36
  SkinUseTeamWinMission = 37
  SkinUseTeamKillBoss = 38
  CatalystOwn = 39
  HeroEarn = 40
  SendGuildGift = 41
  RelicNotOwn = 42
  HeroNotOwned = 43
  CurrencyNotOwn = 44
  DayPlayed = 100
  GemMatched = 101
  SkillUsed = 102
  AllyMissionCompleted = 103
}

struct AllyMission {
  1: required string allyMissionId
  4: required texts.LocalizedString display
  3: required i32 displayOrder
  17: required texts.LocalizedString descriptionDisplay
  11: required list<string> lootTableIds
  12: required list<i32> lootTableSpins
  13: required string costCurrencyId
  14: required i32 costCurrencyAmount
  15: required i32 allyHonorPoints
  16: required i32 guildHonorPoints
  20: required double missionDurationSeconds
  21: required double cooldownDurationSeconds
  39: optional gates.Gate2 gate2
  50: required string totemAssetId
  51: required list<string> totemTemplateIds
  52: optional list<templates.TemplatePrefetch> totemTemplatePrefetch
  60: optional string assetId
  61: optional list<string> templateIds
  62: optional list<templates.TemplatePrefetch> templatePrefetch
}
