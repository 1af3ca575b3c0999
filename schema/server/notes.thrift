namespace csharp QV.Server

// What the server remembers of a player and tells nobody.
struct Notes {
  1: required i32 paidLevel = 1  // ranks up to this one are paid
  2: required set<string> thankedMissions = []
  3: required map<string, i64> invitations = {}  // invited bots, and the Unix second at which they accept
  4: required map<string, i32> popupsShown = {}
  5: required i32 contentVersion = 0  // the release whose novelties the player has
}
