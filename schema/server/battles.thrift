namespace csharp QV.Server

include "../config/common.thrift"
include "../profile/guild_records.thrift"
include "../profile/raid_boss_instances.thrift"
include "../profile/rewards.thrift"
include "../protocol/guild_war.thrift"
include "../protocol/practice.thrift"
include "../protocol/raid_boss.thrift"
include "guilds.thrift"

// A battle against a raid boss or a guild's defender that a player has started and not yet ended.
struct OpenBattle {
  1: required string instanceId
  2: required i64 startedAt  // Unix seconds
  8: optional i64 ledgerTime  // the reference time of the last part of its ledger that has arrived
  4: optional string raidBoss
  9: optional double raidBossDamage  // the proven damage so far
  10: optional i32 raidBossReports  // the number of reports of damage so far
  11: optional double strength  // that of the team, for the limit on its damage to a raid boss
  5: optional string guildWarMatch
  6: optional string defender
  7: optional list<practice.PvPBattleWave> waves  // those that stand
  12: optional i32 wavesCleared  // in this battle
}

// A raid boss, as all who fight it share it. Each player's profile has a copy with the player's own part.
struct SharedRaidBoss {
  1: required raid_boss_instances.RaidBoss boss
  2: required list<raid_boss.RBParticipant> participants
  3: required list<raid_boss.RBBattleOtherAttack> attacks  // the latest, in their order
  4: optional list<string> claimed  // the players who have taken their rewards, or dismissed the boss
}

// A match between two guilds. Both have the same record.
struct SharedGuildWar {
  1: required common.DateTimeUTC endTime
  2: required list<GuildWarSide> sides
  3: optional string activityId
  4: optional common.DateTimeUTC startTime
  5: optional string season  // the id of the season's record
  6: optional i32 day  // of the season, from 0
  7: required list<guilds.ChatLine> chat = []  // of both guilds
}

// One season of guild wars, by "leaderboard/start". The ids of its matches begin with that.
struct GuildWarSeason {
  1: required map<string, string> matches = {}  // the latest match of each guild that players have joined
  2: required map<string, map<i32, i32>> trophies = {}  // won or lost against players by a guild of bots, by day
  3: required map<string, string> fighters = {}  // the latest match in which a player has a place
  4: required map<string, i32> waitsSince = {}  // the first day on which a guild found no opponent since its latest match
}

struct GuildWarSide {
  1: required list<guild_war.GuildWarPlayerInfo> players
  2: required map<string, i64> lockedUntil  // Unix seconds, by the defender who is under attack
  3: optional guild_records.GuildInfo guild
  4: optional guild_war.GuildWarMatchResult result  // when the match is over
  5: optional string previousMatch  // of the guild, in the same season
}

struct GuildWarRules {
  1: required list<rewards.Reward> participation  // paid for each battle
  2: required list<rewards.Reward> defeatedHero
}
