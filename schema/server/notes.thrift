namespace csharp QV.Server

include "../profile/collection.thrift"
include "../profile/progress.thrift"
include "../profile/raid_boss_instances.thrift"
include "../profile/rewards.thrift"
include "battles.thrift"
include "leaderboards.thrift"
include "missions.thrift"

// Draws for a bonus on the experience of one power-up.
struct Fortune {
  1: required string spinId
  2: required string heroId
  3: required i64 experience  // of the power-up
  4: required i32 best = 0  // the best draw so far: a place in the list of bonuses
  5: required i32 draws = 0
  6: required bool hadFreeDraw = false
}

// A reward that the current release doesn't contain.
struct RetiredReward {
  1: required rewards.Reward reward
  2: optional string giver  // the letter or the ally's mission that it belongs to; it is granted on its own if that was claimed meanwhile
}

// What a player has, but the current release doesn't contain. Members of the profile keep their numbers, since earlier versions stored a profile here.
struct RetiredItems {
  1: required map<string, string> places = {}  // where the heroes, relics and skins belong: ids by the slot, or by the hero who wears the skin
  2: required list<RetiredReward> rewards = []
  3: required map<string, i32> victories = {}  // the moves, by mission
  4: required list<string> lootBoxes = []  // those that are empty only since the release lacks the rest
  40: required map<string, collection.Hero> heroes = {}
  100: required list<string> tutorialStates = []
  120: required map<string, progress.ProfileAllyMission> allyMissions = {}
  160: required list<raid_boss_instances.RaidBoss> raidBosses = []
  162: required list<raid_boss_instances.MultiBoss> multiBosses = []
  200: required map<string, collection.Relic> relics = {}
}

// Data about a player that is never sent to the client.
struct Notes {
  21: required bool hasFirstFriends = false  // whether the bots that befriend every player have done so
  23: required map<string, i64> guildsJoined = {}  // in Unix seconds, by guild
  26: optional set<string> regionsPaid  // those that have paid for all their stars; missing for players of earlier versions
  25: required map<string, i32> guildBossDays = {}  // when the last boss of a guild that the player has fought appeared, by kind; counted like lastDay
  24: required list<string> guildApplications = []  // the guilds that have an application of the player
  4: required map<string, i32> popupsShown = {}
  6: required map<string, i64> popupsShownAt = {}  // Unix seconds
  5: required i32 contentDigest = 0  // of the last release whose new content was given to the player
  22: optional string language  // of the player's last request; letters are written in it
  50: required list<string> houseLetters = []  // letters that come once, if they were sent
  51: optional i64 lastHouseLetter  // Unix seconds
  7: optional i32 lastDay  // the last day on which the player was active, counted from 0001-01-01
  8: required list<string> duplicateSkins = []  // converted to dust by the next auto-dust claim
  9: required map<string, i64> surplusShards = {}  // catalysts for skins that the player already owns, converted by the same claim
  13: required map<string, string> helpersToThank = {}  // helpers of recent missions who were not thanked yet, by mission instance
  12: optional missions.OpenMission mission
  20: optional battles.OpenBattle battle
  40: required i64 offersCounted = 0  // Unix milliseconds at which the purchases of offers were last counted
  41: required map<string, i32> lootBoxDraws = {}  // the number of draws by "box/group/reward"
  44: required map<string, i32> guildBoxDraws = {}  // the player's draws from the boxes of guilds in the week of the latest one, by box
  45: optional i32 guildBoxWeek  // that week, counted from 0001-01-01
  60: required map<string, i64> usualScores = {}  // what the player reaches in a season, by leaderboard
  61: required map<string, leaderboards.SeasonPayment> lastPayments = {}  // for the last season of each leaderboard, also those of guilds
  42: optional i64 vipTrialEnd  // Unix seconds
  43: optional i64 subscriptionEnd  // Unix seconds
  10: optional RetiredItems retired
  14: optional Fortune fortune
  15: required map<string, i64> questRounds = {}  // the start of the event in which a quest began, in Unix seconds; a repeated event restarts its quests
  // Databases of earlier versions contain fields 16 and 17: never use these numbers again.
}
