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

struct AddFriendInviteRequest {}

struct AddFriendInviteResponse {}

struct AddInboxGiftRequest {
  1: optional i32 giftCount
}

struct AddInboxGiftResponse {}

struct AddTestBucketRequest {
  1: required string bucket
}

struct AddTestBucketResponse {}

struct BypassTutorialRequest {}

struct BypassTutorialResponse {}

struct ClearAllTutorialStatesRequest {}

struct ClearAllTutorialStatesResponse {}

struct ClearCompletedCraftingRecipesRequest {}

struct ClearCompletedCraftingRecipesResponse {}

struct ClearCompletedLootConversionsRequest {}

struct ClearCompletedLootConversionsResponse {}

struct ClearDungeonProgressRequest {}

struct ClearDungeonProgressResponse {}

struct ClearPopupMessagesBlacklistRequest {}

struct ClearPopupMessagesBlacklistResponse {}

struct ClearShadowLeaderboardsRequest {}

struct ClearShadowLeaderboardsResponse {}

struct DepleteStaminaRequest {}

struct DepleteStaminaResponse {}

struct DrawLootBoxRequest {
  1: required string lootBoxId
  2: required i32 amountToDraw
}

struct DrawLootBoxResponse {}

struct EvalGatesRequest {
  1: required list<gates.Gate2> gates
}

struct EvalGatesResponse {
  1: required list<bool> results
}

struct FillActiveLeaderboardDivisionsRequest {}

struct FillActiveLeaderboardDivisionsResponse {}

struct FillActiveLeaderboardLeaguesRequest {}

struct FillActiveLeaderboardLeaguesResponse {}

struct FillGuildRequest {}

struct FillGuildResponse {}

struct ForceClaimInboxMessagesRequest {}

struct ForceClaimInboxMessagesResponse {}

struct GetActiveAllyMissionsRequest {}

struct GetActiveAllyMissionsResponse {
  1: required list<quests.AllyMission> allyMissions
}

struct GiveAutoGachaGiftsRequest {}

struct GiveAutoGachaGiftsResponse {}

struct GiveCratesRequest {}

struct GiveCratesResponse {}

struct GiveCurrencyRequest {
  1: required string currencyId
  2: required i32 currencyAmount
}

struct GiveCurrencyResponse {}

struct GiveGiftsRequest {}

struct GiveGiftsResponse {}

struct GiveHeroesRequest {}

struct GiveHeroesResponse {}

struct GiveInboxGiftRequest {
  1: required string debugInboxGiftId
}

struct GiveInboxGiftResponse {}

struct GuildMaxFillMembersRequest {}

struct GuildMaxFillMembersResponse {}

struct GuildWarEndMatchInOneMinuteRequest {
  1: required string activityId
}

struct GuildWarEndMatchInOneMinuteResponse {}

struct GuildWarEndMatchNowRequest {
  1: required string activityId
}

struct GuildWarEndMatchNowResponse {}

struct GuildWarReplenishAttacksRequest {
  1: required string activityId
}

struct GuildWarReplenishAttacksResponse {}

struct GuildWarResetLeaderboardAndRewardsResponse {}

struct GuildWarResetMatchRequest {
  1: required string activityId
}

struct GuildWarResetMatchResponse {}

struct GuildWarResetMatchResultViewedRequest {
  1: required string matchId
}

struct GuildWarResetMatchResultViewedResponse {}

struct GuildWarResetSeasonRequest {
  1: required string activityId
}

struct GuildWarResetSeasonResponse {}

struct GuildWarResetSeasonResultViewedRequest {
  1: required string activityId
}

struct GuildWarResetSeasonResultViewedResponse {}

struct InboxCampaignResetClaimRequest {
  1: optional string inboxCampaignId
}

struct InboxCampaignResetClaimResponse {}

struct IncreaseHeroMaxRequest {}

struct IncreaseHeroMaxResponse {}

struct LevelUpRequest {
  2: optional i32 numberOfLevels = 1
}

struct LevelUpResponse {}

struct MaxLevelAllOwnedHeroesRequest {}

struct MaxLevelAllOwnedHeroesResponse {}

struct MaxLevelAllOwnedRelicsRequest {}

struct MaxLevelAllOwnedRelicsResponse {}

struct MaxOutCurrenciesRequest {}

struct MaxOutCurrenciesResponse {}

struct MaxOutRelicsRequest {}

struct MaxOutRelicsResponse {}

struct MaxOutScrollsRequest {}

struct MaxOutScrollsResponse {}

struct ReadDataRequest {
  1: required string id
}

struct ReadDataResponse {
  1: required string data
}

struct RefreshRaidBossListRequest {}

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
}

struct RemoveTestBucketResponse {}

struct ResetAccountRequest {
  1: required string dat (secret)
  2: required string gameId
  3: required string grantType
  4: optional bool maxCurrencies
  5: optional i32 heroCount
  6: optional i32 rank
}

struct ResetAccountResponse {}

struct ResetAllQuestsRequest {}

struct ResetAllQuestsResponse {}

