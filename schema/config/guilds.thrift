namespace csharp QV.Config

include "texts.thrift"

struct GuildSettings {
  10: required i32 maxMemberCount
  12: required i32 unlockRank
  16: required i32 createRank
  17: required GuildMemberType guildLeaderType
  18: required GuildMemberType guildCoLeaderType
  20: required i32 maxDisplayLength
  21: required i32 maxDisplayTagLength
  22: required i32 maxDescriptionLength
  23: required i32 minDisplayLength
  24: required i32 minDisplayTagLength
  25: required i32 minDescriptionLength
  26: required i32 minAnnouncementLength
  27: required i32 maxAnnouncementLength
  30: required i32 onlineStatusActivityMinutes
  31: required i32 maxChatDisplayHistory
  32: required string chatAllowedCharacters
  35: required i32 maxChatMessageLength
  40: required string unknownLocationId
  41: required string anyLocationId
  42: required string noEmblemId
  43: required string defaultFrameAssetId
  44: required string noGuildDefaultFrameAssetId
  63: required list<GuildMemberType> canSendGuildInvites
  72: required string guildWarTrophyCurrencyID
  82: required string guildLockedBannerPrefab
  83: required string guildSearchBannerPrefab
  84: required string guildJoinBannerPrefab
  85: required string guildInviteBannerPrefab
  86: required string guildDetailsInviteSectionPrefab
  90: required texts.LocalizedString joinInvitationDefault
  91: required texts.LocalizedString joinApplicationDefault
  94: required texts.LocalizedString cannotSendGuildInvitesText
  105: required list<string> guildLandingPrefabs
  106: optional string guildCreateCurrencyId
  107: optional i32 guildCreateCurrencyCost
  108: optional list<string> kickPresetMessages
  109: optional i32 kickMessageMaxLength
  111: optional string kickPresetMessageDefaultId
  110: optional string infoSceneLocation
  112: required i32 uniqueGuildJoinLimit
  113: required i32 uniqueGuildJoinLimitCooldownHours
}

enum GuildMemberType {
  Leader = 0
  CoLeader = 1
  Member1 = 2
  Member2 = 3
  Member3 = 4
}

enum GuildJoinType {
  AutoJoin = 0
  Request = 1
  InviteOnly = 2
}

struct GuildMemberTypeDisplay {
  1: required GuildMemberType guildMemberType
  2: required texts.LocalizedString display
  3: required i32 displayOrder
  20: required string iconAssetId
  30: required texts.LocalizedString leaderPromoteFormat
  31: required texts.LocalizedString leaderCannotPromoteFormat
  32: required texts.LocalizedString leaderDemoteFormat
  33: required texts.LocalizedString leaderCannotDemoteFormat
  34: required texts.LocalizedString coLeaderPromoteFormat
  35: required texts.LocalizedString coLeaderCannotPromoteFormat
  36: required texts.LocalizedString coLeaderDemoteFormat
  37: required texts.LocalizedString coLeaderCannotDemoteFormat
  40: required texts.LocalizedString makeLeaderFormat
  41: required texts.LocalizedString leaderKickMemberFormat
  42: required texts.LocalizedString coLeaderKickMemberFormat
  43: required texts.LocalizedString coLeaderCannotKickMemberFormat
}

struct GuildJoinTypeDisplay {
  1: required GuildJoinType guildJoinType
  3: required i32 displayOrder
  4: required texts.LocalizedString display
}

struct GuildEmblem {
  1: required string guildEmblemID
  2: required string imageAssetId
  3: required i32 displayOrder
  10: required bool hideInUi
}
