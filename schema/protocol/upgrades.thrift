namespace csharp QV.Protocol

include "../config/common.thrift"
include "../profile/collection.thrift"

const string FusionUrl = "hero/fuse"
const string RelicFusionUrl = "relic/fuse"
const string AwakenUrl = "hero/awaken"
const string UpgradeHeroMaxUrl = "upgrades/heromax"
const string HeroBuybackUrl = "hero/buyback"
const string GroupSellHeroUrl = "hero/groupsell"
const string GroupSellRelicUrl = "relic/groupsell"
const string GroupSellScrollUrl = "scroll/groupsell"
const string AutoDustClaimUrl = "autodust/claim"
const string SpinFortunesFavorUrl = "fortunesfavor/spin"

struct FusionRequest {
  1: required string targetHeroId
  2: required list<string> materialHeroIds
  3: required map<string, i32> xpPotions
} (path = "FusionUrl")

struct FusionResponse {
  1: required collection.Hero hero
  2: optional FortunesFavorSpin fortunesFavorSpin
}

struct RelicFusionRequest {
  1: required string targetRelicID
  2: required list<string> materialRelicIDs
} (path = "RelicFusionUrl")

struct RelicFusionResponse {
  1: required collection.Relic relic
}

struct AwakenRequest {
  1: required string heroId
  2: required string materialHeroId
} (path = "AwakenUrl")

struct AwakenResponse {}

struct UpgradeHeroMaxRequest {} (path = "UpgradeHeroMaxUrl")

struct UpgradeHeroMaxResponse {}

struct HeroBuybackRequest {
  1: required string heroId
} (path = "HeroBuybackUrl")

struct HeroBuybackResponse {
  1: required string heroId
}

struct GroupSellHeroRequest {
  1: required list<string> heroIds
} (path = "GroupSellHeroUrl")

struct GroupSellHeroResponse {}

struct GroupSellRelicRequest {
  1: required list<string> relicIds
} (path = "GroupSellRelicUrl")

struct GroupSellRelicResponse {}

struct GroupSellScrollRequest {
  1: required list<string> scrollIds
  3: required list<i64> amounts
} (path = "GroupSellScrollUrl")

struct GroupSellScrollResponse {}

struct AutoDustClaimRequest {} (path = "AutoDustClaimUrl")

struct AutoDustClaimResponse {
  1: required list<AutoDustClaimResult> results
}

struct AutoDustClaimResult {
  1: required string dustedItemId
  2: required common.LootItemType dustedItemType
  3: required i64 dustedItemAmount
  10: required list<common.LootItemType> lootItemTypes
  11: required list<string> lootItemIds
  12: required list<i64> lootItemAmounts
}

struct FortunesFavorSpin {
  1: required string spinId
  2: required string heroId
  3: required list<i32> availableRewards
  4: required i32 lastSpinReward
  5: required i32 bestSpinReward
  6: required bool nextSpinAvailable
  7: optional string nextSpinCurrencyId
  8: optional i32 nextSpinCurrencyAmount
  9: required i32 spinCount
  10: required FortunesFavorSpinType spinType
  11: required string displayMessage
  12: required bool videoAvailable
}

enum FortunesFavorSpinType {
  Fusion = 0
}

struct SpinFortunesFavorRequest {
  1: required string spinId
  2: optional bool videoSpin
  3: optional bool vipSpin
} (path = "SpinFortunesFavorUrl")

struct SpinFortunesFavorResponse {
  1: required FortunesFavorSpin fortunesFavorSpin
}
