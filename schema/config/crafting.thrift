namespace csharp QV.Config

include "common.thrift"
include "gates.thrift"
include "texts.thrift"

struct CraftingRecipe {
  1: optional string craftingRecipeId
  10: required texts.LocalizedString display
  11: required texts.LocalizedString description
  12: required CraftingRecipeType craftingRecipeType
  29: optional gates.Gate2 gate2
  30: required texts.LocalizedString resultTitle
  31: required texts.LocalizedString resultBody
  32: required texts.LocalizedString resultButton
  40: required list<common.LootItemType> ingredientTypes
  41: required list<string> ingredientIds
  43: required list<i64> ingredientAmounts
  50: required list<common.LootItemType> highlightedTypes
  51: required list<string> highlightedIds
  53: required list<i64> highlightedAmounts
  55: optional common.LootItemType primaryType
  56: optional string primaryIngredientId
  57: optional string primaryResultId
  58: optional bool primaryRetainsAwakening
  63: optional CraftingRecipePopup popup
}

enum CraftingRecipeType {
  AwardFromInventory = 0
  ConsumeOnce = 1
  ConsumeMany = 2
  AwardFromHistory = 3
}

enum CraftingRecipePopup {
  DefaultPopup = 0
  NoPopup = 1
}

struct CraftingRecipeAlternative {
  1: required string craftingRecipeId
  11: required common.LootItemType ingredientType
  12: required string ingredientId
  13: required list<string> alternativeIds
}

struct CraftingRecipeSettings {
  1: required string fakeCraftingRecipe
}
