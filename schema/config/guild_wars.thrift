namespace csharp QV.Config

include "events.thrift"
include "templates.thrift"
include "texts.thrift"

struct GuildWarActivity {
  1: required string guildWarActivityId
  10: required i32 displayOrder
  11: required texts.LocalizedString display
  16: required bool hideChatButton
  22: optional string infoSceneLocation
  12: required string totemAssetId
  18: required list<string> totemTemplateIds
  19: optional list<templates.TemplatePrefetch> totemTemplatePrefetch
  15: required string widgetsHeaderAssetId
  13: required list<string> widgetsHeaderTemplateIds
  14: optional list<templates.TemplatePrefetch> widgetsHeaderTemplatePrefetch
  20: required list<string> eventIds
  21: required events.EventPhases eventPhases
  30: required string attackImageAssetId
  31: required i32 attacksPerMatch
  34: required i32 guardianHeroesMax
  40: required list<string> environmentAssetIds
  41: required string musicAssetId
  42: required list<double> affinityPercentageInitial
  43: required list<double> affinityPercentageGeneral
  49: optional string overrideDefaultGemFamily
  50: required string guildLeaderboardId
  51: required string previousGuildWarActivityId
  52: required i32 maxInitialGuildLeaderboardScore
  70: required list<string> attackerSituationIds
  71: required list<string> defenderSituationIds
  86: required string defenderIconLeft
  87: required string defenderIconRight
  88: required string attackerIconLeft
  89: required string attackerIconRight
}
