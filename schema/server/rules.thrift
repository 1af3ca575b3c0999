namespace csharp QV.Server

include "../profile/player.thrift"
include "../profile/rewards.thrift"
include "../profile/social.thrift"
include "battles.thrift"
include "missions.thrift"

// The game's content as it is handed to the server.
struct Release {
  1: required i32 version
  2: required map<string, string> files  // language to configuration file; the first one serves all other languages
  3: required Rules rules
  4: optional list<string> bundles  // files that games download when they need them
}

// What the server decides, and the client never sees.
struct Rules {
  1: required player.Player newPlayer
  2: required list<player.Player> bots
  3: required list<string> firstNames
  4: required list<string> lastNames
  5: required list<string> refusedWords
  10: required map<string, LootTable> lootTables
  11: required map<string, list<CampaignStep>> campaignSteps
  12: required map<i32, list<rewards.Reward>> rankRewards
  13: required map<string, HintStep> hints
  14: required i32 friendAcceptSeconds  // how long a bot thinks about an invitation
  15: required map<string, missions.MissionRules> missions
  16: optional string oldestClient  // the oldest version of the game that may play; older ones are asked to update
  17: optional string updateUrl  // where they find the new version
  31: required map<string, HintStep> victories = {}  // what the first victory in a mission leads on
  30: optional battles.GuildWarRules guildWar
  18: required map<string, i32> testBuckets  // percentage of the players who are put into each test bucket
}

struct LootTable {
  1: required list<LootEntry> entries
}

struct LootEntry {
  1: required i32 weight
  2: required rewards.Reward reward
}

// What the claim of that number pays.
struct CampaignStep {
  1: required list<rewards.Reward> rewards
  2: required bool highlight
}

// A hint that was shown closes tutorial states and opens others.
struct HintStep {
  1: required list<string> closes
  2: required list<string> opens
}
