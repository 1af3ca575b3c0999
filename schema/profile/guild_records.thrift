namespace csharp QV.Profile

include "../config/common.thrift"
include "../config/guilds.thrift"
include "balances.thrift"
include "social.thrift"

struct GuildInfo {
  1: required string guildId
  2: required common.DateTimeUTC createTime
  10: required string display
  11: required string displayTag
  12: required string description
  14: required guilds.GuildJoinType joinType
  15: required i32 memberCount
  17: required string locationId
  18: required string guildEmblemId
  19: required string frameAssetId
  20: required map<string, GuildLeaderboard> guildLeaderboards
  21: optional map<string, string> provisionalGuildLeaderboardPlacements
  22: optional string announcement
  23: required map<string, balances.Currency> currencies
}

struct GuildLeaderboard {
  1: required string guildLeaderboardId
  2: optional string guildLeaderboardLeagueId
  10: required i32 totalGuilds
  11: required i32 yourGuildPlacement
  13: required i64 yourGuildScore
  14: required bool finished
  15: optional i32 divisionId
}

struct GuildLeaderboardDivision {
  1: required string guildLeaderboardId
  2: required string guildLeaderboardLeagueId
  3: required i32 divisionID
} (value)

struct GuildLeaderboardPositionInfo {
  2: optional GuildInfo guildInfo
  3: required i64 score
}

struct GuildChatMessage {
  2: required common.DateTimeUTC createTime
  3: required social.SocialBasicInfo member
  4: required string message
  5: required string clientGuid
}

struct GuildBadging {
  2: required bool guildChatMessageWhileOffline
}

struct InboxGuildInvite {
  1: required social.SocialBasicInfo inviter
  2: required GuildInfo guild
  3: required common.DateTimeUTC inviteTime
  4: optional string message
}

struct InboxGuildApplication {
  1: required social.SocialBasicInfo applicant
  2: required common.DateTimeUTC applyTime
  3: required string message
}

struct GuildWarInfo {
  1: required string activityId
  11: optional GuildWarMatch currentMatch
  13: required GuildWarInfoState state
  14: required common.DateTimeUTC expectedNextMatchTime
  15: required string previousMatchId
  16: required bool previousMatchResultsViewed
  17: required bool seasonResultsViewed
  18: required map<i32, GuildLeaderboardPositionInfo> positions
}

enum GuildWarInfoState {
  NotStarted = 0
  MatchReady = 1
  SeasonEnded = 2
}

struct GuildWarMatch {
  1: required string matchId
  2: required string activityId
  10: required GuildInfo myGuild
  11: required GuildInfo enemyGuild
  12: required i32 myGuildBattlesRemaining
  13: required i32 enemyGuildBattlesRemaining
  14: required i32 myGuildKillCount
  15: required i32 enemyGuildKillCount
  16: required common.DateTimeUTC startTime
  17: required common.DateTimeUTC endTime
  18: required i32 myPlayerBattlesRemaining
  19: required i32 myPlayerKillCount
}

struct DefenderTeamInfo {
  1: required list<string> heroIds
  2: required list<string> relicIds
}

struct GuildWarTeamInfo {
  1: required list<string> defensiveTeamHeroIds
  2: optional list<string> defensiveTeamRelicIds
}
