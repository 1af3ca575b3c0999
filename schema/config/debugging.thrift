namespace csharp QV.Config

struct DebugInventory {
  1: required string debugInventoryId
  2: required string display
  3: required i32 displayOrder
  4: required list<string> currencyStrings
}

struct DebugTeam {
  1: required string debugTeamId
  10: required string display
  11: required i32 displayOrder
  20: required list<string> heroStrings
  21: required list<string> relicStrings
}

struct DebugRaidBossOption {
  1: required string raidBossId
  10: required i32 displayOrder
  11: required list<i32> levels
  12: optional string folders
  13: optional string displayName
}

struct DebugInboxGift {
  1: required string DebugInboxGiftID
  2: required string display
  3: required i32 displayOrder
}

struct CheatDetectionBanRule {}

struct CheatDetectionSettings {}
