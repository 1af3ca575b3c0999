namespace csharp QV.Protocol.Leaderboard

include "../profile/guild_records.thrift"
include "../profile/standings.thrift"

const string LeaderboardFetchGamerUrl = "leaderboard/fetchbygamer"
const string LeaderboardFetchPageUrl = "leaderboard/fetchbypage"
const string GuildLeaderboardFetchUrl = "leaderboard/guild/fetchbyguild"
const string GuildLeaderboardFetchPageUrl = "leaderboard/guild/fetchbypage"
const string GuildMembersLeaderboardFetchUrl = "leaderboard/guild/fetchmembers"

struct LeaderboardFetchGamerRequest {
  1: required string leaderboardId
  2: required string gamerId
} (path = "LeaderboardFetchGamerUrl", response = "LeaderboardFetchResponse")

struct LeaderboardFetchPageRequest {
  1: required string leaderboardId
  2: required string leaderboardLeagueId
  3: required i32 divisionId
  4: optional string pageId
} (path = "LeaderboardFetchPageUrl", response = "LeaderboardFetchResponse")

struct LeaderboardFetchResponse {
  1: required string leaderboardLeagueId
  2: required i32 divisionId
  3: required i32 totalPlayers
  4: required map<i32, standings.LeaderboardPositionInfo> positions
  5: required i32 requestedPlayerPosition
  6: optional string prevPageId
  7: optional string nextPageId
}

struct GuildLeaderboardFetchGuildRequest {
  1: required string guildLeaderboardId
  2: optional string guildId
} (path = "GuildLeaderboardFetchUrl", response = "GuildLeaderboardFetchResponse")

struct GuildLeaderboardFetchPageRequest {
  1: required string guildLeaderboardId
  2: optional string pageId
  3: optional string guildLeaderboardLeagueId
  4: optional i32 divisionId
} (path = "GuildLeaderboardFetchPageUrl", response = "GuildLeaderboardFetchResponse")

struct GuildLeaderboardFetchResponse {
  1: required i32 totalGuilds
  2: required map<i32, guild_records.GuildLeaderboardPositionInfo> positions
  3: required i32 requestedGuildPosition
  4: optional string prevPageId
  5: optional string nextPageId
  6: optional string guildLeaderboardLeagueId
  7: optional i32 divisionId
}

struct GuildLeaderboardFetchMembersRequest {
  1: required string leaderboardId
  2: required string guildId
} (path = "GuildMembersLeaderboardFetchUrl")

struct GuildLeaderboardFetchMembersResponse {
  1: required map<i32, standings.LeaderboardPositionInfo> positions
  2: required i32 yourPosition
  4: required i64 totalScore
}
