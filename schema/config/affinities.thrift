namespace csharp QV.Config

include "common.thrift"
include "texts.thrift"

struct Affinity {
  1: required common.AffinityID affinityId
  11: required texts.LocalizedString display
  12: required string iconAssetId
  40: required string baseColorHex
  41: required string textColorHex
}

struct AffinityRelationship {
  1: required common.AffinityID attackAffinityId
  2: required common.AffinityID targetAffinityId
  10: required double damageMultiplier
}
