namespace csharp QV.Protocol

include "../profile/progress.thrift"
include "../profile/rewards.thrift"

const string QuestClaimUrl = "quest/claim"
const string QuestClaimAllUrl = "quest/claimall"
const string QuestModalViewedUrl = "quest/modalviewed"
const string StartAllyMissionUrl = "allymission/start"
const string ClaimAllyMissionUrl = "allymission/claim"

struct QuestClaimRequest {
  1: required string questId
} (path = "QuestClaimUrl")

struct QuestClaimAllRequest {
  1: required list<string> questIds
} (path = "QuestClaimAllUrl", response = "QuestClaimResponse")

struct QuestClaimResponse {
  10: required list<QuestClaimResult> results
}

struct QuestClaimResult {
  1: required string questId
  10: required list<rewards.Reward> rewards
}

struct QuestModalViewedRequest {
  1: required map<string, progress.QuestModalState> questStates
} (path = "QuestModalViewedUrl")

struct QuestModalViewedResponse {}

struct StartAllyMissionRequest {
  1: required string missionId
  2: required string allyGamerId
} (path = "StartAllyMissionUrl")

struct StartAllyMissionResponse {}

struct ClaimAllyMissionRequest {
  1: required string missionId
  2: required bool thankAlly
} (path = "ClaimAllyMissionUrl")

struct ClaimAllyMissionResponse {}
