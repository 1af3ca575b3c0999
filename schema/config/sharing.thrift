namespace csharp QV.Config

include "gates.thrift"
include "texts.thrift"

struct ShareSheetSettings {
  10: required string nonameSubjectId
  11: required string nonameBodyId
  12: required string usernameSubjectId
  13: required string usernameBodyId
  14: required string guildSubjectId
  15: required string guildBodyId
  20: required string iosUrl
  21: required string androidUrl
  22: required string socialLinkiOSId
  23: required string socialLinkAndroidId
  30: required string pickerTitleId
  31: required bool showShareLinksOnMainMenu
}

struct ShareText {
  1: required string shareTextId
  2: required texts.LocalizedString display
}

struct SocialLink {
  1: required string socialLinkId
  9: required texts.LocalizedString display
  11: required i32 displayOrder
  12: required string url
  13: required string imageAssetId
  14: required bool hideInUi
  15: required bool hideAfterClaim
  20: required string currencyId
  21: required i32 currencyAmount
}

struct TheQuorvikSettings {
  10: required string profilesLinkUrl
  11: required string conversationGuildUrl
  12: required string conversation1to1Url
  13: required string iosAppStoreUrl
  14: required string androidAppStoreUrl
  15: required string iosWebUrl
  16: required string androidWebUrl
  17: required bool hideAllButtons
  20: required string popupLinkQuorvik
  21: required string popupLinkQuorvikGuildChat
  22: required string popupLinkQuorvikOneToOneChat
}

struct DeepLinkWhitelistEntry {
  1: required string regex
  4: optional gates.Gate2 gate2
}

struct PlayerDisplaySuggest {
  1: required string display
}
