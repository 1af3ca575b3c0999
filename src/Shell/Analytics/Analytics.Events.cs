namespace QV;

// The event catalogue. Events of battles, guild wars and raid boss claims are in the class GameAnalytics.
public sealed partial class Analytics
{
    // --- Launch and navigation

    /// <summary>Reports a screen, and adds it to the history.</summary>
    public void ScreenView(string screenName, string? details, string? detailsTuid)
    {
        AddScene(screenName, details, updateNavigationHistory: true);
        HandleAction(module => module.ScreenView(screenName, details, detailsTuid, History));
    }

    /// <summary>Reports a button that leads to another screen.</summary>
    /// <param name="fromTuid">The id of the hero, relic or other item that the first screen shows.</param>
    public void NavigationButtonPress(
        string fromScreenName, string? fromInfo, string toScreenName, string? toInfo = "", string? fromTuid = "", string? toTuid = "") =>
        HandleAction(module => module.NavigationButtonPress(fromScreenName, fromInfo, toScreenName, toInfo, fromTuid, toTuid, History));

    public void SetGamerId(string gamerId) => HandleAction(module => module.SetGamerId(gamerId));
    public void FreshInstall() => HandleAction(module => module.FreshInstall());
    public void LogLaunchId() => HandleAction(module => module.LogLaunchId());
    public void SocialLinkOpen(Config.SocialLink socialLink, bool firstClaim) =>
        HandleAction(module => module.SocialLinkOpen(socialLink, firstClaim));

    // --- Purchases

    public void IAPTransaction(string storeName, string transactionId, string itemName, string itemId, string itemCategory, float price, long priceMicros,
        string currencyCode, string productInstanceId) =>
        HandleAction(module =>
            module.IAPTransaction(storeName, transactionId, itemName, itemId, itemCategory, price, priceMicros, currencyCode, productInstanceId));
    public void PurchaseStoreProduct(Config.StoreProduct product, string purchaseType, string? screenDetails) =>
        HandleAction(module => module.PurchaseStoreProduct(product, purchaseType, screenDetails));
    public void PurchaseStoreProductWithResponse(Config.StoreProduct product, string purchaseType, string? screenDetails,
        Protocol.PurchaseItemResponse response) =>
        HandleAction(module => module.PurchaseStoreProductWithResponse(product, purchaseType, screenDetails, response));
    public void RecurringPassClaim(Config.StoreProduct product, int recurringIndex, int recurringTotal, string productInstanceId) =>
        HandleAction(module => module.RecurringPassClaim(product, recurringIndex, recurringTotal, productInstanceId));
    public void PurchaseCardOffer(Config.CardOffer cardOffer, string? screenDetails) =>
        HandleAction(module => module.PurchaseCardOffer(cardOffer, screenDetails));
    public void PurchaseGachaOffer(string offerId, Protocol.PurchasePack resultPack, string? screenDetails, bool isRespin) =>
        HandleAction(module => module.PurchaseGachaOffer(offerId, resultPack, screenDetails, isRespin));
    public void StoreRestock(Config.Store store) => HandleAction(module => module.StoreRestock(store));
    public void PurchaseSubscriptionOffer(Config.SubscriptionOffer subsOffer, string? screenDetails, bool wasVipActive) =>
        HandleAction(module => module.PurchaseSubscriptionOffer(subsOffer, screenDetails, wasVipActive));

    // --- The player

    public void PlayerState(Profile.Player player) => HandleAction(module => module.PlayerState(player));
    public void TutorialStep(string tutorialState) => HandleAction(module => module.TutorialStep(tutorialState));
    public void InboxClaim(Profile.InboxMessage inboxMessage) => HandleAction(module => module.InboxClaim(inboxMessage));
    public void NetworkError(string url, string? reason, string? details) =>
        HandleAction(module => module.NetworkError(url, reason, WithoutSecrets(details)));
    public void ClientError(string? reason, string? details) => HandleAction(module => module.ClientError(WithoutSecrets(reason), WithoutSecrets(details)));

