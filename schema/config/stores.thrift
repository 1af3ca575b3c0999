namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct Store {
  1: required string storeId
  2: required list<string> currencyIds
  14: required texts.LocalizedString display
  17: optional gates.Gate2 gate2
  20: required double restockTimerMinutes
  21: required string restockCurrencyId
  22: required i32 restockCurrencyAmount
  32: required texts.LocalizedString unaffordableMessage
  33: optional texts.LocalizedString outOfStockMessage
  50: required string assetId
  51: required list<string> templateIds
  52: optional list<templates.TemplatePrefetch> templatePrefetch
  53: optional bool excludeFromWhereToFind
}

struct StoreInventoryItem {
  1: required string storeId
  2: required OfferType offerType
  3: required string offerId
  7: required i32 displayOrder
  8: required texts.LocalizedString display
  10: optional bool inlinePurchase
  11: optional bool ignoreStockHide
  12: optional bool hideSoldOut
  13: optional bool incentivizedAd
  20: optional string assetId
  21: optional list<string> templateIds
  22: optional list<templates.TemplatePrefetch> templatePrefetch
  32: optional gates.Gate2 gate2
}

enum OfferType {
  Gacha = 0
  Card = 1
  LegacyStoreProduct = 2
  Subscription = 3
  InboxCampaign = 4
  Gem = 5
  GemPass = 6
}

struct StoreProduct {
  1: required string storeProductId
  10: required common.LootItemType itemType
  11: required string itemId
  12: required i32 amount
  14: required i32 displayOrder
  18: required texts.LocalizedString details
  20: required StoreProductBillingType billingType
  21: required string billingCurrencyId
  22: required i32 billingPrice
  23: required string assetId
  30: required bool recurring
  31: required i32 recurringSeconds
  32: required i32 recurringCount
  33: required i32 recurringRecapSeconds
  40: required bool disabled
  42: required texts.LocalizedString recurringGiftDisplay
  50: required string storeProductAssetId
  51: required list<string> storeProductTemplateIds
  52: optional list<templates.TemplatePrefetch> storeProductTemplatePrefetch
  63: required texts.LocalizedString title
  67: required texts.LocalizedString display
  70: required string iapProductId
}

enum StoreProductBillingType {
  Vendor = 0
  Currency = 1
}

struct StoreSettings {
  10: required string staminaStore
  11: required string gemsStore
  12: required string battleGemsStore
  20: optional texts.LocalizedString velkaInboxMessageTitle
  21: optional texts.LocalizedString velkaInboxMessageBody
}

struct VendorProduct {
  1: required string storeProductId
  10: required string appleProductId
  11: required string googleProductId
}
