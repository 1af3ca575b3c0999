namespace csharp QV.Protocol.Battle

include "../profile/collection.thrift"
include "../profile/rewards.thrift"

struct PracticeBattleStartRequest {
  1: required string enemyGamerId
  2: required i32 myTeamIndex
  5: optional i32 myGroupIndex
  3: required list<string> heroIds
  4: required list<string> relicIds
} (path = "practice/battle/start")

struct PracticeBattleStartResponse {
  1: required list<PvPBattleWave> missionWaves
  5: required list<collection.Relic> defenderRelics
}

struct PvPBattleWave {
  1: required i32 waveNumber
  3: required string enemyFormationId
  4: required list<PvPEnemy> enemies
}

struct PvPEnemy {
  1: required i32 enemyInstanceId
  10: required string heroAssetId
  11: required string enemyFxAssetId
  12: required string deathFxAssetId
  13: optional string skinId
  20: required i32 turn
  33: required i64 attack
  34: required i64 defense
  35: optional i64 health
  36: optional double healthAsDouble
  24: required i32 initialTurn
  30: required list<string> skillIds
  31: required list<i32> heroTypeIds
  32: required list<rewards.Reward> rewards
  21: optional i32 attackDEPRECATED
  22: optional i32 defenseDEPRECATED
  23: optional i32 healthDEPRECATED
}

enum BattleContinueType {
  None = 0
  Standard = 1
  PvpTower = 2
  PvpRevenge = 3
}
