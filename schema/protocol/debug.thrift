namespace csharp QV.Protocol.Debug

include "../config/common.thrift"
include "../config/gates.thrift"
include "../config/quests.thrift"
include "../profile/collection.thrift"

const string MaxOutCurrenciesUrl = "debug/maxoutcurrencies"
const string MaxOutScrollsUrl = "debug/maxoutscrolls"
const string MaxOutRelicsUrl = "debug/maxoutrelics"
const string GiveHeroesUrl = "debug/giveheroes"
const string SetTeamUrl = "debug/setteam"
const string UnlockAllMissionsUrl = "debug/unlockallmissions"
const string ClearDungeonProgressUrl = "debug/cleardungeonprogress"
const string GiveCurrencyUrl = "debug/givecurrency"
const string UnclaimAdminMessagesUrl = "debug/unclaimadminmessages"
const string LevelUpUrl = "debug/levelup"
const string DepleteStaminaUrl = "debug/depletestamina"
const string AddInboxGiftUrl = "debug/addinboxgift"
const string GiveAutoGachaGiftsUrl = "debug/giveautogachagifts"
const string AddFriendInviteUrl = "debug/addfriendinvite"
const string SendTestPushNotificationUrl = "debug/sendtestpushnotification"
const string ResetTutorialStatesUrl = "debug/resettutorialstates"
const string ResetLootBoxesUrl = "debug/resetlootboxes"
const string SkipLootBoxUrl = "debug/skiplootbox"
const string SetLootBoxSkipGroupAmountUrl = "debug/setlootboxskipgroupamount"
const string SetLootBoxAllGroupAmountUrl = "debug/setlootboxallgroupamount"
const string DrawLootBoxUrl = "debug/drawlootbox"
const string BypassTutorialUrl = "debug/bypasstutorial"
const string ResetAccountUrl = "debug/resetaccount"
const string WriteDataUrl = "debug/writedata"
const string ReadDataUrl = "debug/readdata"
const string ClearAllTutorialStatesUrl = "debug/clearalltutorialstates"
const string IncreaseHeroMaxUrl = "debug/increaseheromax"
const string SetInactive = "debug/setinactive"
const string ClearPopupMessagesBlacklistUrl = "debug/clearpopupmessagesblacklist"
const string GetActiveAllyMissionsUrl = "debug/getactiveallymissions"
const string SellAllUnequippedHeroesUrl = "debug/sellallunequippedheroes"
const string SellAllUnequippedRelicsUrl = "debug/sellallunequippedrelics"
const string MaxLevelAllOwnedHeroesUrl = "debug/maxlevelallownedheroes"
const string MaxLevelAllOwnedRelicsUrl = "debug/maxlevelallownedrelics"
const string ResetPurchaseHistoryUrl = "debug/resetpurchasehistory"
const string ResetSubscriptionOfferHistory = "debug/resetsubscriptionofferhistory"
const string FillActiveLeaderboardDivisionsUrl = "debug/fillactiveleaderboarddivisions"
const string FillActiveLeaderboardLeaguesUrl = "debug/fillactiveleaderboardleagues"
const string ResetLeaderboardProgressUrl = "debug/resetleaderboardprogress"
const string UnclaimLeaderboardRewardsUrl = "debug/unclaimleaderboardrewards"
const string RefreshRaidBossListUrl = "debug/refreshraidbosslist"
const string SpawnRaidBossUrl = "debug/spawnraidboss"
const string ResetPlaytestGameStateUrl = "debug/resetplaytestgamestate"
const string ResetSocialCooldownTimersUrl = "debug/resetsocialcooldowntimers"
const string SendTestSystemChatUrl = "debug/sendtestsystemchat"
const string GuildMaxFillMembersUrl = "debug/guildmaxfillmembers"
const string GiveGiftsUrl = "debug/givegifts"
const string FillGuildUrl = "debug/fillguild"
const string GuildWarEndMatchInOneMinuteUrl = "debug/guildwarendmatchinoneminute"
const string GuildWarEndMatchNowUrl = "debug/guildwarendmatchnow"
const string GuildWarResetSeasonUrl = "debug/guildwarstartresetseason"
const string GuildWarResetSeasonResultViewedUrl = "debug/guildwarresetseasonresultviewed"
const string GuildWarReplenishAttacksUrl = "debug/guildwarreplenishattacks"
const string GuildWarResetMatchUrl = "debug/guildwarresetmatch"
const string GuildWarResetMatchResultViewedUrl = "debug/guildwarresetmatchresultviewed"
const string SetGlobalTimeTravel = "debug/globaltimetravel"
const string VipAddLevelUrl = "debug/vipaddlevel"
const string VipResetLevelUrl = "debug/vipresetlevel"
const string VipAddXpUrl = "debug/vipaddxp"
const string VipDebugRenewUrl = "debug/vipdebugrenew"
const string VipDebugExpireUrl = "debug/vipdebugexpire"
const string VipDebugResetActivationUrl = "debug/vipdebugresetactivation"
const string VipDebugGiveTrialUrl = "debug/vipgivetrial"
const string VipDebugRemoveSubscriptionReceiptUrl = "debug/vipremovereceipt"
const string ClearCompletedCraftingRecipesUrl = "debug/clearcompletedcraftingrecipes"
const string InboxCampaignResetClaimUrl = "debug/resetinboxcampaignclaim"
const string GiveCratesUrl = "debug/givecrates"
const string AddTestBucketUrl = "debug/addtestbucket"
const string RemoveTestBucketUrl = "debug/removetestbucket"
const string ClearCompletedLootConversionsUrl = "debug/clearcompletedlootconversions"
const string SetSimulatedLatencyUrl = "debug/setsimulatedlatency"
const string GiveInboxGiftUrl = "debug/giveinboxgift"
const string ForceClaimInboxMessagesUrl = "debug/forceclaiminboxmessages"
const string ClearShadowLeaderboardsUrl = "debug/clearshadowleaderboards"
const string EvalGatesUrl = "debug/evalgates"
const string ResetQuestsUrl = "debug/resetallquests"
const string ResetQuestUrl = "debug/resetquest"
const string StartAtQuestUrl = "debug/startatquest"
const string SetQuestCompletedUrl = "debug/completequest"
const string SetQuestProgressUrl = "debug/setquestprogress"
const string ResetCurrenciesUrl = "debug/resetcurrencies"
const string UnlockAllSkinsUrl = "debug/unlockskins"
const string ResetUnlockedSkinsUrl = "debug/resetunlockedskins"
const string SimulateErrorUrl = "debug/simulateerror"
const string ResetSeenOfferUrl = "debug/resetseenoffer"

