namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct RaidBoss {
  1: required string raidBossId
  2: required string raidBossActivityId
  5: required texts.LocalizedString display
  6: optional string skinId
  49: optional string overrideDefaultGemFamily
  12: required string environmentAssetId
  13: required string musicAssetId
  14: required list<double> affinityPercentageInitial
  15: required list<double> affinityPercentageGeneral
  11: required list<i32> heroTypeIds
  16: required i32 turn
  17: required i32 initialTurn
  18: required string enemyFormationId
  19: required double battleTimerSeconds
  20: required i32 lifespanSeconds
  81: required i64 attack
  82: required i64 defense
  83: optional i64 health
  84: required double healthAsDouble
  24: required double attackGrowth
  25: required double defenseGrowth
  26: required double healthGrowth
  27: required list<string> skillIds
  28: required list<string> objectiveIds
  29: required list<string> rewardIds
  31: required string heroAssetId
  34: optional string heroId
  32: required string enemyFxAssetId
  33: required string deathFxAssetId
  37: required string raidBossRarityId
  38: required string heroBackgroundAssetId
  40: required list<string> heroBackgroundTemplateIds
  41: optional list<templates.TemplatePrefetch> heroBackgroundTemplatePrefetch
  42: required string listAssetId
  43: required list<string> listTemplateIds
  44: optional list<templates.TemplatePrefetch> listTemplatePrefetch
  45: required string detailsAssetId
  46: required list<string> detailsTemplateIds
  47: optional list<templates.TemplatePrefetch> detailsTemplatePrefetch
  48: required string battleAssetId
  61: required list<string> battleTemplateIds
  62: optional list<templates.TemplatePrefetch> battleTemplatePrefetch
  50: required string attackCurveId
  51: required string defenseCurveId
  52: required string healthCurveId
  55: required i32 maxParticipants
  58: required bool guildOnly
  60: optional list<string> situationIds
  70: required string battleEnergyId
  71: required i32 battleEnergyCost
  72: required i32 powerAttackEnergyCost
  73: required double powerAttackDamageMultiplier
  74: required string battleEnergyCardOfferId
  75: optional string raidBossNotificationId
  90: optional string battleRallyButtonsAssetId
  91: optional list<string> battleRallyButtonsTemplateIds
  92: optional list<templates.TemplatePrefetch> battleRallyButtonsTemplatePrefetch
  100: optional bool isHighScoreMode
  102: optional bool isMultiBoss = false
}

struct RaidBossActivity {
  1: required string raidBossActivityId
  10: required i32 displayOrder
  107: optional gates.Gate2 gate2
  106: optional list<string> raidBossListIds
  21: optional string infoSceneLocation
  19: required texts.LocalizedString display
  16: required string totemAssetId
  34: required list<string> totemTemplateIds
  35: optional list<templates.TemplatePrefetch> totemTemplatePrefetch
  18: required string listHeaderAssetId
  30: required list<string> listHeaderTemplateIds
  31: optional list<templates.TemplatePrefetch> listHeaderTemplatePrefetch
  20: required string battleEnergyId
  22: required i32 battleEnergyCost
  23: required i32 powerAttackEnergyCost
  24: required double powerAttackDamageMultiplier
  29: required string battleEnergyCardOfferId
  40: required i32 friendShareCooldownMinutes
  47: required i32 maxRallyFriends
  48: required i32 listCalcTimerReduceSecondsOnClaim
  60: required list<string> situationIds
  61: required list<string> displayCurrencyIds
  80: optional bool doNotPoll
  100: optional texts.LocalizedString emptyTextOverride
  101: required string battleRallyButtonsAssetId
  102: required list<string> battleRallyButtonsTemplateIds
  103: optional list<templates.TemplatePrefetch> battleRallyButtonsTemplatePrefetch
  108: optional string participantRowAssetId
  118: optional string hsmLeaderboardId
  119: optional string hsmGuildLeaderboardId
  120: optional string hsmAllTimeLeaderboardId
  121: optional string hsmAllTimeGuildLeaderboardId
  122: optional string hsmPointsCurrencyId
  123: optional string hsmGuildPointsCurrencyId
  124: optional string hsmAllTimePointsCurrencyId
  125: optional string hsmAllTimeGuildPointsCurrencyId
}

// A row of a curve. Level curves are indexed by position, damage curves by level.
struct RaidBossCurve {
  1: required string raidBossCurveId
  4: optional i64 level
  5: required double levelAsDouble
  3: required double multiplier
}

struct RaidBossObjective {
  1: required string raidBossObjectiveId
  2: required RaidBossObjectiveType type
  9: required texts.LocalizedString display
  11: required i32 displayOrder
  13: required texts.LocalizedString details
  14: optional double thresholdPercentage
  15: optional bool thumbnailRewards
  16: optional string objectiveCurveId
  17: optional string headerAssetId
  18: optional list<string> headerTemplateIds
  19: optional list<templates.TemplatePrefetch> headerTemplatePrefetch
}

enum RaidBossObjectiveType {
  FirstStrike = 0
  MostDamage = 1
  LastStrike = 2
  Participation = 3
  Rally = 4
  DamageThreshold = 5
  OverkillThreshold = 6
  HighScore = 7
}

struct RaidBossReward {
  1: required string raidBossRewardId
  2: required common.LootItemType rewardType
  3: required string rewardItemId
  5: required double rewardGrowth
  6: required string rewardCurveId
  7: optional i64 rewardBase
  9: required double rewardBaseAsDouble
  8: optional bool hideInUi
}

struct RaidBossRarity {
  1: required string raidBossRarityId
  9: required texts.LocalizedString display
  11: required string chestId
  12: required string avatarFrameId
}

struct RaidBossNotification {
  1: required string raidBossNotificationId
  4: required i32 toastPriority
}

struct MultiBoss {
  1: required string multiBossId
  2: required list<string> raidBossIds
  10: required string detailsAssetId
}
