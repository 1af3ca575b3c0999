namespace csharp QV.Config

include "common.thrift"
include "events.thrift"
include "texts.thrift"

struct Leaderboard {
  1: required string leaderboardId
  10: required list<string> eventIds
  11: required events.EventPhases eventPhases
  15: required string pointCurrencyId
  29: required texts.LocalizedString display
  22: required string leagueTopRewardBannerAssetId
  24: required string topLeagueId
  25: optional string topLeaderboardId
  40: required texts.LocalizedString topLeagueText
  41: required texts.LocalizedString middleLeagueText
  42: required texts.LocalizedString bottomLeagueText
  43: required texts.LocalizedString noLeagueText
  44: required texts.LocalizedString previewText
  45: required texts.LocalizedString recapText
  46: required texts.LocalizedString joinText
  21: optional map<string, LeaderboardLeague> leagues
  30: optional i32 topN
}

struct LeaderboardLeague {
  1: required string leaderboardId
  2: required string leaderboardLeagueId
  30: optional map<string, LeaderboardRibbon> ribbons
  9: required texts.LocalizedString display
  11: required i32 displayOrder
  20: required i32 minPlayersPerDivision
  43: optional i64 earlyPromotionThreshhold
  44: optional i32 promoteCountPositions
  45: optional i32 demoteCountPositions
}

struct LeaderboardRibbon {
  1: required string leaderboardId
  2: required string leaderboardLeagueId
  3: required string leaderboardRibbonId
  9: required texts.LocalizedString display
  11: required i32 positionStart
  12: required i32 positionEnd
  13: required string trophyAssetId
  14: required string bannerAssetId
  15: required string subchildBannerAssetId
  16: required string ribbonColor
  17: required string playerRibbonColor
  20: optional list<LeaderboardReward> rewards
}

struct LeaderboardReward {
  1: required string leaderboardId
  2: required string leaderboardLeagueId
  3: required string leaderboardRibbonId
  13: required common.LootItemType rewardType
  14: required string rewardId
  15: required i32 rewardAmount
}

struct GuildLeaderboard {
  1: required string leaderboardId
  10: required list<string> eventIds
  11: required events.EventPhases eventPhases
  15: required string pointCurrencyId
  29: required texts.LocalizedString display
  22: optional string leagueTopRewardBannerAssetId
  24: optional string topLeagueId
  25: optional string topLeaderboardId
  40: optional texts.LocalizedString topLeagueText
  41: optional texts.LocalizedString middleLeagueText
  42: optional texts.LocalizedString bottomLeagueText
  43: optional texts.LocalizedString noLeagueText
  44: required texts.LocalizedString previewText
  45: required texts.LocalizedString recapText
  46: required texts.LocalizedString joinText
  21: optional map<string, GuildLeaderboardLeague> leagues
  30: optional i32 topN
}

struct GuildLeaderboardLeague {
  1: required string leaderboardId
  2: required string leaderboardLeagueId
  30: optional map<string, GuildLeaderboardRibbon> ribbons
  9: required texts.LocalizedString display
  11: required i32 displayOrder
  20: required i32 minGuildsPerDivision
  44: optional i32 promoteCountPositions
  45: optional i32 demoteCountPositions
  3: optional bool isDefault
  43: optional i32 minGuildsPerDivisionToAvoidDemotion
}

struct GuildLeaderboardRibbon {
  1: required string leaderboardId
  3: required string leaderboardRibbonId
  4: optional string leaderboardLeagueId
  9: required texts.LocalizedString display
  11: required i32 positionStart
  12: required i32 positionEnd
  13: required string trophyAssetId
  14: required string bannerAssetId
  15: required string subchildBannerAssetId
  16: required string ribbonColor
  17: required string playerRibbonColor
  20: optional list<GuildLeaderboardReward> memberRewards
  21: optional list<GuildLeaderboardReward> leaderRewards
  22: required string rewardFrameAssetId
  23: required string guildWarBannerAssetId
}

struct GuildLeaderboardReward {
  1: required string leaderboardId
  2: required string leaderboardRibbonId
  3: required GuildLeaderboardRewardRecipient recipient
  4: optional string leaderboardLeagueId
  13: required common.LootItemType rewardType
  14: required string rewardId
  15: required i32 rewardAmount
}

enum GuildLeaderboardRewardRecipient {
  Everyone = 0
  Leader = 1
}

struct PlayerProfileLeaderboardShowcase {
  1: required string showcaseId
  2: required string leaderboardId
  3: required string guildLeaderboardId
  10: required texts.LocalizedString display
  11: required i32 displayOrder
  12: required list<string> eventIds
  13: required events.EventPhases eventPhases
}

struct HonorPointNotificationTier {
  1: required i32 amount
  2: required string pushMessageId
}