struct AddFriendInviteRequest {} (path = "AddFriendInviteUrl")

struct AddFriendInviteResponse {}

struct AddInboxGiftRequest {
  1: optional i32 giftCount
} (path = "AddInboxGiftUrl")

struct AddInboxGiftResponse {}

struct AddTestBucketRequest {
  1: required string bucket
} (path = "AddTestBucketUrl")

struct AddTestBucketResponse {}

struct BypassTutorialRequest {} (path = "BypassTutorialUrl")

struct BypassTutorialResponse {}

struct ClearAllTutorialStatesRequest {} (path = "ClearAllTutorialStatesUrl")

struct ClearAllTutorialStatesResponse {}

struct ClearCompletedCraftingRecipesRequest {} (path = "ClearCompletedCraftingRecipesUrl")

struct ClearCompletedCraftingRecipesResponse {}

struct ClearCompletedLootConversionsRequest {} (path = "ClearCompletedLootConversionsUrl")

struct ClearCompletedLootConversionsResponse {}

struct ClearDungeonProgressRequest {} (path = "ClearDungeonProgressUrl")

struct ClearDungeonProgressResponse {}

struct ClearPopupMessagesBlacklistRequest {} (path = "ClearPopupMessagesBlacklistUrl")

struct ClearPopupMessagesBlacklistResponse {}

struct ClearShadowLeaderboardsRequest {} (path = "ClearShadowLeaderboardsUrl")

struct ClearShadowLeaderboardsResponse {}

struct DepleteStaminaRequest {} (path = "DepleteStaminaUrl")

struct DepleteStaminaResponse {}

struct DrawLootBoxRequest {
  1: required string lootBoxId
  2: required i32 amountToDraw
} (path = "DrawLootBoxUrl")

