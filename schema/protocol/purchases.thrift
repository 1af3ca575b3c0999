namespace csharp QV.Protocol

include "../config/common.thrift"
include "../config/stores.thrift"
include "../profile/rewards.thrift"

const string PurchaseIAPUrl = "store/iap"
const string PurchaseItemUrl = "iap/purchase"
const string PurchaseOfferUrl = "store/purchase"
const string ClaimPurchasedItemUrl = "iap/claim"
const string StoreBuyOfferUrl = "store/buyoffer"
const string StoreBuyOfferIAPUrl = "store/buyofferiap"
const string RestockStoreUrl = "store/restock"
const string SeenOfferUrl = "newitem/seenoffer"
const string SkipLootBoxUrl = "store/skiplootbox"
const string CrateRedeemUrl = "crate/redeem"

struct IAPPayloadGoogle {
  1: required string originalJson
  2: required string signature
}

struct IAPPayloadApple {
  1: required string receipt
  2: optional string oldReceipt
}

struct IAPPayloadEditor {
  1: required string id
}

struct PurchaseIAPRequest {
  10: optional IAPPayloadApple applePayload
  11: optional IAPPayloadGoogle googlePayload
  12: optional IAPPayloadEditor editorPayload
  20: optional string offerId
} (path = "PurchaseIAPUrl")

struct PurchaseIAPResponse {
  1: required PurchasePack pack
}

struct PurchaseItemPayloadGoogle {
  1: required string originalJson
  2: required string signature
}

struct PurchaseItemPayloadApple {
  1: required string receipt
  2: optional string oldReceipt
}

struct PurchaseItemPayloadEditor {
  1: required string storeProductId
}

struct PurchaseItemPayloadCurrency {
  1: required string storeProductId
}

struct PurchaseItemRequest {
  1: optional PurchaseItemPayloadApple applePayload
  2: optional PurchaseItemPayloadGoogle googlePayload
  3: optional PurchaseItemPayloadEditor editorPayload
  4: optional PurchaseItemPayloadCurrency currencyPayload
} (path = "PurchaseItemUrl")

struct PurchaseItemResponse {
  1: required list<rewards.Reward> rewards
}

struct PurchaseOfferRequest {
  1: required string offerId
  2: required stores.OfferType offerType
} (path = "PurchaseOfferUrl")

struct PurchaseOfferResponse {
  1: required PurchasePack pack
}

struct PurchasePack {
  1: required stores.OfferType rewardType
  2: optional list<PurchaseReward> rewards
  3: optional string gachaPackId
}

struct PurchaseReward {
  10: required common.LootItemType itemType
  11: required string itemId
  12: required i32 itemAmount
  16: optional bool highlightReward = false
  17: optional string revealFXOverride
  18: optional string lootBoxGroupId
}

struct ClaimPurchasedItemRequest {
  1: required string storeProductId
} (path = "ClaimPurchasedItemUrl")

struct ClaimPurchasedItemResponse {}

struct StoreBuyOfferRequest {
  1: required string offerId
  10: optional IAPPayloadApple applePayload
  11: optional IAPPayloadGoogle googlePayload
  12: optional IAPPayloadEditor editorPayload
} (path = "StoreBuyOfferUrl")

struct StoreBuyOfferIAPRequest {
  1: required string offerId
  10: optional IAPPayloadApple applePayload
  11: optional IAPPayloadGoogle googlePayload
  12: optional IAPPayloadEditor editorPayload
} (path = "StoreBuyOfferIAPUrl", response = "StoreBuyOfferResponse")

struct StoreBuyOfferResponse {
  1: required list<StoreOfferReward> rewards
}

struct StoreOfferReward {
  10: required rewards.Reward reward
  11: optional bool highlightReward = false
}

struct RestockStoreRequest {
  1: required string storeId
} (path = "RestockStoreUrl")

struct RestockStoreResponse {}

struct SeenOfferRequest {
  1: required set<string> seenOfferIds
} (path = "SeenOfferUrl")

struct SeenOfferResponse {}

struct SkipLootBoxRequest {
  1: required string lootBoxId
} (path = "SkipLootBoxUrl")

struct SkipLootBoxResponse {}

struct CrateRedeemRequest {} (path = "CrateRedeemUrl")

struct CrateRedeemResponse {
  10: required list<CrateResult> results
}

struct CrateResult {
  1: required string crateId
  10: required list<common.LootItemType> lootItemTypes
  11: required list<string> lootItemIds
  12: required list<i32> lootItemAmounts
}
