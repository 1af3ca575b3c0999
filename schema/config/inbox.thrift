namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct InboxCampaign {
  1: required string inboxCampaignId
  70: optional texts.LocalizedString display
  71: optional string iconAssetId
  72: optional i32 showOrder
  73: required string gachaRevealFXAssetId
  74: optional string gachaBoxRevealFXAssetId
  75: optional texts.LocalizedString redeemMessage
  76: optional string showFXAssetId
  77: optional list<string> showFXTemplateIds
  78: optional list<templates.TemplatePrefetch> showFXTemplatePrefetch
  80: optional string showAssetId
  81: optional list<string> showTemplateIds
  82: optional list<templates.TemplatePrefetch> showTemplatePrefetch
  16: required i32 recapSeconds
  32: required i32 claimIntervalMinutes
  33: optional i32 totalClaims
  34: optional common.DateTimeUTC claimStartTime
  35: optional bool autoAdvance
  40: required i32 displayOrder
  41: required string assetId
  42: required list<string> templateIds
  43: optional list<templates.TemplatePrefetch> templatePrefetch
  44: optional bool hideFromInbox
  45: optional common.BadgeType badgeType
  50: required string modalAssetId
  51: required list<string> modalTemplateIds
  52: optional list<templates.TemplatePrefetch> modalTemplatePrefetch
  24: optional gates.Gate2 gate2
}

struct InboxCampaignOffer {
  1: required string offerId
  30: required string iapProductId
  31: required string currencyId
  32: required i32 currencyCost
  40: required string inboxCampaignId
  41: required texts.LocalizedString display
  42: required texts.LocalizedString details
  43: optional string packImageAssetId
  44: optional string buySceneId
  50: required bool disabled
  67: optional gates.Gate2 gate2
}

struct InboxMessageLayout {
  1: required string id
  2: required string claimButtonAssetId
  3: required texts.LocalizedString buttonText
  4: required string sceneLocation
  5: required bool showCloseButton
}

struct MessageCenterSettings {
  1: required bool enabled
  2: required texts.LocalizedString sectionDisplay
  3: required string sectionBannerPrefabId
  4: optional list<string> newsRecipes
  7: optional list<string> messageItems
}

struct AdminGiftMessage {
  1: required string adminGiftMessageId
  4: required texts.LocalizedString title
  5: required texts.LocalizedString body
  6: required i32 priority
  7: required bool openable
  8: required bool claimable
  18: optional gates.Gate2 gate2
  20: required list<string> giftMessageRewardIds
}
