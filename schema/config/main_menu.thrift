namespace csharp QV.Config

include "events.thrift"
include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct MainMenuBanner {
  1: required string mainMenuBannerId
  11: required i32 displayOrder
  20: required string assetId
  21: required list<string> templateIds
  22: optional list<templates.TemplatePrefetch> templatePrefetch
  25: optional gates.Gate2 gate2
  52: required bool offerSingleStep
}

struct MainMenuBadgingCriteria {
  12: optional list<string> inboxCampaignIds
  13: optional list<string> storeIds
}

struct MainMenuSection {
  1: required string mainMenuSectionId
  10: required texts.LocalizedString display
  11: required i32 displayOrder
  20: required string assetId
  21: required list<string> templateIds
  22: optional list<templates.TemplatePrefetch> templatePrefetch
  32: optional gates.Gate2 gate2
}

struct MainMenuStoreLink {
  1: required string storeId
  3: required texts.LocalizedString display
  10: required string assetId
  11: required i32 displayOrder
  13: required bool disabled
  21: required list<string> templateIds
  22: optional list<templates.TemplatePrefetch> templatePrefetch
}

struct MainMenuLink {
  1: required string mainMenuLinkId
  10: required i32 displayOrder
  12: required events.ShowCondition showCondition
  20: required string prefabAssetId
  21: required list<string> prefabTemplateIds
  22: optional list<templates.TemplatePrefetch> prefabTemplatePrefetch
}

struct DownloadableScene {
  1: required string downloadableSceneID
  10: required string assetId
  11: required list<string> templateIds
  12: optional list<templates.TemplatePrefetch> templatePrefetch
  13: required bool scrollable
  20: required bool showHud
  21: required bool showTab
  22: required bool showNav
  23: required texts.LocalizedString title
  24: required texts.LocalizedString subtitle
  25: required list<string> currencyIds
  26: optional string infoSceneLocation
}