    private static string? WithoutSecrets(string? text) => text is null ? null : FileLogger.Instance.WithoutSecrets(text);
    public void PlayerRankUp(Profile.Player player) => HandleAction(module => module.PlayerRankUp(player));

    // --- Friends

    public void FriendRequestSent(string missionId, string missionInstanceId, Profile.SocialBasicInfo friendInfo) =>
        HandleAction(module => module.FriendRequestSent(missionId, missionInstanceId, friendInfo));
    public void FriendRequestAccept(Profile.SocialBasicInfo friendInfo, string fromScene) =>
        HandleAction(module => module.FriendRequestAccept(friendInfo, fromScene));
    public void FriendRequestReject(Profile.SocialBasicInfo friendInfo, string fromScene, string instanceId) =>
        HandleAction(module => module.FriendRequestReject(friendInfo, fromScene, instanceId));
    public void FriendRequestRejectAll(List<Profile.SocialBasicInfo> friends, string fromScene, string instanceId) =>
        HandleAction(module => module.FriendRequestRejectAll(friends, fromScene, instanceId));
    public void FriendRemove(Profile.SocialBasicInfo friendInfo, string fromScene) =>
        HandleAction(module => module.FriendRemove(friendInfo, fromScene));
    public void FriendWakeup(Profile.SocialBasicInfo friendInfo, string fromScene) =>
        HandleAction(module => module.FriendWakeup(friendInfo, fromScene));
    public void FriendThank(Profile.SocialBasicInfo friendInfo, string fromScene) =>
        HandleAction(module => module.FriendThank(friendInfo, fromScene));

    // --- Heroes

    public void HeroMaxUpgrade(Config.HeroMaxUpgrade heroMaxUpgrade) => HandleAction(module => module.HeroMaxUpgrade(heroMaxUpgrade));
    public void TeamEquip(Profile.Team team) => HandleAction(module => module.TeamEquip(team));
    public void HeroFusion(string guid, Profile.Hero initialHero, Profile.Hero finalHero, int cost, int fortuneResult, List<Profile.Hero> materials) =>
        HandleAction(module => module.HeroFusion(guid, initialHero, finalHero, cost, fortuneResult, materials));
    public void FortuneRespin(string guid, Profile.Hero hero, int fortuneResult, string currencyId, int currencyCost) =>
        HandleAction(module => module.FortuneRespin(guid, hero, fortuneResult, currencyId, currencyCost));
    public void HeroSell(Profile.Hero hero, string guid) => HandleAction(module => module.HeroSell(hero, guid));
    public void XpPotionsFusion(string guid, Profile.Hero initialHero, Profile.Hero finalHero, int cost, int fortuneResult,
        IReadOnlyDictionary<string, int> materials) =>
        HandleAction(module => module.XpPotionsFusion(guid, initialHero, finalHero, cost, fortuneResult, materials));
    public void HeroAwakening(string guid, Profile.Hero initialHero, Profile.Hero finalHero, string currencyId, int currencyCost, Profile.Hero consumedHero) =>
        HandleAction(module => module.HeroAwakening(guid, initialHero, finalHero, currencyId, currencyCost, consumedHero));

    // --- Missions

    public void MissionTicketStart(Protocol.RaidTicketMissionResponse ticketMission) =>
        HandleAction(module => module.MissionTicketStart(ticketMission));
    public void MissionTicketSuccess(Protocol.RaidTicketMissionResponse ticketMission) =>
        HandleAction(module => module.MissionTicketSuccess(ticketMission));
    public void MissionTicketReward(Protocol.RaidTicketMissionResponse ticketMission, string itemType, string itemId, long itemQuantity) =>
        HandleAction(module => module.MissionTicketReward(ticketMission, itemType, itemId, itemQuantity));
    public void AllyMissionStart(Profile.ProfileAllyMission allyMission) => HandleAction(module => module.AllyMissionStart(allyMission));
    public void AllyMissionClaim(Profile.ProfileAllyMission allyMission) => HandleAction(module => module.AllyMissionClaim(allyMission));
    public void ChangeLeaderboardUp(Profile.Leaderboard leaderboard, int oldValue, int newValue) =>
        HandleAction(module => module.ChangeLeaderboardUp(leaderboard, oldValue, newValue));

