namespace csharp QV.Config

include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct PopupMessage {
  1: required string popupMessageId
  10: required i32 displayOrder
  11: required string assetId
  12: required list<string> templateIds
  13: optional list<templates.TemplatePrefetch> templatePrefetch
  20: required PopupMessageTriggerGroup triggerGroup
  25: required string triggerContext
  26: required bool instant
  43: optional gates.Gate2 gate2
  30: required i32 repeatSeconds
  31: required i32 maxShown
  50: required AvailableOfferType offerType
  51: required string offerId
  52: required bool offerSingleStep
  55: optional PopupMessageTheme theme
}

enum PopupMessageTriggerGroup {
  Any = 0
  StoreActivityMap = 1
  ActivityMapCampaignMapDungeonQuest = 2
  DungeonQuest = 3
  AllyMission = 4
  ActivityMapCampaignMap = 5
  ActivityMap = 6
  CampaignMap = 7
}

enum PopupMessageTheme {
  Classic = 0
  HideClose = 1
  HideBackground = 2
  HideAll = 3
}

enum AvailableOfferType {
  Nothing = 0
  GachaOffer = 1
  CardOffer = 2
  StoreProduct = 3
  InboxCampaignOffer = 4
}

struct PopupMessageSettings {
  10: required i32 globalQueueMax
  11: required i32 globalQueueCooldownSeconds
}

struct UserPrompt {
  1: required string promptId
  2: required PromptType promptType
  10: required string layoutAssetId
  16: required texts.LocalizedString title
  17: required texts.LocalizedString body
  18: required texts.LocalizedString acceptButton
  19: required texts.LocalizedString declineButton
  15: required string imageAssetId
}

enum PromptType {
  Ratings = 0
  Notifications = 1
  LinkAccount = 2
}

struct RatingSettings {
  10: required string ratingsUrl
  11: required bool showModalBeforeNative
  13: optional gates.Gate2 gate2
  14: required string userPromptId
  15: required string tutorialId
}

struct DisplayMessage {
  1: required string id
  3: required texts.LocalizedString message
}

struct PresetMessage {
  1: required string presetMessageId
  2: required texts.LocalizedString title
  3: required texts.LocalizedString body
  5: required texts.LocalizedString modalPromptTitle
}

struct Toast {
  1: required string toastId
  10: required string iconAssetId
  13: required texts.LocalizedString title
  14: required texts.LocalizedString body
}
