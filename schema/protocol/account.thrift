namespace csharp QV.Protocol

include "../config/common.thrift"
include "../profile/player.thrift"
include "../profile/rewards.thrift"
include "../profile/social.thrift"

const string PlayerDisplaySuggestUrl = "playerdisplay/suggest"
const string PlayerDisplayChangeUrl = "playerdisplay/change"
const string SearchPlayerUrl = "playerdisplay/search"
const string ProfileFetchUrl = "profile/fetch"
const string ProfileEditUrl = "profile/edit"
const string ProfileClaimRankUpUrl = "profile/claimrankup"
const string TheQuorvikProfileUrl = "thequorvik/profile"
const string DeleteAccountUrl = "compliance/deleteAccount"
const string VelkaAuthUrl = "velka/auth"
const string NewItemSeenUrl = "newitem/seen"
const string ShownHintUrl = "tutorial/shownhint"
const string ShownPopupMessageUrl = "popupmessage/shown"
const string LegalAcceptUrl = "legal/accept"
const string RegisterDeviceUrl = "device/register"

struct PlayerDisplaySuggestRequest {} (path = "PlayerDisplaySuggestUrl")

struct PlayerDisplaySuggestResponse {
  1: optional string suggestion
}

struct PlayerDisplayChangeRequest {
  1: required string display
} (path = "PlayerDisplayChangeUrl")

struct PlayerDisplayChangeResponse {}

struct SearchPlayerRequest {
  1: required string display
} (path = "SearchPlayerUrl")

struct SearchPlayerResponse {
  1: required social.SocialBasicInfo player
}

struct ProfileFetchRequest {
  1: required string gamerId
} (path = "ProfileFetchUrl")

struct ProfileFetchResponse {
  1: required player.Player player
}

struct ProfileEditRequest {
  1: required player.Bio bio
} (path = "ProfileEditUrl")

struct ProfileEditResponse {}

struct ProfileClaimRankUpRequest {} (path = "ProfileClaimRankUpUrl")

struct ProfileClaimRankUpResponse {
  1: required list<PlayerRankUp> rankUps
}

struct PlayerRankUp {
  2: required list<rewards.Reward> rewards
}

struct TheQuorvikProfileRequest {} (path = "TheQuorvikProfileUrl")

struct TheQuorvikProfileResponse {}

struct DeleteAccountRequest {} (path = "DeleteAccountUrl")

struct DeleteAccountResponse {}

struct VelkaAuthRequest {
  1: required string code (secret)
} (path = "VelkaAuthUrl")

struct VelkaAuthResponse {
  1: optional string redirectUrl
}

struct NewItemSeenRequest {
  1: required map<common.LootItemType, rewards.NewItemInfo> newItemsSeen
} (path = "NewItemSeenUrl")

struct NewItemSeenResponse {}

struct ShownHintRequest {
  1: required string hint
} (path = "ShownHintUrl")

struct ShownHintResponse {}

struct ShownPopupMessageRequest {
  1: required string popupMessageId
} (path = "ShownPopupMessageUrl")

struct ShownPopupMessageResponse {}

struct LegalAcceptRequest {
  1: optional i32 termsOfServiceVersion
  2: optional i32 privacyPolicyVersion
  3: optional bool idfaOptIn
} (path = "LegalAcceptUrl")

struct LegalAcceptResponse {}

struct RegisterDeviceRequest {
  1: optional string appleDeviceToken (secret)
  2: optional string googleRegistrationId (secret)
} (path = "RegisterDeviceUrl")

struct RegisterDeviceResponse {}
