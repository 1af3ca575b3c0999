namespace csharp QV.Server

include "../profile/balances.thrift"

// Records that are shared by all players. Loaded and saved by GameState.Shared.

// The balances of global currencies.
struct GlobalBalances {
  1: required map<string, balances.Currency> currencies = {}
}

// The made-up players and guilds.
struct BotState {
  1: optional string digest  // of the rules from which they were last updated
}

// Texts that a developer has stored to test large answers, by player.
struct DebugData {
  1: required map<string, string> texts = {}
}
