namespace csharp QV.Server

include "../profile/player.thrift"
include "missions.thrift"

// What the server remembers of a player and tells nobody.
// Draws for a bonus on the experience of one power-up.
struct Fortune {
  1: required string spinId
  2: required string heroId
  3: required i64 experience  // of the power-up
  4: required i32 best = 0  // the best draw so far: a place in the list of bonuses
  5: required i32 draws = 0
  6: required bool hadFreeDraw = false
}

struct Notes {
  3: required map<string, i64> invitations = {}  // invited bots, and the Unix second at which they accept
  4: required map<string, i32> popupsShown = {}
  6: required map<string, i64> popupsShownAt = {}  // Unix seconds
  5: required i32 contentVersion = 0  // the release whose novelties the player has
  7: optional i32 lastDay  // on which the player was here, counted from the first of the calendar
  8: required list<string> duplicateSkins = []  // to be turned into dust by the next auto-dust claim
  9: required map<string, i64> surplusShards = {}  // catalysts of skins that the player owns already, for the same claim
  13: required map<string, string> helpersToThank = {}  // helpers of the last missions who weren't thanked yet, by mission instance
  12: optional missions.OpenMission mission
  10: optional player.Player retired  // heroes and relics that the current release doesn't know
  14: optional Fortune fortune
}
