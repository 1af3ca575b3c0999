namespace csharp QV.Config

include "texts.thrift"

struct Relic {
  1: required string relicId
  10: required texts.LocalizedString display
  11: required string iconAssetId
  13: required i32 displayOrder
  14: required i32 rarityId
  15: required string gachaRevealFXAssetId
  16: optional string gachaBoxRevealFXAssetId
  17: optional texts.LocalizedString detailsFooterText
  19: optional list<string> relicTemplatePrefabIds
  20: required list<string> skillIds
  21: required string gearSituationId
  22: required string gearTargetId
  23: required list<string> defenderSkillIds
  30: required string levelCurveId
  31: required i32 sellBase
  32: required double sellGrowth
  33: required string sellCurrencyId
  34: required i32 feedXpBase
  35: required double feedXpGrowth
  40: required i32 powerBase
  41: required double powerGrowth
  42: required double powerDisplayMultiplier
  51: optional i32 superRarity
  52: optional string generationId = "generation-1"
  60: optional string activeSkillId
  61: required EquipType equipType
  62: optional list<string> battleCurrencies
}

enum EquipType {
  Relic = 0
  Gambit = 1
}

struct Scroll {
  1: required string scrollId
  10: required texts.LocalizedString display
  11: required string iconAssetId
  13: required i32 displayOrder
  14: required i32 rarityId
  15: required string gachaRevealFXAssetId
  16: optional string gachaBoxRevealFXAssetId
  20: required list<string> skillIds
  21: required string gearSituationId
  22: required string gearTargetId
  30: required i32 sellBase
  31: required string sellCurrencyId
  40: required i32 power
  41: required double powerDisplayMultiplier
}

struct Situation {
  1: required string situationId
  2: required bool isTeamActivity
}

struct GearSituation {
  1: required string gearSituationId
  10: required texts.LocalizedString display
  11: required texts.LocalizedString description
  12: required string iconAssetId
  13: required i32 displayOrder
  20: required list<string> situationIds
}

struct GearTarget {
  1: required string gearTargetId
  10: required texts.LocalizedString display
  11: required texts.LocalizedString description
  13: required i32 displayOrder
  20: required GearTargetType type
  21: required i32 id  // an affinity or a hero type, depending on the type
}

enum GearTargetType {
  All = 0
  Affinity = 1
  HeroType = 2
  GambitType = 3
}