struct DrawLootBoxResponse {}

struct EvalGatesRequest {
  1: required list<gates.Gate2> gates
} (path = "EvalGatesUrl")

struct EvalGatesResponse {
  1: required list<bool> results
}

struct FillActiveLeaderboardDivisionsRequest {} (path = "FillActiveLeaderboardDivisionsUrl")

struct FillActiveLeaderboardDivisionsResponse {}

struct FillActiveLeaderboardLeaguesRequest {} (path = "FillActiveLeaderboardLeaguesUrl")

struct FillActiveLeaderboardLeaguesResponse {}

struct FillGuildRequest {} (path = "FillGuildUrl")

struct FillGuildResponse {}

struct ForceClaimInboxMessagesRequest {} (path = "ForceClaimInboxMessagesUrl")

struct ForceClaimInboxMessagesResponse {}

struct GetActiveAllyMissionsRequest {} (path = "GetActiveAllyMissionsUrl")

struct GetActiveAllyMissionsResponse {
  1: required list<quests.AllyMission> allyMissions
}

struct GiveAutoGachaGiftsRequest {} (path = "GiveAutoGachaGiftsUrl")

struct GiveAutoGachaGiftsResponse {}

struct GiveCratesRequest {} (path = "GiveCratesUrl")

struct GiveCratesResponse {}

struct GiveCurrencyRequest {
  1: required string currencyId
  2: required i32 currencyAmount
} (path = "GiveCurrencyUrl")

struct GiveCurrencyResponse {}

struct GiveGiftsRequest {} (path = "GiveGiftsUrl")

struct GiveGiftsResponse {}

struct GiveHeroesRequest {} (path = "GiveHeroesUrl")

struct GiveHeroesResponse {}

struct GiveInboxGiftRequest {
  1: required string debugInboxGiftId
} (path = "GiveInboxGiftUrl")

struct GiveInboxGiftResponse {}

struct GuildMaxFillMembersRequest {} (path = "GuildMaxFillMembersUrl")

struct GuildMaxFillMembersResponse {}

struct GuildWarEndMatchInOneMinuteRequest {
  1: required string activityId
} (path = "GuildWarEndMatchInOneMinuteUrl")

struct GuildWarEndMatchInOneMinuteResponse {}

struct GuildWarEndMatchNowRequest {
  1: required string activityId
} (path = "GuildWarEndMatchNowUrl")

struct GuildWarEndMatchNowResponse {}

struct GuildWarReplenishAttacksRequest {
  1: required string activityId
} (path = "GuildWarReplenishAttacksUrl")

struct GuildWarReplenishAttacksResponse {}

struct GuildWarResetLeaderboardAndRewardsResponse {}

struct GuildWarResetMatchRequest {
  1: required string activityId
} (path = "GuildWarResetMatchUrl")

struct GuildWarResetMatchResponse {}

struct GuildWarResetMatchResultViewedRequest {
  1: required string matchId
} (path = "GuildWarResetMatchResultViewedUrl")

struct GuildWarResetMatchResultViewedResponse {}

struct GuildWarResetSeasonRequest {
  1: required string activityId
} (path = "GuildWarResetSeasonUrl")

struct GuildWarResetSeasonResponse {}

struct GuildWarResetSeasonResultViewedRequest {
  1: required string activityId
} (path = "GuildWarResetSeasonResultViewedUrl")

struct GuildWarResetSeasonResultViewedResponse {}

struct InboxCampaignResetClaimRequest {
  1: optional string inboxCampaignId
} (path = "InboxCampaignResetClaimUrl")

struct InboxCampaignResetClaimResponse {}

struct IncreaseHeroMaxRequest {} (path = "IncreaseHeroMaxUrl")

struct IncreaseHeroMaxResponse {}

struct LevelUpRequest {
  2: optional i32 numberOfLevels = 1
} (path = "LevelUpUrl")

struct LevelUpResponse {}

struct MaxLevelAllOwnedHeroesRequest {} (path = "MaxLevelAllOwnedHeroesUrl")

struct MaxLevelAllOwnedHeroesResponse {}

struct MaxLevelAllOwnedRelicsRequest {} (path = "MaxLevelAllOwnedRelicsUrl")

