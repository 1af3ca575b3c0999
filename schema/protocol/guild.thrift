namespace csharp QV.Protocol.Guild

include "../config/guilds.thrift"
include "../profile/guild_records.thrift"
include "../profile/social.thrift"

const string GuildSearchUrl = "guild/search"
const string GuildSuggestionsUrl = "guild/suggestions"
const string GuildMembersListUrl = "guild/members"
const string GuildCreateUrl = "guild/create"
const string GuildEditUrl = "guild/edit"
const string GuildJoinUrl = "guild/join"
const string GuildLeaveUrl = "guild/leave"
const string GuildInviteSendUrl = "guild/invite/send"
const string GuildInviteAcceptUrl = "guild/invite/accept"
const string GuildInviteDeclineUrl = "guild/invite/decline"
const string GuildAcceptMemberUrl = "guild/accept"
const string GuildRejectMemberUrl = "guild/reject"
const string GuildRejectAllMembersUrl = "guild/rejectall"
const string GuildKickMemberUrl = "guild/kick"
const string GuildEditMemberTypeUrl = "guild/editmembertype"
const string GuildChatPostUrl = "guild/chat/post"

struct GuildSearchRequest {
  1: required string searchTerm
}

struct GuildSearchResponse {
  1: optional guild_records.GuildInfo guild
}

struct GuildSuggestionsRequest {
  1: required string locationId
}

struct GuildSuggestionsResponse {
  1: required list<guild_records.GuildInfo> guilds
}

struct GuildMembersListRequest {
  1: required string guildId
}

struct GuildMembersListResponse {
  1: required list<social.SocialBasicInfo> members
}

struct GuildCreateRequest {
  1: required string display
  2: required string displayTag
  3: required string description
  4: required guilds.GuildJoinType joinType
  5: required string locationId
  6: required string guildEmblemId
  7: optional string announcement
}

struct GuildCreateResponse {}

struct GuildEditRequest {
  1: optional string display
  2: optional string displayTag
  3: optional string description
  4: optional guilds.GuildJoinType joinType
  5: optional string locationId
  6: optional string guildEmblemId
  7: optional string announcement
}

struct GuildEditResponse {}

struct GuildJoinRequest {
  1: required string guildId
  2: optional string message
}

struct GuildJoinResponse {}

struct GuildLeaveRequest {}

struct GuildLeaveResponse {}

struct GuildInviteSendRequest {
  1: required string gamerId
  2: optional string message
}

struct GuildInviteSendResponse {}

struct GuildInviteAcceptRequest {
  1: required string guildId
  2: optional string message
}

struct GuildInviteAcceptResponse {}

struct GuildInviteDeclineRequest {
  1: required string guildId
  2: optional string message
}

struct GuildInviteDeclineResponse {}

struct GuildAcceptMemberRequest {
  1: required string gamerId
  2: optional string message
}

struct GuildAcceptMemberResponse {}

struct GuildRejectMemberRequest {
  1: required string gamerId
  2: optional string message
}

struct GuildRejectMemberResponse {}

struct GuildRejectAllMembersRequest {}

struct GuildRejectAllMembersResponse {}

struct GuildKickMemberRequest {
  1: required string gamerId
  2: optional string presetMessageId
  4: optional string customMessageBody
}

struct GuildKickMemberResponse {}

struct GuildEditMemberTypeRequest {
  1: required string gamerId
  2: required guilds.GuildMemberType memberType
}

struct GuildEditMemberTypeResponse {}

struct GuildChatPostRequest {
  1: required string message
  2: required string clientGuid
}

struct GuildChatPostResponse {}
