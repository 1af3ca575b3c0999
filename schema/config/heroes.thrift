namespace csharp QV.Config

include "common.thrift"
include "events.thrift"
include "templates.thrift"
include "texts.thrift"

struct Hero {
  1: optional string heroId
  15: required texts.LocalizedString display
  16: required texts.LocalizedString description
  17: required string fxAssetId
  13: required string gachaRevealFXAssetId
  14: required i32 sequenceId
  20: required common.AffinityID affinityId
  21: required i32 rarityId
  22: required list<i32> heroTypeIds
  24: required i32 maxRarityId
  25: required string leaderSkillId
  26: required string activeSkillId
  27: required list<string> additionalSkillIds
  28: optional string gachaBoxRevealFXAssetId
  29: optional list<double> affinityChargeMultipliers
  30: required i32 attackBase
  31: required double attackGrowth
  32: required i32 healthBase
  33: required double healthGrowth
  34: required i32 recoveryBase
  35: required double recoveryGrowth
  40: required string heroLevelCurveId
  41: required i32 sellBase
  42: required double sellGrowth
  43: required i32 feedXpBase
  44: required double feedXpGrowth
  45: required i32 affinityXpBase
  46: required double affinityXpGrowth
  47: required string sellCurrencyId
  51: required string fortunesFavorFusionConfig
  60: required bool hideInUi
  61: required string awakeningCurveId
  62: required i32 awakeningMaxLevel
  63: required list<string> awakeningAlternateHeroIds
  64: optional texts.LocalizedString evolveButtonTextOverride
  70: required string heroPvpTypeId
  71: required list<string> defenderSkillIds
  72: required list<string> counterSkillIds
  80: optional string buybackCurrencyId
  81: optional i64 buybackCurrencyAmount
  83: optional set<i32> buybackGroupTags
  91: optional i32 superRarity
  92: optional string generationId = "generation-1"
}

struct HeroAsset {
  1: required string heroId
  10: required string cardAssetPath
  11: required string portraitAssetPath
  12: required common.AffinityID affinityId
  14: required string burnAssetPath
  19: required string animAssetPath
  21: required string ambientFxAssetPath
  22: optional list<string> cardAssetPathSp
  23: optional list<string> portraitAssetPathSp
  24: optional list<string> burnAssetPathSp
  25: optional list<string> animAssetPathSp
  26: optional list<string> ambientFxAssetPathSp
  30: optional string bundleId
}

enum HeroAssetSize {
  S = 10
  M = 20
  L = 30
}

struct HeroEventSkills {
  1: required string heroId
  10: required list<string> skillIds
  11: required string leaderIconOverride
  12: required string activeIconOverride
  13: required list<string> eventIds
  14: required events.EventPhases eventPhases
  30: required list<string> eventSkillTypeIds
}

struct HeroLevelCurve {
  1: required string heroLevelCurveId
  10: required i32 xp
  11: required string display
}

struct AwakeningCurve {
  1: required string awakeningCurveId
  10: required string display
  11: required string currencyId
  12: required i32 currencyCost
  13: required double statMultiplier
}

struct HeroMaxUpgrade {
  1: required i32 amount
  2: required string currencyId
  3: required i32 currencyAmount
}

struct HeroEvolutionRecipe {
  1: required string sourceHeroId
  40: required i32 displayOrder
  41: optional bool hideInEvolvableFilter
  42: required string craftAssetId
  43: required list<string> craftTemplateIds
  44: optional list<templates.TemplatePrefetch> craftTemplatePrefetch
  45: required string revealFxAssetId
  46: required list<string> revealFxTemplateIds
  47: optional list<templates.TemplatePrefetch> revealFxTemplatePrefetch
  50: optional string craftingRecipeId
}

struct HeroType {
  1: required i32 heroTypeId
  11: required texts.LocalizedString display
  12: required string iconAssetId
  20: required i32 displayOrder
  21: required bool hideInUi
}

struct HeroPvpType {
  1: required string heroPvpTypeId
  15: required double attackCost
  16: required double recoveryCost
  17: required double healthCost
  18: required double uiScale
}

struct Generation {
  1: required string generationId
  10: required texts.LocalizedString display
  11: required i32 displayOrder
  12: required string iconAssetId
  13: required CardFrameFamily cardFrameFamily
}

enum CardFrameFamily {
  Legacy = 0
  Equity = 1
}

struct HeroSettings {
  11: required string heroAwakenAnimationAssetId
  12: required string heroBuybackAnimationAssetId
  13: required bool heroBuybackDisabled
}
