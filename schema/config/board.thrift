namespace csharp QV.Config

struct Board {
  2: required i32 columns
  3: required i32 rows
  4: required bool allowReciprocalMoves = false
  5: required i32 minMovesForNewBoard = 1
  6: required double hintTime
  7: required bool allowNonmatchingMoves = false
  8: required bool allowSweepMoves = false
  10: required i32 matchTilesMin
  11: required i32 matchComboMin
  15: required double matchTilesMultiplier
  16: required double matchComboMultiplier
  30: required list<double> extraTimes
  31: required list<i32> affinityPercentages
  32: required double timeoutGracePeriod
  43: required double matchTeamUpMultiplier
  46: required list<string> bonusShuffleGemIds
  50: required list<string> comboTexts
  51: required double comboModifier = 1.0
  60: required string defaultGemFamilyId
  61: required string defaultGemPackAsset
  62: optional CollapseMode collapseMode
  63: optional i32 collapseRank
  65: optional i32 minimumCollapseLength
  66: required string collapseSearchShapeId
  67: optional bool upgradeInPlace
  68: optional double delayBetweenCollapse
  69: optional double collapseDuration
  70: optional list<string> calloutVfx
  71: optional list<string> collapsableSkillTypes
}

enum CollapseMode {
  Classic = 0
  Auto = 1
  TapToCrush = 2
}

struct BoardCoordinate {
  1: required i32 x
  2: required i32 y
}

struct BoardShape {
  1: required string BoardShapeID
  2: required BoardCoordinate pivot
  3: required list<BoardCoordinate> coords
}
