namespace csharp QV.Profile

include "../config/common.thrift"
include "collection.thrift"
include "social.thrift"

struct PvpActivityInfo {
  1: required string activityId
  10: required string floorId
  11: required i32 losses
  12: optional common.DateTimeUTC streakExpirationTime
  20: optional PvpOpponent opponent
}

struct PvpOpponent {
  10: required social.SocialBasicInfo socialBasicInfo
  11: required list<collection.Hero> heroes
  12: required list<collection.Relic> relics
}

struct PvpRevengeInfo {
  1: required string activityId
  10: optional map<string, string> pollTags
  20: required list<PvpRevengeTarget> revengeTargets
  21: required list<PvpRevengeLog> revengeLogs
}

struct PvpRevengeTarget {
  1: required string revengeTargetId
  2: required PvpOpponent opponent
  3: required common.DateTimeUTC expireTime
  10: required i64 soloCurrencyAmount
  11: required i64 guildCurrencyAmount
  20: required string floorId
  30: required social.SocialBasicInfo loserSocialBasicInfo
  31: required double loserPower
}

struct PvpRevengeLog {
  1: required string display
  10: required common.DateTimeUTC timestamp
  11: required string id
  12: required bool isLoss
}

enum PvpOpponentType {
  Tower = 0
  Revenge = 1
}
