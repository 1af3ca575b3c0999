namespace csharp QV.Config

include "common.thrift"
include "templates.thrift"
include "texts.thrift"

struct Mission {
  1: required string missionId
  3: required i32 displayOrder
  4: required MissionParentType parentType
  5: required string parentId
  9: required common.AffinityID affinityId
  11: required texts.LocalizedString display
  12: required string environmentAssetId
  13: required list<double> affinityPercentageInitial
  14: required list<double> affinityPercentageGeneral
  15: required string musicAssetId
  16: required i32 playerXpGained
  17: required string bossMusicAssetId
  49: optional string overrideDefaultGemFamily
  30: required i32 twoStarMoveAmount
  31: required i32 threeStarMoveAmount
  35: required string currencyId
  36: required i32 currencyCost
  37: required string raidTicketId
  38: required i32 raidTicketAmount
  62: optional texts.LocalizedString details
  61: optional string missionRowAssetId
  70: optional list<string> situationIds
  80: optional i32 turnLimit
  90: optional string nodeAssetId
  91: optional list<string> nodeTemplateIds
  92: optional list<templates.TemplatePrefetch> nodeTemplatePrefetch
  93: optional bool nonReplayable
  94: optional bool soloMission
  95: optional string popoverAssetId
  96: optional list<string> popoverTemplateIds
  97: optional list<templates.TemplatePrefetch> popoverTemplatePrefetch
  100: optional list<common.LootItemType> featuredFirstVictoryRewardTypes
  101: optional list<string> featuredFirstVictoryRewardIds
  102: optional list<i32> featuredFirstVictoryRewardAmounts
  103: optional list<common.LootItemType> featuredRewardTypes
  104: optional list<string> featuredRewardIds
  105: optional list<i32> featuredRewardAmounts
  106: optional string currencyCardOfferId
  107: optional string raidTicketCardOfferId
  108: optional bool excludeFromWhereToFind
  110: optional string soloBattlePrepHeaderAssetId
  111: optional list<string> soloBattlePrepHeaderTemplateIds
  112: optional list<templates.TemplatePrefetch> soloBattlePrepHeaderTemplatePrefetch
}

enum MissionParentType {
  Region = 0
  DungeonQuest = 1
  RaidBoss = 2
  GuildWar = 3
  Practice = 4
  PvP = 5
}

enum MissionWaveType {
  Standard = 0
  Boss = 1
  Puzzle = 2
}

struct HeroMissionsList {
  1: required string heroId
  10: required list<string> missionIds
}

struct CatalystMissionsList {
  1: required string catalystId
  10: required list<string> missionIds
}

struct PracticeBattleSettings {
  10: required texts.LocalizedString localizedDisplay
  30: required list<string> environmentAssetIds
  12: required string musicAssetId
  13: required list<double> affinityPercentageInitial
  14: required list<double> affinityPercentageGeneral
  21: required list<string> attackerSituationIds
  22: required list<string> defenderSituationIds
  40: required texts.LocalizedString guildWarDefenderTeamDisplay
  41: required string guildWarDefenderIconLeft
  42: required string guildWarDefenderIconRight
  43: required string guildWarAttackerIconLeft
  44: required string guildWarAttackerIconRight
  45: required list<string> guildWarAttackerSituationIds
  46: required list<string> guildWarDefenderSituationIds
  60: required bool disable
}
