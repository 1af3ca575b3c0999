namespace csharp QV.Profile

include "social.thrift"

struct Leaderboard {
  1: required string leaderboardId
  2: required string leaderboardLeagueId
  10: required i32 totalPlayers
  11: required i32 yourPlacement
  13: required i32 divisionId
  14: required bool finished
  16: required i64 yourScore
}

struct LeaderboardDivision {
  1: required string leaderboardId
  2: required string leaderboardLeagueId
  3: required i32 divisionID
} (value)

struct LeaderboardPositionInfo {
  2: optional social.SocialBasicInfo player
  3: required i64 score
}
