namespace csharp QV.Server

include "../config/texts.thrift"
include "../profile/player.thrift"
include "../profile/rewards.thrift"
include "../profile/social.thrift"
include "agenda.thrift"
include "battles.thrift"
include "guilds.thrift"
include "leaderboards.thrift"
include "letters.thrift"
include "missions.thrift"
include "quests.thrift"

// A release of the game's content, as deployed to the server.
struct Release {
  1: required i32 version
  2: required map<string, string> files  // configuration file by language; the first one is the fallback for all other languages
  3: required Rules rules
  4: optional list<string> bundles  // files that clients download on demand
}

// Rules that only the server knows.
struct Rules {
  1: required player.Player newPlayer
  2: required list<player.Player> bots
  60: required list<guilds.BotGuild> guilds = []
  61: required list<string> absentBots = []  // bots that seem to have been away for a month
  63: required agenda.Talk talk
  62: required map<string, list<texts.LocalizedString>> guildNews = {}  // what the system writes into the chat, by the kind of news; {0} is a player's name
  3: required list<string> firstNames
  4: required list<string> lastNames
  5: required list<string> refusedWords  // in all texts that players write
  64: required list<string> refusedNames = []  // parts of names that could deceive others
  10: required map<string, LootTable> lootTables
  11: required map<string, list<CampaignStep>> campaignSteps
  12: required map<i32, list<rewards.Reward>> rankRewards
  13: required map<string, HintStep> hints
  40: required i32 helperLevelLead  // by how many levels a stranger who helps may be above the strongest hero of the player
  19: required list<string> firstFriends = []  // bots that become a player's friends when he reaches a rank
  20: required i32 firstFriendsRank = 0
  80: required map<string, leaderboards.LeaderboardRules> leaderboards = {}  // those of players and of guilds
  81: required leaderboards.WalkOnNames walkOns
  82: required list<leaderboards.TouringTroupe> touringTroupes = []
  15: required map<string, missions.MissionRules> missions
  31: required map<string, HintStep> victories = {}  // the tutorial step that follows a victory, by mission
  56: optional HintStep defeat  // the tutorial step that follows the first lost mission
  54: optional HintStep newLeader  // the tutorial step that follows when a team gets a strong new leader
  50: required map<string, LootBoxRules> lootBoxes = {}  // the contents of each loot box
  53: required map<string, i32> crates = {}  // the number of draws from the loot table with the same id
  55: required map<string, letters.Letter> letters = {}
  51: required i32 vipTrialDays = 0  // 0 for no trial
  70: required map<string, BillingPrice> billingPrices = {}  // what the server's own billing service sells, by the platform's product id
  71: required map<string, list<rewards.Reward>> subscriptionRewards = {}  // paid with each subscription, by offer
  72: required map<string, list<rewards.Reward>> purchaseBonuses = {}  // granted besides a store product, by its id
  30: optional battles.GuildWarRules guildWar
  32: required map<string, quests.QuestRules> quests = {}
  16: optional string oldestClient  // the minimum client version; older clients are asked to update
  17: optional string updateUrl  // where to download the new version
  18: required map<string, i32> testBuckets  // the percentage of players in each test bucket
}

struct LootTable {
  1: required list<LootEntry> entries
}

struct LootEntry {
  1: required i32 weight
  2: required rewards.Reward reward
  3: optional bool highlight  // whether the reveal makes more of it
}

// A loot box holds a fixed number of each reward. Players draw without putting back.
struct LootBoxRules {
  1: required list<LootBoxStock> contents
  2: optional string skipGroup  // once this group is drawn, the player may skip the rest
}

struct LootBoxStock {
  1: required string groupId
  2: required i32 count
  3: required rewards.Reward reward
}

struct BillingPrice {
  1: required i32 cents
  2: optional i32 days  // the length of a subscription; unset for products that are consumed
}

// The reward for a claim, by its number.
struct CampaignStep {
  1: required list<rewards.Reward> rewards
  2: required bool highlight
}

// The tutorial states that are completed and unlocked after a hint was shown.
struct HintStep {
  1: required list<string> closes
  2: required list<string> opens
}