struct MaxLevelAllOwnedRelicsResponse {}

struct MaxOutCurrenciesRequest {} (path = "MaxOutCurrenciesUrl")

struct MaxOutCurrenciesResponse {}

struct MaxOutRelicsRequest {} (path = "MaxOutRelicsUrl")

struct MaxOutRelicsResponse {}

struct MaxOutScrollsRequest {} (path = "MaxOutScrollsUrl")

struct MaxOutScrollsResponse {}

struct ReadDataRequest {
  1: required string id
} (path = "ReadDataUrl")

struct ReadDataResponse {
  1: required string data
}

struct RefreshRaidBossListRequest {} (path = "RefreshRaidBossListUrl")

struct RefreshRaidBossListResponse {}

struct RemoveReceiptPayloadApple {
  1: required string receipt
  2: optional string oldReceipt
}

struct RemoveReceiptPayloadGoogle {
  1: required string originalJson
  2: required string signature
}

struct RemoveTestBucketRequest {
  1: required string bucket
} (path = "RemoveTestBucketUrl")

struct RemoveTestBucketResponse {}

struct ResetAccountRequest {
  1: required string dat (secret)
  2: required string gameId
  3: required string grantType
  4: optional bool maxCurrencies
  5: optional i32 heroCount
  6: optional i32 rank
} (path = "ResetAccountUrl")

struct ResetAccountResponse {}

struct ResetAllQuestsRequest {} (path = "ResetQuestsUrl")

struct ResetAllQuestsResponse {}

struct ResetCurrenciesRequest {
  1: required set<common.LootItemType> lootItemTypes
  2: optional map<common.LootItemType, set<string>> itemIds
} (path = "ResetCurrenciesUrl")

struct ResetCurrenciesResponse {}

struct ResetLeaderboardProgressRequest {} (path = "ResetLeaderboardProgressUrl")

struct ResetLeaderboardProgressResponse {}

struct ResetLootBoxesRequest {} (path = "ResetLootBoxesUrl")

struct ResetLootBoxesResponse {}

struct ResetPlaytestGameStateRequest {} (path = "ResetPlaytestGameStateUrl")

struct ResetPlaytestGameStateResponse {}

struct ResetPurchaseHistoryRequest {} (path = "ResetPurchaseHistoryUrl")

struct ResetPurchaseHistoryResponse {}

struct ResetQuestRequest {
  1: required string questId
} (path = "ResetQuestUrl")

struct ResetQuestResponse {}

struct ResetSeenOfferRequest {} (path = "ResetSeenOfferUrl")

struct ResetSeenOfferResponse {}

struct ResetSocialCooldownTimersRequest {} (path = "ResetSocialCooldownTimersUrl")

struct ResetSocialCooldownTimersResponse {}

struct ResetSubscriptionOfferHistoryRequest {} (path = "ResetSubscriptionOfferHistory")

struct ResetSubscriptionOfferHistoryResponse {}

struct ResetTutorialStatesRequest {} (path = "ResetTutorialStatesUrl")

struct ResetTutorialStatesResponse {}

struct ResetUnlockedSkinsRequest {} (path = "ResetUnlockedSkinsUrl")

struct ResetUnlockedSkinsResponse {}

struct SellAllUnequippedHeroesRequest {} (path = "SellAllUnequippedHeroesUrl")

struct SellAllUnequippedHeroesResponse {}

struct SellAllUnequippedRelicsRequest {} (path = "SellAllUnequippedRelicsUrl")

struct SellAllUnequippedRelicsResponse {}

struct SendTestPushNotificationRequest {
  1: optional string appleDeviceToken (secret)
  2: optional string googleRegistrationId (secret)
  3: optional i32 delaySeconds
} (path = "SendTestPushNotificationUrl")

struct SendTestPushNotificationResponse {}

struct SendTestSystemChatRequest {} (path = "SendTestSystemChatUrl")

struct SendTestSystemChatResponse {}

struct SetGlobalTimeTravelRequest {
  1: required i64 time
} (path = "SetGlobalTimeTravel")

struct SetGlobalTimeTravelResponse {}

struct SetInactiveRequest {
  1: required common.DateTimeUTC dateTimeUtc
} (path = "SetInactive")

