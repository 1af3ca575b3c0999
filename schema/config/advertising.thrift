namespace csharp QV.Config

include "gates.thrift"

struct AdProviderSettings {
  10: required AdProviderType type
  11: required bool enabled
  12: required i32 priority
  13: required i32 waitTimeoutSeconds
  14: required bool iosPreloadInitialAd
  15: required bool iosPreloadNextAd
  16: required bool androidPreloadInitialAd
  17: required bool androidPreloadNextAd
}

enum AdProviderType {
  EngineAds = 1
  AdMediation = 2
  Unused01 = 3
  Unused02 = 4
  Unused03 = 5
}

struct AdUnit {
  1: required string AdUnitId
  2: required string mediationAdUnitId
  11: optional gates.Gate2 gate2
}

struct AnalyticsSettings {
  10: required string facebookSocialLinkId
  11: required string gemsSpendCurrencyId
  12: optional map<string, i32> missionMilestones  // the numbers of missions that other companies know as milestones
}
