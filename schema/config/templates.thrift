namespace csharp QV.Config

include "gates.thrift"

struct TemplateReplacement {
  1: optional string templateId
  2: required string symbolId
  10: required string replacement
  11: optional list<string> listReplacement
  12: optional list<list<string>> formatStringValues
}

struct TemplatePrefab {
  1: optional string templatePrefabId
  10: required string assetId
  11: required list<string> templateIds
  12: optional list<TemplatePrefetch> templatePrefetch
  31: optional gates.Gate2 gate2
}

struct TemplatePrefetch {
  1: required TemplateSymbolType type
  2: required string id
}

enum TemplateSymbolType {
  HeroCard = 0
  CatalystCard = 1
  CurrencyCard = 2
  HeroSkeleton = 3
  CurrencyIconSmall = 4
  CurrencyIconLarge = 5
  FontMaterial = 6
  Prefab = 7
  Sprite = 8
  Skeleton = 9
  Store = 10
  PopupMessage = 11
  DungeonQuest = 12
  AllyMission = 13
  GachaOffer = 14
  Leaderboard = 15
  CurrencyText = 16
  Event = 17
  Transform = 18
  String = 19
  URL = 20
  Color = 21
  Flag = 22
  AsyncSprite = 40
  RaidBoss = 41
  HeroPortrait = 42
  AsyncCurrencyIconSmall = 43
  AsyncCurrencyIconLarge = 44
  TemplatePrefab = 45
  TemplatePrefabList = 46
  HeroSkeletonAndAmbientFX = 47
  GuildLeaderboard = 50
  GiftCard = 51
  CardOffer = 52
  IAPProduct = 53
  GuildWarActivity = 54
  FontGradient = 55
  GuildWarMatch = 56
  DateTime = 57
  Number = 58
  RelicCard = 59
  ScrollCard = 60
  SubscriptionOffer = 61
  World = 62
  CraftingRecipe = 63
  InboxCampaign = 64
  GenericCard = 65
  CrateCard = 66
  EventList = 67
  EventPhases = 68
  DownloadableScene = 69
  Pvp = 70
  StoreFront = 71
  LegacyIapGemsOffer = 72
  Offer = 73
  ShowcaseList = 74
  LootBox = 75
  LootBoxGroup = 76
  CostCurrencyImageOffer = 77
  CostCurrencyImageLargeOffer = 78
  CraftingRecipeList = 79
  ShowCondition = 80
  InboxCampaignClaimIndexList = 81
  SceneLocation = 82
  Mission = 83
  Region = 84
  InboxCampaignCard = 85
  Quest = 86
  QuestList = 87
  StoreFrontGatedPrefetch = 88
  TemplatePrefabIDList = 89
  Gates = 90
  GatesList = 91
  SkinCard = 92
  StringPrimitive = 93
  SocialLink = 94
  SceneAnchor = 95
  Float = 96
  Dynamic = 97
  Unused07 = 98
  Unused08 = 99
  Unused09 = 100
  Unused10 = 101
}
