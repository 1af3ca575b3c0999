namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct Crate {
  1: required string crateID
  10: required texts.LocalizedString display
  11: required string iconAssetId
  13: required i32 displayOrder
  14: required i32 rarityId
  15: required string gachaRevealFXAssetId
  16: optional texts.LocalizedString redeemMessage
  17: optional string gachaBoxRevealFXAssetId
  18: required string redeemFXAssetId
}

struct Gift {
  1: required string giftId
  10: required texts.LocalizedString display
  11: required string iconAssetId
  12: required texts.LocalizedString description
  13: required i32 displayOrder
  14: required i32 minRarityId
  15: required i32 maxRarityId
  30: required string gachaRevealFXAssetId
  31: optional string gachaBoxRevealFXAssetId
  55: optional gates.Gate2 gate2
}

struct ExperiencePotion {
  1: required string currencyId
  10: required i32 xpAmount
  11: required common.AffinityID affinityId
  12: required i32 xpAffinityAmount
}

struct Catalyst {
  1: required string catalystId
  15: required texts.LocalizedString display
  11: required string iconAssetId
  13: required i32 displayOrder
  14: required i32 rarityId
  30: required string gachaRevealFXAssetId
  31: optional string gachaBoxRevealFXAssetId
  24: required string craftAssetId
  25: required list<string> craftTemplateIds
  26: optional list<templates.TemplatePrefetch> craftTemplatePrefetch
  16: optional i32 gradeId
  17: optional string frameTypeId
  33: optional texts.LocalizedString details
  34: optional string craftingRecipeId
  35: optional list<string> catalystTemplatePrefabIds
  45: optional string skinId
}

struct GuildBoundItem {}

struct WhereToFindSettings {
  1: required string whereToFindStore
  2: required texts.LocalizedString catalystCraftingResultTitle
  3: required texts.LocalizedString catalystCraftingResultBody
  4: required texts.LocalizedString catalystCraftingResultButton
  5: required texts.LocalizedString localizedEmptyString
}
