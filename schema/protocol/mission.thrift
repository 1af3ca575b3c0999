namespace csharp QV.Protocol

include "../config/missions.thrift"
include "../profile/rewards.thrift"
include "../profile/social.thrift"
include "ledger.thrift"

const string StartMissionUrl = "mission/start"
const string EndMissionUrl = "mission/end"
const string DefeatMissionUrl = "mission/defeat"
const string ContinueMissionUrl = "mission/continue"
const string RaidTicketMissionUrl = "mission/raidticket"

struct StartMissionRequest {
  1: required string missionId
  2: optional string helper
  3: optional i32 teamIndex
  6: optional i32 groupIndex
  4: optional social.SocialBasicInfo helperBasicInfo
  5: optional list<string> scrollIds
} (path = "StartMissionUrl")

struct StartMissionResponse {
  1: required string missionInstanceId
  2: required string missionId
  3: required list<MissionWave> missionWaves
  5: optional set<ledger.EventType> powEvents
  6: optional list<rewards.Reward> firstVictoryRewards
}

struct MissionWave {
  1: required i32 waveNumber
  2: required missions.MissionWaveType waveType
  3: required string enemyFormationId
  4: required list<MissionWaveEnemy> enemies
  5: optional string puzzleAssetId
  6: optional string introAssetId
  7: optional string outroAssetId
}

struct MissionWaveEnemy {
  1: required string enemyId
  3: required i32 level
  4: required i32 initialTurn
  6: required list<rewards.Reward> rewards
  5: optional i32 enemyInstanceId
}

struct EndMissionRequest {
  1: required string missionInstanceId
  3: required i32 moveCount
  10: optional ledger.ProofOfWork proofOfWork
} (path = "EndMissionUrl")

struct EndMissionResponse {}

struct DefeatMissionRequest {
  1: required string missionInstanceId
  2: optional ledger.ProofOfWork proofOfWork
} (path = "DefeatMissionUrl")

struct DefeatMissionResponse {}

struct ContinueMissionRequest {
  1: required string missionInstanceId
} (path = "ContinueMissionUrl")

struct ContinueMissionResponse {}

// Has the same binary format as StartMissionRequest.
struct RaidTicketMissionRequest {
  1: required string missionId
} (path = "RaidTicketMissionUrl")

struct RaidTicketMissionResponse {
  1: required StartMissionResponse startMissionResponse
  2: required EndMissionResponse endMissionResponse
}