struct SetInactiveResponse {}

struct SetLootBoxAllGroupAmountRequest {
  1: required string lootBoxId
  2: required i32 amountToLeave
} (path = "SetLootBoxAllGroupAmountUrl")

struct SetLootBoxAllGroupAmountResponse {}

struct SetLootBoxSkipGroupAmountRequest {
  1: required string lootBoxId
  2: required i32 amountToLeave
} (path = "SetLootBoxSkipGroupAmountUrl")

struct SetLootBoxSkipGroupAmountResponse {}

struct SetQuestCompletedRequest {
  1: required string questId
} (path = "SetQuestCompletedUrl")

struct SetQuestCompletedResponse {}

struct SetQuestProgressRequest {
  1: required string questId
  2: required i64 progress
} (path = "SetQuestProgressUrl")

struct SetQuestProgressResponse {}

struct SetSimulatedLatencyRequest {
  1: required i64 latency
} (path = "SetSimulatedLatencyUrl")

struct SetSimulatedLatencyResponse {}

struct SetTeamRequest {
  1: required map<i32, collection.Hero> heroes
  2: required list<collection.Relic> relics
  3: required string display
} (path = "SetTeamUrl")

struct SetTeamResponse {}

struct SimulateErrorRequest {
  1: required ErrorType errorType
} (path = "SimulateErrorUrl")

struct SimulateErrorResponse {}

struct SkipLootBoxRequest {
  1: required string lootBoxId
} (path = "SkipLootBoxUrl")

struct SkipLootBoxResponse {}

struct SpawnRaidBossRequest {
  1: required string raidBossId
  2: required i32 level
  3: optional string state
} (path = "SpawnRaidBossUrl")

struct SpawnRaidBossResponse {}

struct StartAtQuestRequest {
  1: required string questId
} (path = "StartAtQuestUrl")

struct StartAtQuestResponse {}

struct UnclaimAdminMessagesRequest {} (path = "UnclaimAdminMessagesUrl")

struct UnclaimAdminMessagesResponse {}

struct UnclaimLeaderboardRewardsRequest {} (path = "UnclaimLeaderboardRewardsUrl")

struct UnclaimLeaderboardRewardsResponse {}

struct UnlockAllMissionsRequest {} (path = "UnlockAllMissionsUrl")

struct UnlockAllMissionsResponse {}

struct UnlockAllSkinsRequest {} (path = "UnlockAllSkinsUrl")

struct UnlockAllSkinsResponse {}

struct VipAddLevelRequest {
  1: required i32 amount
} (path = "VipAddLevelUrl")

struct VipAddLevelResponse {}

struct VipAddXpRequest {
  1: required i32 amount
} (path = "VipAddXpUrl")

struct VipAddXpResponse {}

struct VipDebugExpireRequest {} (path = "VipDebugExpireUrl")

struct VipDebugExpireResponse {}

struct VipDebugGiveTrialRequest {} (path = "VipDebugGiveTrialUrl")

struct VipDebugGiveTrialResponse {}

struct VipDebugRemoveSubscriptionReceiptRequest {
  1: required bool preview
  10: optional RemoveReceiptPayloadApple applePayload
  11: optional RemoveReceiptPayloadGoogle googlePayload
} (path = "VipDebugRemoveSubscriptionReceiptUrl")

struct VipDebugRemoveSubscriptionReceiptResponse {
  1: required string gamerId
  2: required string subscriptionId
}

struct VipDebugRenewRequest {} (path = "VipDebugRenewUrl")

struct VipDebugRenewResponse {}

struct VipDebugResetActivationRequest {} (path = "VipDebugResetActivationUrl")

struct VipDebugResetActivationResponse {}

struct VipResetLevelRequest {} (path = "VipResetLevelUrl")

struct VipResetLevelResponse {}

struct WriteDataRequest {
  1: required string id
  2: required i32 size
} (path = "WriteDataUrl")

struct WriteDataResponse {}

enum ErrorType {
  Unknown = 0
  PopupAccountLocked = 1
  PopupRateLimit = 2
  PopupForcedUpdate = 3
  PopupMaintenanceMessage = 4
  PopupLootBoxEmpty = 5
}
