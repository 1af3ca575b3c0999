namespace csharp QV.Config

include "events.thrift"
include "texts.thrift"

struct Currency {
  1: required string currencyId
  18: required texts.LocalizedString display
  11: required i32 rechargeRate
  12: required i32 maxValue
  13: required i32 startingValue
  14: required list<string> eventIds
  15: required events.EventPhases eventPhases
  17: required bool isInventory
  24: optional bool hideInUi
  19: required i32 displayOrder
  16: optional bool hideRechargeRate
  25: optional i64 battleCurrencyTokenSeconds
  20: required string smallAssetId
  21: required string largeAssetId
  22: required string gachaRevealFXAssetId
  23: optional string gachaBoxRevealFXAssetId
  31: required bool isGuild
  41: optional bool isGlobal
  42: optional i64 dischargeRate
  43: optional texts.LocalizedString displayOne  // the name of a single one
}

struct PlayerLevelCurve {
  1: required i32 level
  2: required i32 xp
  3: required i32 maxFriends
  5: required i32 maxStamina
  6: required i32 maxTeams
  12: optional i32 maxGroups
  7: required i32 maxRelicsPerTeam
  8: required i32 maxScrollsPerTeam
  9: required i32 maxGambitsPerTeam
  20: required string display
}