struct ResetCurrenciesRequest {
  1: required set<common.LootItemType> lootItemTypes
  2: optional map<common.LootItemType, set<string>> itemIds
}

struct ResetCurrenciesResponse {}

struct ResetLeaderboardProgressRequest {}

struct ResetLeaderboardProgressResponse {}

struct ResetLootBoxesRequest {}

struct ResetLootBoxesResponse {}

struct ResetPlaytestGameStateRequest {}

struct ResetPlaytestGameStateResponse {}

struct ResetPurchaseHistoryRequest {}

struct ResetPurchaseHistoryResponse {}

struct ResetQuestRequest {
  1: required string questId
}

struct ResetQuestResponse {}

struct ResetSeenOfferRequest {}

struct ResetSeenOfferResponse {}

struct ResetSocialCooldownTimersRequest {}

struct ResetSocialCooldownTimersResponse {}

struct ResetSubscriptionOfferHistoryRequest {}

struct ResetSubscriptionOfferHistoryResponse {}

struct ResetTutorialStatesRequest {}

struct ResetTutorialStatesResponse {}

struct ResetUnlockedSkinsRequest {}

struct ResetUnlockedSkinsResponse {}

struct SellAllUnequippedHeroesRequest {}

struct SellAllUnequippedHeroesResponse {}

struct SellAllUnequippedRelicsRequest {}

struct SellAllUnequippedRelicsResponse {}

struct SendTestPushNotificationRequest {
  1: optional string appleDeviceToken (secret)
  2: optional string googleRegistrationId (secret)
  3: optional i32 delaySeconds
}

struct SendTestPushNotificationResponse {}

struct SendTestSystemChatRequest {}

struct SendTestSystemChatResponse {}

struct SetGlobalTimeTravelRequest {
  1: required i64 time
}

struct SetGlobalTimeTravelResponse {}

struct SetInactiveRequest {
  1: required common.DateTimeUTC dateTimeUtc
}

struct SetInactiveResponse {}

struct SetLootBoxAllGroupAmountRequest {
  1: required string lootBoxId
  2: required i32 amountToLeave
}

struct SetLootBoxAllGroupAmountResponse {}

struct SetLootBoxSkipGroupAmountRequest {
  1: required string lootBoxId
  2: required i32 amountToLeave
}

struct SetLootBoxSkipGroupAmountResponse {}

struct SetQuestCompletedRequest {
  1: required string questId
}

struct SetQuestCompletedResponse {}

struct SetQuestProgressRequest {
  1: required string questId
  2: required i64 progress
}

struct SetQuestProgressResponse {}

struct SetSimulatedLatencyRequest {
  1: required i64 latency
}

struct SetSimulatedLatencyResponse {}

struct SetTeamRequest {
  1: required map<i32, collection.Hero> heroes
  2: required list<collection.Relic> relics
  3: required string display
}

struct SetTeamResponse {}

struct SimulateErrorRequest {
  1: required ErrorType errorType
}

struct SimulateErrorResponse {}

struct SkipLootBoxRequest {
  1: required string lootBoxId
}

struct SkipLootBoxResponse {}

struct SpawnRaidBossRequest {
  1: required string raidBossId
  2: required i32 level
}

struct SpawnRaidBossResponse {}

struct StartAtQuestRequest {
  1: required string questId
}

struct StartAtQuestResponse {}

struct UnclaimAdminMessagesRequest {}

struct UnclaimAdminMessagesResponse {}

struct UnclaimLeaderboardRewardsRequest {}

struct UnclaimLeaderboardRewardsResponse {}

struct UnlockAllMissionsRequest {}

struct UnlockAllMissionsResponse {}

struct UnlockAllSkinsRequest {}

struct UnlockAllSkinsResponse {}

struct VipAddLevelRequest {
  1: required i32 amount
}

struct VipAddLevelResponse {}

struct VipAddXpRequest {
  1: required i32 amount
}

struct VipAddXpResponse {}

struct VipDebugExpireRequest {}

struct VipDebugExpireResponse {}

struct VipDebugGiveTrialRequest {}

struct VipDebugGiveTrialResponse {}

struct VipDebugRemoveSubscriptionReceiptRequest {
  1: required bool preview
  10: optional RemoveReceiptPayloadApple applePayload
  11: optional RemoveReceiptPayloadGoogle googlePayload
}

struct VipDebugRemoveSubscriptionReceiptResponse {
  1: required string gamerId
  2: required string subscriptionId
}

struct VipDebugRenewRequest {}

struct VipDebugRenewResponse {}

struct VipDebugResetActivationRequest {}

struct VipDebugResetActivationResponse {}

struct VipResetLevelRequest {}

struct VipResetLevelResponse {}

struct WriteDataRequest {
  1: required string id
  2: required i32 size
}

struct WriteDataResponse {}

enum ErrorType {
  Unknown = 0
  PopupAccountLocked = 1
  PopupRateLimit = 2
  PopupForcedUpdate = 3
  PopupMaintenanceMessage = 4
  PopupLootBoxEmpty = 5
}
