namespace csharp QV.Config

include "common.thrift"
include "events.thrift"
include "templates.thrift"
include "texts.thrift"

struct PvpActivity {
  1: required string pvpActivityId
  10: required i32 displayOrder
  11: required texts.LocalizedString display
  12: required list<string> eventIds
  13: required events.EventPhases eventPhases
  14: required list<string> attackerSituationIds
  15: required list<string> defenderSituationIds
  16: required i32 showRank
  17: required i32 unlockRank
  18: required i32 hideRank
  19: required list<string> displayCurrencyIds
  120: required list<string> displayBattleTowerCurrencyIds
  121: required list<string> displayBattleRevengeCurrencyIds
  20: required string assetId
  21: required list<string> templateIds
  22: optional list<templates.TemplatePrefetch> templatePrefetch
  30: required string totemAssetId
  31: required list<string> totemTemplateIds
  32: optional list<templates.TemplatePrefetch> totemTemplatePrefetch
  133: required string revengeLogBannerAssetId
  134: required list<string> revengeLogBannerTemplateIds
  135: optional list<templates.TemplatePrefetch> revengeLogBannerTemplatePrefetch
  122: optional string towerBannerAssetId
  123: optional list<string> towerBannerTemplateIds
  124: optional list<templates.TemplatePrefetch> towerBannerTemplatePrefetch
  125: optional string towerInfoSceneLocation
  128: optional string revengeLogInfoSceneLocation
  129: optional texts.LocalizedString towerNavbarTitleOverride
  130: optional texts.LocalizedString revengeLogNavbarTitleOverride
  131: optional texts.LocalizedString towerGeneralName
  132: optional texts.LocalizedString floorGeneralName
  40: required string leaderboardId
  41: required string soloCurrencyId
  42: required string guildCurrencyId
  43: required string attackCurrencyId
  44: required string skipCurrencyId
  46: required string attackCurrencyCardOfferId
  47: required string skipCurrencyCardOfferId
  50: required i64 betweenBattleSeconds
  51: required i64 duringBattleSeconds
  60: required i32 demotionLossCount
  61: required i32 allowedContinues
  70: required i32 attackCurrencyCost
  71: required i32 boostedCurrencyCost
  72: required double boostedPowerMultiplier
  49: optional string overrideDefaultGemFamily
  80: required string musicAssetId
  81: required list<double> affinityPercentageInitial
  82: required list<double> affinityPercentageGeneral
  86: required string defenderIconLeft
  87: required string defenderIconRight
  88: required string attackerIconLeft
  89: required string attackerIconRight
  90: optional list<string> pvpGroupIds
}

struct PvpGroup {
  1: required string pvpGroupId
  10: required string activityId
  11: required string leaderboardLeagueId
  20: optional list<string> pvpTowerIds
}

struct PvpTower {
  1: required string pvpTowerId
  2: required string pvpGroupId
  10: required texts.LocalizedString display
  11: required i32 displayOrder
  20: required string assetId
  21: required list<string> templateIds
  22: optional list<templates.TemplatePrefetch> templatePrefetch
  31: required list<string> environmentAssetIds
  32: required string battleIntroAssetId
  33: required string animatedNodeAssetId
  40: optional list<string> pvpFloorIds
}

struct PvpFloor {
  1: required string pvpFloorId
  2: required string pvpTowerId
  10: required texts.LocalizedString display
  11: required i32 displayOrder
  20: required string assetId
  21: required list<string> templateIds
  22: optional list<templates.TemplatePrefetch> templatePrefetch
  50: required common.LootItemType featuredRewardType
  51: required string featuredRewardId
  52: required i32 featuredRewardAmount
  30: optional double defenderMultiplier
  31: optional list<string> environmentAssetIds
  32: optional list<string> defenderSkillIds
}

struct PvpSettings {
  11: required i32 maxRevengeLogDisplayHistory
  20: required string defenderSituationId
}