    // --- Raid bosses

    public void RaidBossBattleStart(Profile.RaidBoss raidBoss, bool isPowerAttack) =>
        HandleAction(module => module.RaidBossBattleStart(raidBoss, isPowerAttack));
    public void RaidBossBattleAttack(Profile.RaidBoss raidBoss, double damage) =>
        HandleAction(module => module.RaidBossBattleAttack(raidBoss, damage));
    public void RaidBossBattleTimeout(Profile.RaidBoss raidBoss) => HandleAction(module => module.RaidBossBattleTimeout(raidBoss));
    public void RaidBossBattleFailure(Profile.RaidBoss raidBoss) => HandleAction(module => module.RaidBossBattleFailure(raidBoss));
    public void RaidBossVictory(Profile.RaidBoss raidBoss) => HandleAction(module => module.RaidBossVictory(raidBoss));
    public void RaidBossRally(Profile.RaidBoss raidBoss, List<string> gamerIds, bool isAutoRally, List<Profile.SocialBasicInfo> guildMembers) =>
        HandleAction(module => module.RaidBossRally(raidBoss, gamerIds, isAutoRally, guildMembers));
    public void RaidBossBegin(Profile.RaidBoss raidBoss) => HandleAction(module => module.RaidBossBegin(raidBoss));
    public void RaidBossDismiss(Profile.RaidBoss raidBoss) => HandleAction(module => module.RaidBossDismiss(raidBoss));
    public void RaidBossListView(Config.RaidBossActivity activity, List<Profile.RaidBoss> raidBossList) =>
        HandleAction(module => module.RaidBossListView(activity, raidBossList));

    // --- Ads

    public void AdVideoRequest(string fromScene, string instanceId, string availabilityString) =>
        HandleAction(module => module.AdVideoRequest(fromScene, instanceId, availabilityString));
    public void AdVideoPlay(string instanceId, string providerName) => HandleAction(module => module.AdVideoPlay(instanceId, providerName));
    public void AdVideoFinished(string instanceId, string providerName) => HandleAction(module => module.AdVideoFinished(instanceId, providerName));

    // --- Guilds

