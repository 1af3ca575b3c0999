namespace csharp QV.AnalyticsEvents

struct PlayerGamerID {
  1: required string ec = "Player"
  2: required string en = "Gamer ID"
  3: optional string sto
}

struct PlayerDeviceInfo {
  1: required string ec = "Player"
  2: required string en = "Device Info"
  3: optional string cpu
  4: optional string gpu
  5: optional i64 ram
}

struct PlayerInboxBreakdown {
  1: required string ec = "Player"
  2: required string en = "Inbox Breakdown"
  3: optional i64 fc
  4: optional i64 fhw
  5: optional i64 frc
  6: optional i64 ic
}

struct PlayerHeroBreakdown {
  1: required string ec = "Player"
  2: required string en = "Hero Breakdown"
  3: optional i64 rarity3count
  4: optional i64 rarity4count
  5: optional i64 rarity5count
  6: optional i64 rarity6count
}

struct PlayerCatalystBreakdown {
  1: required string ec = "Player"
  2: required string en = "Catalyst Breakdown"
  3: optional i64 rarity3count
  4: optional i64 rarity4count
  5: optional i64 rarity5count
  6: optional i64 rarity6count
}

struct PlayerTestBuckets {
  1: required string ec = "Player"
  2: required string en = "Test Buckets"
  3: optional string testbucket1
  4: optional string testbucket2
  5: optional string testbucket3
  6: optional string testbucket4
  7: optional string tb
}

struct PlayerBioEdit {
  1: required string ec = "Player"
  2: required string en = "BioEdit"
  3: optional string details
}

struct PlayerRelicBreakdown {
  1: required string ec = "Player"
  2: required string en = "Relic Breakdown"
  3: optional i64 rarity3count
  4: optional i64 rarity4count
  5: optional i64 rarity5count
  6: optional i64 rarity6count
}

struct PlayerSkipBox {
  1: required string ec = "Player"
  2: required string en = "SkipBox"
  3: optional string boxid
}
