namespace csharp QV.AnalyticsEvents

struct FriendRemove {
  1: required string ec = "Friend"
  2: required string en = "Remove"
  3: optional string fid
  4: optional string fhid
  5: optional i64 fhlv
  6: optional string id
}

struct FriendRequestAccept {
  1: required string ec = "Friend"
  2: required string en = "Request Accept"
  3: optional string fid
  4: optional string fhid
  5: optional i64 fhlv
  6: optional string id
}

struct FriendRequestReject {
  1: required string ec = "Friend"
  2: required string en = "Request Reject"
  3: optional string fid
  4: optional string fhid
  5: optional i64 fhlv
  6: optional string id
  7: optional string iid
}

struct FriendRequestRejectAll {
  1: required string ec = "Friend"
  2: required string en = "Request Reject All"
  3: optional string id
  4: optional string iid
}

struct FriendRequestSent {
  1: required string ec = "Friend"
  2: required string en = "Request Sent"
  3: optional string fid
  4: optional string fhid
  5: optional i64 fhlv
  6: optional string id
  7: optional string iid
}

struct FriendThank {
  1: required string ec = "Friend"
  2: required string en = "Thank"
  3: optional string fid
  4: optional string fhid
  5: optional i64 fhlv
  6: optional string id
}

struct FriendWakeup {
  1: required string ec = "Friend"
  2: required string en = "Wakeup"
  3: optional string fid
  4: optional string fhid
  5: optional i64 fhlv
  6: optional string id
}

struct InboxClaim {
  1: required string ec = "Inbox"
  2: required string en = "Claim"
  3: optional string id
  4: optional string iid
  5: optional string itmtyp
  6: optional string itmid
}

struct InboxReward {
  1: required string ec = "Inbox"
  2: required string en = "Reward"
  3: optional string id
  4: optional string iid
  5: optional string itmtyp
  6: optional string itmid
  7: optional i64 itmqty
}
