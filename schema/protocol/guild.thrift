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
} (path = "GuildSearchUrl")

struct GuildSearchResponse {
  1: optional guild_records.GuildInfo guild
}

struct GuildSuggestionsRequest {
  1: required string locationId
} (path = "GuildSuggestionsUrl")

struct GuildSuggestionsResponse {
  1: required list<guild_records.GuildInfo> guilds
}

struct GuildMembersListRequest {
  1: required string guildId
} (path = "GuildMembersListUrl")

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
} (path = "GuildCreateUrl")

struct GuildCreateResponse {}

struct GuildEditRequest {
  1: optional string display
  2: optional string displayTag
  3: optional string description
  4: optional guilds.GuildJoinType joinType
  5: optional string locationId
  6: optional string guildEmblemId
  7: optional string announcement
} (path = "GuildEditUrl")

struct GuildEditResponse {}

struct GuildJoinRequest {
  1: required string guildId
  2: optional string message
} (path = "GuildJoinUrl")

struct GuildJoinResponse {}

struct GuildLeaveRequest {} (path = "GuildLeaveUrl")

struct GuildLeaveResponse {}

struct GuildInviteSendRequest {
  1: required string gamerId
  2: optional string message
} (path = "GuildInviteSendUrl")

struct GuildInviteSendResponse {}

struct GuildInviteAcceptRequest {
  1: required string guildId
  2: optional string message
} (path = "GuildInviteAcceptUrl")

struct GuildInviteAcceptResponse {}

struct GuildInviteDeclineRequest {
  1: required string guildId
  2: optional string message
} (path = "GuildInviteDeclineUrl")

struct GuildInviteDeclineResponse {}

struct GuildAcceptMemberRequest {
  1: required string gamerId
  2: optional string message
} (path = "GuildAcceptMemberUrl")

struct GuildAcceptMemberResponse {}

struct GuildRejectMemberRequest {
  1: required string gamerId
  2: optional string message
} (path = "GuildRejectMemberUrl")

struct GuildRejectMemberResponse {}

struct GuildRejectAllMembersRequest {} (path = "GuildRejectAllMembersUrl")

struct GuildRejectAllMembersResponse {}

struct GuildKickMemberRequest {
  1: required string gamerId
  2: optional string presetMessageId
  4: optional string customMessageBody
} (path = "GuildKickMemberUrl")

struct GuildKickMemberResponse {}

struct GuildEditMemberTypeRequest {
  1: required string gamerId
  2: required guilds.GuildMemberType memberType
} (path = "GuildEditMemberTypeUrl")

struct GuildEditMemberTypeResponse {}

struct GuildChatPostRequest {
  1: required string message
  2: required string clientGuid
} (path = "GuildChatPostUrl")

struct GuildChatPostResponse {}
