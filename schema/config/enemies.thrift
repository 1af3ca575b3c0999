namespace csharp QV.Config

struct Enemy {
  1: required string enemyId
  10: required string heroAssetId
  11: required string dropHeroId
  12: optional string skinId
  17: required list<i32> heroTypeIds
  20: required i32 turn
  41: required i64 attack
  42: required i64 defense
  43: optional i64 health
  44: required double healthAsDouble
  35: required double attackGrowth
  36: required double defenseGrowth
  37: required double healthGrowth
  24: required string enemyFxAssetId
  25: required i32 initialTurn
  30: required string deathFxAssetId
  40: required i32 focusPriority
  50: required list<string> skillIds
}

struct EnemyFormation {
  1: required string enemyFormationId
  10: required double positionX
  11: required double positionZ
  12: required double angleY
}
