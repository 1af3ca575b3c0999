namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct GachaOffer {
  1: required string gachaOfferId
  10: required string currencyId
  11: required i32 currencyCost
  22: required i32 maxSpins
  23: required i32 maxBatch
  24: required i32 displayOrder
  25: optional string infoSceneLocation
  28: optional common.BadgeType badgeType
  52: optional string lootBoxId
  53: optional i32 totalLootBoxDraws
  56: optional list<i32> lootBoxDraws
  54: optional list<string> lootBoxGroups
  55: optional string lootTableGroupId
  26: required list<string> gachaPackIds
  27: required list<i32> gachaPackSpins
  29: required bool doesNotRestock
  32: required texts.LocalizedString name
  33: required texts.LocalizedString description
  34: optional texts.LocalizedString topRewardsDisplay
  36: required bool glow
  42: required list<string> showcaseIds
  43: required string detailBannerAssetId
  45: required GachaOfferShowcaseType showcaseType
  50: required string bannerColorHex
  57: required texts.LocalizedString bannerText
  60: required list<string> templateIds
  61: optional list<templates.TemplatePrefetch> templatePrefetch
  70: required string iapProductId
  75: optional GachaRevealType gachaRevealType
  76: optional string gachaEnvironmentAssetId
  77: optional string packAssetId
  78: optional string animAssetId
  79: optional string modernRevealFxAssetId
  80: optional string unlockGachaOfferId
  81: optional string linkedGachaOfferId
  92: optional gates.Gate2 gate2
  100: optional string boxButtonsAssetId
  101: optional list<string> boxButtonsTemplateIds
  102: optional list<templates.TemplatePrefetch> boxButtonsTemplatePrefetch
}

enum GachaOfferShowcaseType {
  Random = 0
  Fixed = 1
  FirstFixed = 2
}

enum GachaRevealType {
  Classic = 0
  Modern = 1
}

struct GachaPack {
  1: required string gachaPackId
  2: required string assetId
  3: required string assetForAnimId
}

struct Showcase {
  1: required string showcaseId
  2: optional ShowcaseHeroMode heroMode
  3: optional bool fadeTransition
  10: required list<string> heroIds
  11: optional string templatePrefabId
  22: optional texts.LocalizedString messageTitle
  23: optional texts.LocalizedString messageBody
}

enum ShowcaseHeroMode {
  Classic = 0
  Animated = 1
  Hide = 2
}

struct GachaFeaturedItem {
  1: required string offerId
  2: required common.LootItemType itemType
  3: required list<string> itemIds
  4: optional i32 priority
}

struct LootBox {
  1: required string lootBoxId
  2: required string prereqLootBoxId
  3: required texts.LocalizedString display
  10: required LootBoxType boxType
  11: required i32 guildMemberPurchaseLimit
  12: required string assetForAnimId
  20: required string skipBoxPopupId
  21: required string completedBoxPopupId
  22: required string summaryFooterPrefabId
  23: required texts.LocalizedString summaryHeaderText
}

enum LootBoxType {
  Solo = 0
  Guild = 1
}

struct LootBoxGroup {
  1: required string lootBoxGroupId
  10: required texts.LocalizedString display
  11: required string iconAssetId
  12: required i32 displayOrder
  13: required LootBoxGroupSummaryDisplayType displayType
  14: required string summaryHeaderPrefabId
  20: required string revealFXAssetId
}

enum LootBoxGroupSummaryDisplayType {
  Small = 0
  Medium = 1
}
