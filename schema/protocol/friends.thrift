namespace csharp QV.Protocol

include "../profile/social.thrift"

const string PollSocialDataUrl = "socialdata/poll"
const string FetchStrangersUrl = "strangers/fetch"
const string ThankFriendUrl = "friend/thank"
const string InviteFriendUrl = "friend/invite"
const string AcceptFriendUrl = "friend/accept"
const string RejectFriendUrl = "friend/reject"
const string RejectAllFriendsUrl = "friend/rejectall"
const string RemoveFriendUrl = "friend/remove"
const string SendGiftsUrl = "gifts/send"
const string AutomaticSendGiftsUrl = "gifts/automaticsend"
const string ClaimSocialLinkUrl = "sociallinks/claim"

struct PollSocialDataRequest {
  1: optional map<string, string> socialPollTags
} (path = "PollSocialDataUrl")

struct PollSocialDataResponse {}

struct FetchStrangersRequest {
  1: required string missionId
} (path = "FetchStrangersUrl")

struct FetchStrangersResponse {
  1: required list<social.SocialBasicInfo> strangers
}

struct ThankFriendRequest {
  1: required string missionInstanceId
} (path = "ThankFriendUrl")

struct ThankFriendResponse {}

struct InviteFriendRequest {
  1: required string gamerId
} (path = "InviteFriendUrl")

struct InviteFriendResponse {}

struct AcceptFriendRequest {
  1: required string gamerId
} (path = "AcceptFriendUrl")

struct AcceptFriendResponse {}

struct RejectFriendRequest {
  1: required string gamerId
} (path = "RejectFriendUrl")

struct RejectFriendResponse {}

struct RejectAllFriendsRequest {} (path = "RejectAllFriendsUrl")

struct RejectAllFriendsResponse {}

struct RemoveFriendRequest {
  1: required string gamerId
} (path = "RemoveFriendUrl")

struct RemoveFriendResponse {}

struct SendGiftsRequest {
  1: required string giftId
  2: required map<string, i32> recipients
} (path = "SendGiftsUrl")

struct SendGiftsResponse {}

struct AutomaticSendGiftsRequest {} (path = "AutomaticSendGiftsUrl")

struct AutomaticSendGiftsResponse {}

struct ClaimSocialLinkRequest {
  1: required string socialLinkId
} (path = "ClaimSocialLinkUrl")

struct ClaimSocialLinkResponse {}