    public void GuildCreate(Profile.GuildInfo guildInfo) => HandleAction(module => module.GuildCreate(guildInfo));
    public void GuildMemberCountChange(Profile.GuildInfo guildInfo, int previousCount, int newCount) =>
        HandleAction(module => module.GuildMemberCountChange(guildInfo, previousCount, newCount));
    public void GuildApply(Profile.GuildInfo guildInfo) => HandleAction(module => module.GuildApply(guildInfo));
    public void GuildAccept(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        HandleAction(module => module.GuildAccept(guildInfo, targetGamerId, fromScene));
    public void GuildAutoAccept(Profile.GuildInfo guildInfo) => HandleAction(module => module.GuildAutoAccept(guildInfo));
    public void GuildReject(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        HandleAction(module => module.GuildReject(guildInfo, targetGamerId, fromScene));
    public void GuildRejectAll(Profile.GuildInfo guildInfo, List<Profile.InboxGuildInvite> invites, string fromScene) =>
        HandleAction(module => module.GuildRejectAll(guildInfo, invites, fromScene));
    public void GuildAutoReject(Profile.GuildInfo guildInfo) => HandleAction(module => module.GuildAutoReject(guildInfo));
    public void GuildInviteAccept(Profile.GuildInfo guildInfo, bool joinSuccessful, string fromScene) =>
        HandleAction(module => module.GuildInviteAccept(guildInfo, joinSuccessful, fromScene));
    public void GuildInviteReject(Profile.GuildInfo guildInfo, string fromScene) =>
        HandleAction(module => module.GuildInviteReject(guildInfo, fromScene));
    public void GuildInviteSend(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        HandleAction(module => module.GuildInviteSend(guildInfo, targetGamerId, fromScene));
    public void GuildEdit(Profile.GuildInfo guildInfo, Profile.GuildInfo guildInfoBefore) =>
        HandleAction(module => module.GuildEdit(guildInfo, guildInfoBefore));
    public void GuildLeave(Profile.GuildInfo guildInfo) => HandleAction(module => module.GuildLeave(guildInfo));
    public void GuildPromote(Profile.GuildInfo guildInfo, string targetGamerId, Config.GuildMemberType fromMemberType,
        Config.GuildMemberType toMemberType, string fromScene) =>
        HandleAction(module => module.GuildPromote(guildInfo, targetGamerId, fromMemberType, toMemberType, fromScene));
    public void GuildDemote(Profile.GuildInfo guildInfo, string targetGamerId, Config.GuildMemberType fromMemberType,
        Config.GuildMemberType toMemberType, string fromScene) =>
        HandleAction(module => module.GuildDemote(guildInfo, targetGamerId, fromMemberType, toMemberType, fromScene));
    public void GuildKick(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) =>
        HandleAction(module => module.GuildKick(guildInfo, targetGamerId, fromScene));
    public void GuildMessage(Profile.GuildInfo guildInfo, string messageGuid) => HandleAction(module => module.GuildMessage(guildInfo, messageGuid));
    public void GuildSearch(string searchString, Profile.GuildInfo? guildInfo) => HandleAction(module => module.GuildSearch(searchString, guildInfo));
    public void GuildMissionSend(Profile.GuildInfo guildInfo, string targetGamerId, Analytics.MissionType missionType, string missionId) =>
        HandleAction(module => module.GuildMissionSend(guildInfo, targetGamerId, missionType, missionId));
    public void GuildNavigation(Profile.GuildInfo? guildInfo, string fromScreenName, string? fromInfo, string toScreenName, string? toInfo,
        string? fromTuid, string? toTuid) =>
        HandleAction(module => module.GuildNavigation(guildInfo, fromScreenName, fromInfo, toScreenName, toInfo, fromTuid, toTuid));
    public void GuildGiftSendAutomatic(Profile.GuildInfo guildInfo, IReadOnlyDictionary<string, long> playerGifts) =>
        HandleAction(module => module.GuildGiftSendAutomatic(guildInfo, playerGifts));
    public void GuildGiftSend(Profile.GuildInfo guildInfo, string giftId, IReadOnlyDictionary<string, int> recipients) =>
        HandleAction(module => module.GuildGiftSend(guildInfo, giftId, recipients));

    // --- Others

    public void GuildWarSetTeam(List<string> profileHeroIds, List<string> relicIds) =>
        HandleAction(module => module.GuildWarSetTeam(profileHeroIds, relicIds));
    public void ProfileBioEdit(Profile.Bio newBio, Profile.Bio? oldBio) => HandleAction(module => module.ProfileBioEdit(newBio, oldBio));
    public void VipActivate(bool trial) => HandleAction(module => module.VipActivate(trial, History));
    public void VipLockedView() => HandleAction(module => module.VipLockedView(History));
    public void AppLaunchAuthSetup() => HandleAction(module => module.AppLaunchAuthSetup());
    public void AppLaunchAuthRequest() => HandleAction(module => module.AppLaunchAuthRequest());
    public void AppLaunchAuthSuccess() => HandleAction(module => module.AppLaunchAuthSuccess());
    public void CrateRedeem(string crateId) => HandleAction(module => module.CrateRedeem(crateId));
}
