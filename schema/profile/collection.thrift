namespace csharp QV.Profile

include "../config/common.thrift"

struct Hero {
  1: required string heroId
  2: required string configHeroId
  3: required i32 xp
  4: required i32 level
  5: required common.DateTimeUTC acquired
  6: required i32 awakeningLevel
  7: optional string skin
}

struct Relic {
  1: required string relicId
  2: required string configRelicId
  3: required i32 xp
  4: required i32 level
  5: required common.DateTimeUTC acquired
}

struct Skin {
  1: required string skinId
  2: required common.DateTimeUTC acquired
}

struct Team {
  1: required i32 teamIndex
  6: optional i32 groupIndex
  2: required string display
  3: required list<string> heroIds
  4: required list<string> relicIds
  7: optional i32 gambitId
  5: optional set<string> lastUsedSituations
}

struct TeamGroup {
  1: required string display
  2: required list<Team> teams
  3: required set<string> lastUsedSituations
}
