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
}

struct PollSocialDataResponse {}

struct FetchStrangersRequest {
  1: required string missionId
}

struct FetchStrangersResponse {
  1: required list<social.SocialBasicInfo> strangers
}

struct ThankFriendRequest {
  1: required string missionInstanceId
}

struct ThankFriendResponse {}

struct InviteFriendRequest {
  1: required string gamerId
}

struct InviteFriendResponse {}

struct AcceptFriendRequest {
  1: required string gamerId
}

struct AcceptFriendResponse {}

struct RejectFriendRequest {
  1: required string gamerId
}

struct RejectFriendResponse {}

struct RejectAllFriendsRequest {}

struct RejectAllFriendsResponse {}

struct RemoveFriendRequest {
  1: required string gamerId
}

struct RemoveFriendResponse {}

struct SendGiftsRequest {
  1: required string giftId
  2: required map<string, i32> recipients
}

struct SendGiftsResponse {}

struct AutomaticSendGiftsRequest {}

struct AutomaticSendGiftsResponse {}

struct ClaimSocialLinkRequest {
  1: required string socialLinkId
}

struct ClaimSocialLinkResponse {}
