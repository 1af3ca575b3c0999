namespace csharp QV.Profile

include "../config/common.thrift"
include "../config/heroes.thrift"
include "balances.thrift"
include "collection.thrift"
include "duels.thrift"
include "guild_records.thrift"
include "progress.thrift"
include "raid_boss_instances.thrift"
include "rewards.thrift"
include "social.thrift"
include "standings.thrift"

// Placeholders for texts that must not be empty.
const string EmptyString = "empty"
const string SystemGamerId = "system"
const string NoGuild = "noguild"
const string NoSkin = " "
// Flags for the parts of a profile that an update has changed.
const i32 ProfileNone = 0
const i32 ProfileCurrencies = 1
const i32 ProfileCatalysts = 2
const i32 ProfileHeroes = 4
const i32 ProfileRelics = 8
const i32 ProfileScrolls = 16
const i32 ProfileCrafting = 32
const i32 ProfileSkins = 64

// A player's profile. Responses also use it for updates: each member that is set replaces the old value as a whole.
struct Player {
  10: optional BasicInfo basicInfo
  11: optional Stats stats
  12: optional heroes.HeroMaxUpgrade heroMaxUpgrade
  13: optional VipInfo vipInfo
  240: optional GdprPreferences gdprPreferences
  20: optional map<string, balances.Currency> currencies
  22: optional map<string, rewards.RecurringProduct> recurringProducts
  25: optional map<string, i64> catalysts
  26: optional map<string, i64> gifts
  27: optional map<string, i64> crates
  30: optional map<string, i32> completedMissionMoves
  31: optional map<string, string> highestCompletedMissionIds
  32: optional common.DateTimeUTC missionStartTime
  40: optional map<string, collection.Hero> heroes
  43: optional list<collection.TeamGroup> teamGroups
  42: optional map<string, HeroHistory> heroHistories
  50: optional map<string, social.SocialBasicInfo> friends
  51: optional list<social.InboxFriendRequest> friendRequests
  52: optional list<rewards.InboxMessage> inboxMessages
  53: optional map<string, bool> claimedSocialLinks
  54: optional map<string, common.DateTimeUTC> friendLastTakenTimes
  55: optional social.SocialStats socialStats
  56: optional map<string, common.DateTimeUTC> friendLastRBShareTimes
  60: optional map<string, i32> gachaSpins
  70: optional map<string, i32> gachaOffersPurchased
  71: optional map<string, i32> cardOffersPurchased
  73: optional map<string, rewards.LootBoxInfo> lootBoxes
  72: optional map<string, rewards.InboxCampaignClaimInfo> inboxCampaignClaims
  74: optional list<string> inboxCampaignsToShow
  100: optional list<string> tutorialStates
  110: optional set<string> testBuckets
  120: optional map<string, progress.ProfileAllyMission> allyMissions
  130: optional Preferences preferences
  140: optional list<string> popupMessagesBlacklist
  141: optional list<string> mainMenuBannersBlacklist
  150: optional map<string, standings.Leaderboard> leaderboards
  151: optional map<string, string> provisionalLeaderboardPlacements
  160: optional list<raid_boss_instances.RaidBoss> raidBosses
  162: optional list<raid_boss_instances.MultiBoss> multiBosses
  164: optional map<string, raid_boss_instances.MultiBossBlockedItems> multiBossBlockedItems
  170: optional social.GuildBasicInfo guildBasicInfo
  171: optional guild_records.GuildInfo guildInfo
  173: optional list<social.SocialBasicInfo> guildMembers
  174: optional list<guild_records.GuildChatMessage> guildChatMessages
  175: optional list<guild_records.GuildChatMessage> guildChatMessagesIncremental
  176: optional list<guild_records.InboxGuildInvite> inboxGuildInvites
  177: optional guild_records.GuildBadging guildBadgingWhileOffline
  178: optional map<string, guild_records.GuildWarInfo> guildWars
  180: optional guild_records.DefenderTeamInfo guildWarDefenderTeamInfo
  210: optional list<guild_records.InboxGuildApplication> inboxGuildApplications
  181: optional Bio bio
  190: optional map<string, string> socialPollTags
  200: optional map<string, collection.Relic> relics
  202: optional map<string, i64> scrolls
  220: optional set<string> completedCraftingRecipeIds
  250: optional map<string, progress.QuestInfo> quests
  260: optional map<string, collection.Skin> skins
  261: optional bool hasAutoDustToShow
  262: optional list<string> featuredHeroes
  263: optional string leaderHeroId
  265: optional set<string> newHeroes
  266: optional set<string> newSkins
  270: optional map<standings.LeaderboardDivision, list<standings.LeaderboardPositionInfo>> leaderboardTopN
  271: optional map<guild_records.GuildLeaderboardDivision, list<guild_records.GuildLeaderboardPositionInfo>> guildLeaderboardTopN
  273: optional map<string, balances.Currency> globalCurrencies
  280: optional set<string> seenOfferIds
  281: optional map<string, balances.BattleCurrencyToken> battleCurrencyTokens
  230: optional map<string, duels.PvpActivityInfo> pvpActivityInfosDeprecated
  231: optional map<string, duels.PvpRevengeInfo> pvpRevengeInfosDeprecated
  232: optional guild_records.DefenderTeamInfo pvpDefenderTeamInfoDeprecated
}

enum HeroHistory {
  Unencountered = 0
  Defeated = 1
  Owned = 2
}

struct BasicInfo {
  1: required string gamerId
  2: required string display
  3: required common.DateTimeUTC lastActivity
  4: required i64 revision
  6: required i64 schemaVersion
  7: optional common.DateTimeUTC created
  8: required string quorvikUserAuthToken (secret)
  9: required string quorvikGameId
  10: required bool isLinkedToTheQuorvik
}

struct Stats {
  2: required i32 level
  10: required i32 maxFriends
  12: required i32 maxHeroes
  13: required i32 maxRelicsPerTeam
  14: required i32 maxScrollsPerTeam
  20: required i32 giftsSent
  21: required i32 consecutiveDaysOnline
  30: required i32 vipLevel
  31: optional i32 termsOfServiceVersion
  32: optional i32 privacyPolicyVersion
  33: optional bool idfaOptIn
}

struct Bio {
  1: required string locationId
  2: required string descriptionDisplay
  3: required social.InvitationType invitationType
}

struct VipInfo {
  10: required bool active
  20: required bool displayLapsed
  21: required bool displayActivate
  22: optional common.DateTimeUTC endTime  // of the trial or the subscription
}

struct Preferences {
  10: required i32 lastUsedTeamIndex
  11: optional i32 lastUsedGroupIndex
}

struct GdprPreferences {
  1: required bool disableSharingPersonalInfoToThirdParties
  2: required bool disablePersonalizedAds
}
