namespace csharp QV.Profile

include "../config/common.thrift"
include "rewards.thrift"
include "social.thrift"

struct QuestInfo {
  1: required string questId
  2: required QuestStatus status
  3: required i64 progress
  4: optional QuestModalState modalState
}

enum QuestStatus {
  Active = 0
  Completed = 1
}

enum QuestModalState {
  NotViewed = 0
  ViewedStart = 1
  ViewedComplete = 2
}

struct ProfileAllyMission {
  1: required string configAllyMissionId
  2: required bool inProgress
  3: required common.DateTimeUTC endTime
  4: optional social.SocialBasicInfo ally
  6: optional list<rewards.Reward> rewards
}
