namespace csharp QV.Protocol.RB

include "../profile/raid_boss_instances.thrift"
include "../profile/social.thrift"
include "ledger.thrift"

const string RBListUrl = "rb/list"
const string RBDetailsUrl = "rb/details"
const string RBBattleStartUrl = "rb/battlestart"
const string RBBattleAttackUrl = "rb/battleattack"
const string RBClaimUrl = "rb/claim"
const string RBShareUrl = "rb/share"

struct RBListRequest {
  1: optional map<string, i32> revisions
  3: optional string recalculateForActivityId
  2: optional bool recalculateList
} (path = "RBListUrl")

struct RBListResponse {}

struct RBDetailsRequest {
  1: required string instanceId
  2: optional i32 revision
} (path = "RBDetailsUrl")

struct RBDetailsResponse {
  1: required raid_boss_instances.RaidBoss raidBoss
  10: optional list<RBParticipant> participants
}

struct RBBattleStartRequest {
  1: required string instanceId
  2: required bool isPowerAttack
  3: optional i32 teamIndex
  6: optional i32 groupIndex
  4: optional list<string> scrollIds
  5: optional list<string> gamerIds
} (path = "RBBattleStartUrl")

struct RBBattleStartResponse {
  1: required string battleInstanceId
  2: required raid_boss_instances.RaidBoss raidBoss
  3: optional set<ledger.EventType> powEvents
  10: optional list<RBParticipant> participants
}

struct RBBattleAttackRequest {
  1: required string battleInstanceId
  11: optional ledger.ProofOfWork proofOfWork
  20: optional i64 damage
  30: optional double damageAsDouble
  21: optional string attackType
} (path = "RBBattleAttackUrl")

struct RBBattleAttackResponse {
  1: required raid_boss_instances.RaidBoss raidBoss
  10: optional list<RBParticipant> participants
  11: optional social.SocialBasicInfo previousAttackGamer
  12: optional list<RBBattleOtherAttack> otherAttacks
  20: optional string multibossBossId
  25: optional list<string> multibossUsedHeroes
  26: optional list<string> multibossUsedRelics
}

struct RBBattleOtherAttack {
  1: required string gamerId
  2: optional i64 damage
  12: optional double damageAsDouble
  3: required string attackType
  4: optional i64 timestamp
}

struct RBParticipant {
  1: required social.SocialBasicInfo gamer
  12: optional i64 damage
  13: optional i64 overkillDamage
  14: optional i64 bestTotalDamagePerBattle
  15: optional i64 bestDamageToScore
  22: optional double damageAsDouble
  23: optional double overkillDamageAsDouble
  24: optional double bestTotalDamageAsDoublePerBattle
  3: required i32 battles
  4: required bool rallied
}

struct RBShareRequest {
  1: required string instanceId
  2: required list<string> gamerIds
} (path = "RBShareUrl")

struct RBShareResponse {
  1: required raid_boss_instances.RaidBoss raidBoss
  10: optional list<RBParticipant> participants
}

struct RBClaimRequest {
  1: required string instanceId
} (path = "RBClaimUrl")

struct RBClaimResponse {}
