namespace csharp QV.Config

include "common.thrift"
include "texts.thrift"

struct GemType {
  1: required string gemTypeId
  2: required string familyId
  3: required string gemPackAssetId
  4: required string gemPackKey
  5: required i32 rank
  6: required common.AffinityID affinity
  10: required list<string> matchRules
  11: required MoveDirection direction
  12: required double gemScore
  13: required i32 comboScore
  14: optional string upgradeVfxAssetId
  15: required i32 bonusUpgradeCount
  17: required i32 requiredMatchCount
  18: required string collapseShape
  19: required string collapseVFXAssetId
  20: required string attackVfxId
  21: required double storedValue
}

struct GemFamily {
  1: required string gemFamilyId
  3: required string parentGemFamilyId
}

// Bit flags: 1 horizontal, 2 vertical, 4 diagonal, 8 sweep.
enum MoveDirection {
  Invalid = 0
  Horizontal = 1
  Vertical = 2
  Cardinal = 3
  Diagonal = 4
  EightWay = 7
  HorizontalAndSweep = 9
  VerticalAndSweep = 10
  CardinalAndSweep = 11
  DiagonalAndSweep = 12
  EightWayAndSweep = 15
}

struct GemMatchRule {
  1: required string ruleId
  2: required texts.LocalizedString display
  3: required MatchType matchType
}

enum MatchType {
  NoMatch = 0
  LinearAffinity = 1
  PowerSwap = 2
}

struct CrushBonus {
  1: required string crushBonusId
  2: required common.AffinityID affinity
  3: required i32 collapseCount
  4: required double score
}

enum GemStatus {
  Any = 0
  Poison = 1
  Heal = 2
  Leech = 3
  Petrify = 4
  Bomb = 8
  Charge = 16
}

enum TileStatus {
  Any = 0
  Poison = 1
  Heal = 2
  Armor = 4
  Infected = 8
  Punchout = 16
}
