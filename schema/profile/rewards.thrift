namespace csharp QV.Profile

include "../config/common.thrift"

struct Reward {
  2: required string id
  4: required common.LootItemType type
  5: required i64 amount
  6: optional i64 amount2
  7: optional string profileId
}

struct LootBoxInfo {
  1: required LootBoxStatus status
  3: required bool skipAvailable
  2: required map<string, LootBoxProgress> progress
}

enum LootBoxStatus {
  Active = 0
  Locked = 1
  Completed = 2
}

struct LootBoxProgress {
  1: required i32 used
  2: required i32 total
}

struct RecurringProduct {
  1: required string storeProductId
  2: required common.DateTimeUTC nextClaimTime
  3: required common.DateTimeUTC endTime
  4: required i32 remainingClaims
  5: required string productInstanceId
}

struct InboxMessage {
  1: required string id
  2: optional common.DateTimeUTC timestamp
  3: required string title
  4: required string body
  7: required i32 priority
  8: required bool openable
  9: required bool claimable
  10: required list<Reward> rewards
  20: optional Reward highlightedReward
  21: optional string inboxMessageLayoutId
}

struct InboxCampaignClaimInfo {
  1: required string inboxCampaignId
  10: required i32 claimIndex
  11: required common.DateTimeUTC claimTime
  12: required common.DateTimeUTC beginTime
  20: optional i32 nextClaimIndex
  21: optional common.DateTimeUTC nextClaimTime
}

struct NewItemInfo {
  1: required list<string> newItemIds
}
