namespace csharp QV.Config

include "gates.thrift"
include "templates.thrift"
include "texts.thrift"

struct World {
  1: required string worldId
  14: required texts.LocalizedString display
  11: required i32 displayOrder
  18: optional gates.Gate2 gate2
  50: required string totemAssetId
  51: required list<string> totemTemplateIds
  52: optional list<templates.TemplatePrefetch> totemTemplatePrefetch
  60: required list<string> situationIds
  61: required list<string> displayCurrencyIds
  62: optional WorldMapType mapType
  63: optional string infoSceneLocation
}

enum WorldMapType {
  CampaignMap = 0
  RegionMap = 1
}

struct Region {
  1: required string regionId
  2: required string worldId
  13: required texts.LocalizedString display
  11: required bool startsUnlocked
  12: required i32 displayOrder
  21: required string rewardCurrencyId
  22: required i32 rewardCurrencyAmount
  30: optional string overlayAssetId
  31: optional list<string> overlayTemplateIds
  32: optional list<templates.TemplatePrefetch> overlayTemplatePrefetch
  20: required string mapAssetId
  41: optional list<string> mapTemplateIds
  42: optional list<templates.TemplatePrefetch> mapTemplatePrefetch
  43: optional string infoSceneLocation
}

struct WorldRegionsList {
  1: required string worldId
  10: required list<string> regionIds
}

struct RegionMissionsList {
  1: required string regionId
  10: required list<string> missionIds
}

struct DungeonQuest {
  1: required string dungeonQuestId
  19: required texts.LocalizedString display
  10: required i32 displayOrder
  13: required MissionAvailability availability
  44: optional gates.Gate2 gate2
  18: optional string infoSceneLocation
  17: required string assetId
  30: required list<string> templateIds
  31: optional list<templates.TemplatePrefetch> templatePrefetch
  32: required list<string> totemTemplateIds
  33: optional list<templates.TemplatePrefetch> totemTemplatePrefetch
  22: required list<string> gachaOfferIds
  24: required texts.LocalizedString rewardDisplay
  50: required string totemAssetId
  51: required string missionRowAssetId
  60: required list<string> situationIds
  61: required list<string> displayCurrencyIds
}

enum MissionAvailability {
  Sequential = 0
  All = 1
}

struct DungeonQuestMissionsList {
  1: required string dungeonQuestId
  10: required list<string> missionIds
}

struct ActivityMapBackground {
  1: required string activityMapBackgroundId
  2: required i32 displayOrder
  3: required string assetId
  4: required list<string> templateIds
  5: optional list<templates.TemplatePrefetch> templatePrefetch
  7: optional gates.Gate2 gate2
}

struct Location {
  1: required string locationId
  2: required texts.LocalizedString display
  3: required string imageAssetId
  4: required i32 displayOrder
  5: required i32 section
  10: required bool hideInUi
  11: required string analyticsLabel
}
