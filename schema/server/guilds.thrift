namespace csharp QV.Server

include "../config/common.thrift"
include "../config/guilds.thrift"
include "../config/texts.thrift"
include "../profile/guild_records.thrift"
include "../profile/social.thrift"

// A guild. The members' profiles contain copies of its data.
struct Guild {
  1: required guild_records.GuildInfo info
  6: required map<string, GuildMembership> members = {}  // by player id
  7: required list<ChatLine> chat = []
  8: required map<string, GuildApplication> applications = {}  // by player id
  5: required map<string, i32> lootBoxDraws = {}  // the number of draws by all members, by "box/group/reward"
}

struct GuildMembership {
  1: required guilds.GuildMemberType memberType
  2: required common.DateTimeUTC joinTime
}

struct GuildApplication {
  1: required common.DateTimeUTC time
  2: required string message
  3: optional texts.LocalizedString text  // in place of the message: a text of the rules, translated for each reader
}

// A message in a guild's chat. Texts of the rules are translated for each reader.
struct ChatLine {
  1: required common.DateTimeUTC time
  2: required social.SocialBasicInfo sender
  3: required string id
  4: optional string message  // written by a player
  5: optional texts.LocalizedString text  // of the rules
  6: optional list<string> values  // of the placeholders in the text
}

// A guild of made-up players.
struct BotGuild {
  1: required guild_records.GuildInfo info
  2: required map<string, guilds.GuildMemberType> members  // by the id of the made-up player
}
