namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "texts.thrift"

struct IAPProduct {
  1: required string iapProductId
  10: required string appleProductId
  11: required string googleProductId
  20: optional PurchasableOffer offer
}

struct PurchasableOffer {
  10: required PurchasableOfferType offerType
  11: required string offerId
}

enum PurchasableOfferType {
  Gacha = 0
  Card = 1
  LegacyStoreProduct = 2
  Subscription = 3
  InboxCampaign = 4
  Gem = 5
  GemPass = 6
}

struct CardOffer {
  1: required string cardOfferId
  10: required string currencyId
  11: required i32 currencyCost
  20: required string unlockCardOfferId
  22: required i32 maxInventory
  24: required i32 displayOrder
  27: required bool doesNotRestock
  32: required texts.LocalizedString name
  33: required texts.LocalizedString description
  34: optional bool displayRewardsReceived
  35: optional bool displayPrePurchaseDialog
  36: optional common.BadgeType badgeType
  47: optional gates.Gate2 gate2
  50: required common.LootItemType productType
  51: required string productId
  52: required i32 productAmount
  60: required string iapProductId
}

struct GemOffer {
  1: required string offerId
  10: required string storeProductId
  20: optional string packImageAssetId
  37: optional gates.Gate2 gate2
}

struct GemPassOffer {
  1: required string offerId
  10: required string storeProductId
  20: optional string packImageAssetId
  37: optional gates.Gate2 gate2
}

struct LegacyStoreProductOffer {
  1: required string offerId
  10: required string storeProductId
}

struct SubscriptionOffer {
  1: required string offerId
  24: required texts.LocalizedString display
  25: required texts.LocalizedString details
  30: required string iapProductId
}
