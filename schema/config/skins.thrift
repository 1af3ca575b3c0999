namespace csharp QV.Config

include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct Skin {
  1: required string skinId
  2: required list<string> heroIds
  3: required string heroAssetId
  4: required string cardFxId
  10: required texts.LocalizedString display
  11: required texts.LocalizedString description
  12: required string gachaRevealFXAssetId
  13: optional string gachaBoxRevealFXAssetId
  14: required i32 displayOrder
  16: required i32 gradeId
  17: required string frameTypeId
  18: optional bool hideInUi
  20: optional string shardCatalystId
  21: optional i32 shardCatalystAmount
  22: optional string craftingRecipeId
  30: required string dustCurrencyId
  31: required i32 dustAmount
  32: required i32 shardDustAmount
  40: required string autoDustAssetId
  41: required list<string> autoDustTemplateIds
  42: optional list<templates.TemplatePrefetch> autoDustTemplatePrefetch
  50: required string detailsAssetId
  51: required list<string> detailsTemplateIds
  52: optional list<templates.TemplatePrefetch> detailsTemplatePrefetch
  53: optional string animatedHeroTemplatePrefabId
  55: optional string infoSceneLocation
  60: optional string equipFxAssetId
  61: optional list<string> equipFxTemplateIds
  62: optional list<templates.TemplatePrefetch> equipFxTemplatePrefetch
}

struct SkinSettings {
  10: required texts.LocalizedString defaultSkinName
  11: required texts.LocalizedString defaultSkinDescription
  12: required string defaultSkinDetailsAssetId
  13: required string defaultSkinFrameTypeId
  14: required i32 defaultSkinGradeId
  15: required string defaultSkinEquipFxAssetId
  16: required bool showCraftableSkinFilter
  17: optional string defaultInfoSceneLocation
  21: optional gates.Gate2 skinGate
}

struct Grade {
  1: required i32 gradeId
  2: required texts.LocalizedString display
  5: required string gradeAssetId
  6: required string gradeWithBackgroundAssetId
  7: required string gradeAndRarityAssetId
  8: required string gradeFrameAssetId
}

struct FrameType {
  1: required string frameTypeId
  2: optional string leftIcon
  3: optional string rightIcon
  4: required FrameOptions frameOption
}

enum FrameOptions {
  Regular = 0
  Shard = 1
}

struct CardFx {
  1: required string cardFxId
  2: required string assetId
  3: required bool isAvatarFx
  4: required bool isFrameFx
}
