namespace csharp QV.Server

include "../config/quests.thrift"

// What a quest counts. Clients know only the progress.
struct QuestRules {
  1: required quests.QuestType type
  2: required list<string> ids = []  // the heroes, missions, enemies or other things that count; all if empty
  3: required i32 least = 0  // the lowest level (from 1) or awakening of heroes that count
  4: required bool includesPast = false  // whether missions, stars and power-ups from before the quest count too
  5: required bool countsEachOnce = false  // whether winning the same mission again counts for nothing
}
