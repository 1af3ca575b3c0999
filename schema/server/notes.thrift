namespace csharp QV.Server

include "missions.thrift"

// What the server remembers of a player and tells nobody.
struct Notes {
  2: required set<string> thankedMissions = []
  3: required map<string, i64> invitations = {}  // invited bots, and the Unix second at which they accept
  4: required map<string, i32> popupsShown = {}
  6: required map<string, i64> popupsShownAt = {}  // Unix seconds
  5: required i32 contentVersion = 0  // the release whose novelties the player has
  8: optional missions.OpenMission mission
  7: optional i32 lastDay  // on which the player was here, counted from the first of the calendar
}
