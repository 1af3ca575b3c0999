namespace csharp QV.Server

include "../config/missions.thrift"
include "../profile/rewards.thrift"
include "../protocol/ledger.thrift"
include "../protocol/mission.thrift"

// The rules and rewards of a mission. Clients receive them when they start the mission.
struct MissionRules {
  1: required list<WaveRules> waves
  2: required i32 gold  // distributed among the enemies
  3: required list<Drop> drops
  4: required list<rewards.Reward> firstVictory
}

struct WaveRules {
  1: required missions.MissionWaveType type
  2: required string formationId
  3: required list<EnemyRules> enemies
  4: optional string introAssetId
  5: optional string outroAssetId
}

struct EnemyRules {
  1: required string enemyId
  2: required i32 level  // from 1
}

// A possible reward. It is drawn once per battle and dropped by one of the enemies.
struct Drop {
  1: required i32 percent
  2: required rewards.Reward reward
}

// A battle that a player has started but not finished.
struct OpenMission {
  1: required mission.StartMissionResponse start
  2: required i64 startedAt  // Unix seconds
  3: required i32 continues
  4: optional string helper
  5: optional bool hadVideos  // whether a video could continue the battle when it began
}
