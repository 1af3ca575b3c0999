namespace csharp QV.Server

include "../profile/guild_records.thrift"
include "../profile/social.thrift"

// A guild. The members' profiles contain copies of its data.
struct Guild {
  1: required guild_records.GuildInfo info
  2: required map<string, social.SocialBasicInfo> members  // by player id; each entry contains the member's type
  3: required list<guild_records.GuildChatMessage> chat = []
  4: required list<guild_records.InboxGuildApplication> applications = []
  5: required map<string, i32> lootBoxDraws = {}  // the number of draws by all members, by "box/group/reward"
}
