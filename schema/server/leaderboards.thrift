namespace csharp QV.Server

include "../config/texts.thrift"

// What players and guilds score on a leaderboard.
enum ScoreSource {
  Battles = 0  // every battle that is won adds points
  RaidBoss = 1  // the best score of one battle against a raid boss
  GuildWars = 2  // the trophies of a guild, which can also be lost
}

// The rules of a leaderboard of players or guilds. Rivals are made-up entrants, whose scores follow from the time.
struct LeaderboardRules {
  1: required ScoreSource source
  2: required i32 seats  // entrants of a division; rivals take the seats that are free
  3: required map<string, i64> usualScores  // what a rival in the middle has at the end of a season, by league
  4: required list<string> letterIds = []  // the letter after a season, by ribbon from the top
  5: optional string raidBossId  // a key of raidBosses
  6: optional string lastSeasonOf  // shows the last season of that leaderboard, and has no entries of its own
}

// What a player was paid for a season.
struct SeasonPayment {
  1: required i64 season  // its start in Unix seconds
  2: required i32 position  // from 0
  3: required i64 usualScore  // before the season
}

// The names of rivals who are not among the bots.
struct WalkOnNames {
  1: required list<string> first
  2: required list<string> last
}

// A guild that tours, and takes part in leaderboards only.
struct TouringTroupe {
  1: required string display
  2: required string tag
  3: required string emblemId
  4: required string locationId
}
