namespace csharp QV.Config

include "common.thrift"
include "texts.thrift"

struct AttackVFX {
  1: required string attackVfxId
  2: required string assetId
}

struct CalloutVFX {
  1: required string calloutVfxId
  2: required string calloutCategoryId
  10: required i32 count
  11: required string vfx
}

struct FlyoffFormat {
  1: required string flyoffFormatId
  2: required string flyoffStyleId
  3: required i32 priority
  10: required texts.LocalizedString formatString
  11: optional string animationAssetId
  20: required common.AffinityID heroAffinity
  21: required common.AffinityID targetAffinity
  23: required bool blocked
  24: required bool evaded
  25: required bool defended
  30: optional i64 rangeMin
  31: optional i64 rangeMax
  32: optional double rangeMinAsDouble
  33: optional double rangeMaxAsDouble
}
