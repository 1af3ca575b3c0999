namespace csharp QV.Config

include "templates.thrift"

struct VipSettings {
  10: required string vipXpCurrencyId
  12: required double vipSocialRestingImproveScale
  13: required double vipRaidBossShareCooldownImproveScale
  20: required string vipActivePrefabId
  21: required string vipNonActivePrefabId
  22: required string vipBenefitsListAssetId
  23: required string vipTextColorHex
  24: required string inboxActivatePrefab
  25: required string inboxLapsedPrefab
  30: required string vipExclusiveModalPrefab
  31: required string vipLevelUpModalPrefab
  32: required string vipActivatedModalPrefab
  33: required string vipTrialModalPrefab
  34: optional string vipLowLevelModalPrefab
  50: required bool hideVipUI
  51: required string subscriptionMultiGamerPopup
}

struct VipLevelCurve {
  1: required i32 level
  2: required i32 xp
  3: optional i32 additionalTeams
  4: optional i32 additionalGroups
}

struct VipBenefitDisplay {
  1: required string vipBenefitDisplayId
  2: required i32 vipLevel
  10: required list<string> templateIds
  11: optional list<templates.TemplatePrefetch> templatePrefetch
}

struct VipPrefab {
  1: required string vipPrefabId
  10: required string assetId
  11: required list<string> templateIds
  12: optional list<templates.TemplatePrefetch> templatePrefetch
}

struct VipTier {}
