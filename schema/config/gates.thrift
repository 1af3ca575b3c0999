namespace csharp QV.Config

include "events.thrift"
include "guilds.thrift"

// A condition under which content is shown or unlocked. Exactly one member is set.
union Gate2 {
  20: OperatorGate operator
  25: WhenGate when_
  3: DisabledGate disabled
  4: NoOpGate noOp
  5: RankGate rank
  7: QuestGate quest
  8: InGuildGate inGuild
  9: GuildRolesGate guildRoles
  10: VipSubscriptionGate vipSubscription
  11: QuorvikLinkedGate quorvikLinked
  12: EventGate event
  13: CraftingRecipeGate craftingRecipe
  14: InboxCampaignGate inboxCampaign
  15: CurrencyGate currency
  16: CatalystGate catalyst
  17: ScrollGate scroll
  18: GiftGate gift
  22: HeroGate hero
  23: RelicGate relic
  24: OwnedHeroGate ownedHero
  27: TestBucketGate testBucket
  28: ClientVersionGate clientVersion
  26: LanguageGate language
  29: SkinGate skin
  30: GlobalCurrencyGate globalCurrency
  31: GuildCurrencyGate guildCurrency
  33: AdvertisingIdGate advertisingId
  34: IncentivizedAdGate incentivizedAd
  32: PlatformGate platform
  35: OriginatingStoreGate originatingStore
}

struct OperatorGate {
  1: required GateOp op
  2: required list<Gate2> gates
}

enum GateOp {
  AND = 1
  OR = 2
  NOT = 3
  IF = 4
}

struct WhenGate {
  1: required Gate2 gate
  2: required string version
  3: required ComparisonOperator versionComparisonOperator
}

enum ComparisonOperator {
  LessThan = 0
  LessThanOrEqual = 1
  Equal = 2
  GreaterThan = 3
  GreaterThanOrEqual = 4
}

struct DisabledGate {}

struct NoOpGate {}

struct InGuildGate {}

struct QuorvikLinkedGate {}

struct IncentivizedAdGate {}

// Ranks and levels count from 1; 0 or less means no limit.
struct RankGate {
  1: optional i32 show
  2: optional i32 unlock
  3: optional i32 hide
}

struct VipSubscriptionGate {
  4: required VipStatus status
  1: optional i32 show
  2: optional i32 unlock
  3: optional i32 hide
}

enum VipStatus {
  Active = 0
  NotActive = 1
  Either = 2
}

struct GuildRolesGate {
  1: required list<guilds.GuildMemberType> role
}

struct CraftingRecipeGate {
  1: required list<string> id
  2: required CraftingRecipeGateMode mode
}

enum CraftingRecipeGateMode {
  Craftable = 0
  NotCraftable = 1
  Crafted = 2
  NotCrafted = 3
  Available = 4
  NotAvailable = 5
}

struct InboxCampaignGate {
  1: required list<string> id
  2: required InboxCampaignGateMode mode
}

enum InboxCampaignGateMode {
  Active = 0
  NotActive = 1
  Claimable = 2
  Claimed = 3
  InRecap = 4
  Finished = 5
}

struct QuestGate {
  1: required list<string> id
  2: required QuestGateMode mode
}

enum QuestGateMode {
  Active = 0
  NotActive = 1
  Completed = 2
  NotCompleted = 3
}

struct CatalystGate {
  1: required list<string> id
  2: optional i64 min = 1
  3: optional i64 max
}

struct GiftGate {
  1: required list<string> id
  2: optional i64 min = 1
  3: optional i64 max
}

struct ScrollGate {
  1: required list<string> id
  2: optional i64 min = 1
  3: optional i64 max
}

struct CurrencyGate {
  1: required list<string> id
  2: optional i64 min
  3: optional i64 max
}

struct GlobalCurrencyGate {
  1: required list<string> id
  2: optional i64 min
  3: optional i64 max
}

struct GuildCurrencyGate {
  1: required list<string> id
  2: optional i64 min
  3: optional i64 max
}

struct HeroGate {
  1: required list<string> id
  2: optional i32 minXP
  3: optional i32 maxXP
  4: optional i32 minLevel
  5: optional i32 maxLevel
  6: optional i32 minAwakeningLevel
  7: optional i32 maxAwakeningLevel
  8: optional i32 minCopies = 1
  9: optional i32 maxCopies
}

struct RelicGate {
  1: required list<string> id
  2: optional i32 minXP
  3: optional i32 maxXP
  4: optional i32 minLevel
  5: optional i32 maxLevel
  6: optional i32 minCopies = 1
  7: optional i32 maxCopies
}

struct OwnedHeroGate {
  1: required list<string> id
}

struct SkinGate {
  1: required list<string> id
}

struct AdvertisingIdGate {
  1: required AdvertisingIdCondition condition
}

enum AdvertisingIdCondition {
  OptedIn = 0
  PromptAvailable = 1
}

struct ClientVersionGate {
  1: optional string lt
  2: optional string gte
}

struct PlatformGate {
  1: required ClientPlatform platform
  2: optional string lt
  3: optional string gte
}

enum ClientPlatform {
  iOS = 0
  Android = 1
}

struct LanguageGate {
  1: required list<string> lang
}

struct OriginatingStoreGate {
  1: required ClientOriginatingStore store
}

enum ClientOriginatingStore {
  Apple = 0
  Google = 1
  Flexion = 2
  Amazon = 3
  Samsung = 4
  Huawei = 5
  Apt = 6
  Onestore = 7
  Xiaomi = 8
}

struct TestBucketGate {
  1: required list<string> id
}

struct EventGate {
  1: required list<string> id
  2: required events.EventPhases phases
}

struct TestGate {
  1: required string gates
  2: required bool result
  5: required bool resultServer
  4: required bool forUnlock
}
