namespace csharp QV.Profile

include "../config/common.thrift"
include "social.thrift"

struct RaidBoss {
  1: required string id
  2: required string configId
  3: required common.DateTimeUTC spawnTime
  4: required common.DateTimeUTC escapeTime
  10: required i32 level
  31: optional i64 currentHealth
  41: optional double currentHealthAsDouble
  12: required i32 totalAttacks
  13: required i32 totalBattles
  14: required bool attackedByMe
  35: optional i64 bestDamageByMe
  42: optional double bestDamageAsDoubleByMe
  16: required i32 participants
  17: required bool isShareable
  18: required bool rallyAchieved
  19: optional map<string, i64> bestTotalDamagePerBattleByPlayer
  43: optional map<string, double> bestTotalDamageAsDoublePerBattleByPlayer
  24: optional map<string, i64> currentTotalDamagePerBattleByPlayer
  44: optional map<string, double> currentTotalDamageAsDoublePerBattleByPlayer
  20: optional social.SocialBasicInfo firstStrikeGamer
  21: optional social.SocialBasicInfo lastStrikeGamer
  22: optional social.SocialBasicInfo sharedByGamer
  23: optional social.SocialBasicInfo mostDamageGamer
  30: optional i32 revision
  36: optional bool shouldNotClaim
}

struct MultiBoss {
  1: required string id
  2: required list<string> raidBosses
}

struct MultiBossBlockedItems {
  1: required set<string> heroIds
  2: required set<string> relicIds
}
