namespace csharp QV.Protocol.GuildWar

include "../config/common.thrift"
include "../profile/collection.thrift"
include "../profile/guild_records.thrift"
include "../profile/rewards.thrift"
include "../profile/social.thrift"
include "ledger.thrift"
include "practice.thrift"

const string GuildWarMatchDetailsRequestUrl = "guildwar/matchdetails"
const string GuildWarSetTeamRequestUrl = "guildwar/setteam"
const string GuildWarBattleStartUrl = "guildwar/battle/start"
const string GuildWarBattleWaveClearUrl = "guildwar/battle/waveclear"
const string GuildWarBattleDefeatUrl = "guildwar/battle/defeat"
const string GuildChatPostUrl = "guildwar/chat/post"
const string GuildWarViewedMatchResultsUrl = "guildwar/match/viewedresults"
const string GuildWarViewedSeasonResultsUrl = "guildwar/season/viewedresults"

struct GuildWarMatchDetailsRequest {
  1: required string matchId
  20: optional map<string, string> pollTags
} (path = "GuildWarMatchDetailsRequestUrl")

// Members that are set replace the known values of the match.
struct GuildWarMatchDetailsResponse {
  10: optional list<GuildWarPlayerInfo> theirPlayers
  13: optional list<GuildWarPlayerInfo> ourPlayers
  16: optional guild_records.GuildInfo theirGuildInfo
  17: optional guild_records.GuildInfo ourGuildInfo
  18: optional common.DateTimeUTC startTime
  19: optional common.DateTimeUTC endTime
  30: optional map<string, string> pollTags
  14: optional list<GuildWarChatMessage> chatMessages
  15: optional list<GuildWarChatMessage> chatMessagesIncremental
  20: optional GuildWarMatchResult theirResult
  21: optional GuildWarMatchResult ourResult
  22: optional list<social.SocialBasicInfo> resultTopPlayers
}

struct GuildWarPlayerInfo {
  10: required social.SocialBasicInfo socialBasicInfo
  11: required list<collection.Hero> heroes
  12: required list<bool> heroesKilled
  13: required i32 wavesCleared
  14: required i32 remainingAttacks
  15: required list<collection.Relic> relics
  20: optional social.SocialBasicInfo attacker
}

struct GuildWarMatchResult {
  12: required i64 finalScore
  13: required i64 delta
}

struct GuildWarChatMessage {
  10: required guild_records.GuildChatMessage chatMessage
}

struct GuildWarChatPostRequest {
  1: required string matchId
  2: required string message
  3: required string clientGuid
} (path = "GuildChatPostUrl", response = "GuildWarMatchDetailsResponse")

struct GuildWarSetTeamRequest {
  1: required list<string> heroIds
  2: required list<string> relicIds
} (path = "GuildWarSetTeamRequestUrl")

struct GuildWarSetTeamResponse {}

struct GuildWarBattleStartRequest {
  1: required string matchId
  2: required string gamerId
  3: required i32 teamIndex
  5: optional i32 groupIndex
  4: optional list<string> scrollIds
} (path = "GuildWarBattleStartUrl")

struct GuildWarBattleStartResponse {
  1: required string battleInstanceId
  2: required list<practice.PvPBattleWave> missionWaves
  3: optional set<ledger.EventType> powEvents
  4: required list<rewards.Reward> participationRewards
  5: optional list<collection.Relic> defenderRelics
}

struct GuildWarBattleWaveClearRequest {
  1: required string battleInstanceId
  2: optional ledger.ProofOfWork proofOfWork
  3: optional i32 waveNumber
} (path = "GuildWarBattleWaveClearUrl", response = "GuildWarMatchDetailsResponse")

struct GuildWarBattleDefeatRequest {
  1: required string battleInstanceId
} (path = "GuildWarBattleDefeatUrl", response = "GuildWarMatchDetailsResponse")

struct GuildWarMatchViewedResultsRequest {
  1: required string matchId
} (path = "GuildWarViewedMatchResultsUrl")

struct GuildWarMatchViewedResultsResponse {}

struct GuildWarSeasonViewedResultsRequest {
  1: required string activityId
} (path = "GuildWarViewedSeasonResultsUrl")

struct GuildWarSeasonViewedResultsResponse {}
