namespace csharp QV.Profile

include "../config/common.thrift"
include "../config/guilds.thrift"

// The public profile of a player.
struct SocialBasicInfo {
  1: required string gamerId
  2: required string display
  3: required common.DateTimeUTC lastActivity
  4: required i32 xp
  5: required i32 level
  6: required i32 leaderXp
  7: required i32 leaderLevel
  8: required string leaderConfigHeroId
  9: optional GuildBasicInfo guildBasicInfo
  10: required i32 leaderAwakeningLevel
  12: optional string leaderSkinId
  11: optional InvitationType invitationType
}

struct GuildBasicInfo {
  1: required string guildId
  2: required common.DateTimeUTC joinTime
  10: required string display
  11: required string displayTag
  12: required guilds.GuildMemberType memberType
  13: required string guildEmblemId
  14: required string frameAssetId
}

enum InvitationType {
  Allow = 0
  Block = 1
}

struct SocialStats {
  1: required i32 friendsHighWatermark
}

struct InboxFriendRequest {
  1: required SocialBasicInfo inviter
  2: required common.DateTimeUTC inviteTime
}
