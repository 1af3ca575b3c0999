namespace csharp QV.Config

include "templates.thrift"
include "texts.thrift"

struct TutorialState {
  1: required string tutorialId
  2: required TutorialPriority priority
  3: required bool starting
  10: required string assetId
}

enum TutorialPriority {
  Hidden = 0
  Main = 1
  High = 2
  Default = 4
  Low = 8
}

struct TutorialStateTransition {
  1: required string sourceId
  2: required string destinationId
  10: required string condition
}

struct TutorialAnimatic {
  1: required string animaticId
  2: required string groupId
  10: required string assetId
  14: required string animation
  15: required texts.LocalizedString titleText
  16: required texts.LocalizedString bodyText
  17: required texts.LocalizedString listText
  20: optional string overlayAssetId
  21: optional list<string> overlayTemplateIds
  22: optional list<templates.TemplatePrefetch> overlayTemplatePrefetch
}

struct TutorialOverrides {
  10: required string battle1Mission
  11: required string battle2Mission
  12: required string battle3Mission
  22: required string battle4Mission
  13: required string nameMission
  14: required string notificationMission
  15: required string ratingMission
  16: required string addFriendMission
  17: required string ratingHintId
  18: required string notificationHintId
  19: required string heroDetailsMission
  20: required string xpCard
  21: required list<string> tutorialGachaOfferIds
  23: optional string tutorialGemCrushGemIds
  50: required double tutorialBoardHintTime
  51: required list<double> tutorialBoardExtraTimes
  52: optional list<OldGemType> oldTutorialBoardBonusShuffleGems
  53: required i32 tutorialBoardMinMovesForNewBoard
  54: required list<string> tutorialBoardBonusShuffleGemIds
  60: required i32 tutorialLeaderSelectRarity
  61: required string notificationPromptId
  62: required string notificationReturningPlayerPromptId
  70: required string linkAccountMission
  71: required string linkAccountHintId
  72: required string linkGooglePlayPromptId
  80: required string guildMission
}

enum OldGemType {
  Basic = 0
  A = 1
  B = 2
  C = 3
  D = 4
}
