namespace QV;

/// <summary>
/// A back-end of the analytics, with one method for each event. Override those that it reports. Events whose arguments are
/// types of a feature are in <c>GameAnalyticsModule</c>.
/// </summary>
public abstract class AnalyticsModule
{
    /// <summary>Whether it reports to another company, which players can refuse.</summary>
    public virtual bool IsThirdParty => false;

    /// <summary>Runs once, right after the module has been registered.</summary>
    public virtual void Start(Analytics analytics) { }

    /// <summary>Runs when the module is removed: another player has signed in, or the player has refused to share data with other companies.</summary>
    public virtual void Stop() { }

    // --- Launch and navigation

    public virtual void SetGamerId(string gamerId) { }
    public virtual void FreshInstall() { }
    public virtual void LogLaunchId() { }
    public virtual void ScreenView(string screenName, string? details, string? detailsTuid, AnalyticsHistory history) { }
    public virtual void NavigationButtonPress(string fromScreenName, string? fromInfo, string toScreenName, string? toInfo, string? fromTuid, string? toTuid,
        AnalyticsHistory history)
    { }
    public virtual void SocialLinkOpen(Config.SocialLink socialLink, bool firstClaim) { }

    // --- Purchases

    public virtual void IAPTransaction(string storeName, string transactionId, string itemName, string itemId, string itemCategory, float price,
        long priceMicros, string currencyCode, string productInstanceId)
    { }
    public virtual void PurchaseStoreProduct(Config.StoreProduct product, string purchaseType, string? screenDetails) { }
    public virtual void PurchaseStoreProductWithResponse(Config.StoreProduct product, string purchaseType, string? screenDetails,
        Protocol.PurchaseItemResponse response)
    { }
    public virtual void RecurringPassClaim(Config.StoreProduct product, int recurringIndex, int recurringTotal, string productInstanceId) { }
    public virtual void PurchaseCardOffer(Config.CardOffer cardOffer, string? screenDetails) { }
    public virtual void PurchaseGachaOffer(string offerId, Protocol.PurchasePack resultPack, string? screenDetails, bool isRespin) { }
    public virtual void StoreRestock(Config.Store store) { }
    public virtual void PurchaseSubscriptionOffer(Config.SubscriptionOffer subsOffer, string? screenDetails, bool wasVipActive) { }

    // --- The player

    public virtual void PlayerState(Profile.Player player) { }
    public virtual void TutorialStep(string tutorialState) { }
    public virtual void InboxClaim(Profile.InboxMessage inboxMessage) { }
    public virtual void NetworkError(string url, string? reason, string? details) { }
    public virtual void ClientError(string? reason, string? details) { }
    public virtual void PlayerRankUp(Profile.Player player) { }

    // --- Friends

    public virtual void FriendRequestSent(string missionId, string missionInstanceId, Profile.SocialBasicInfo friendInfo) { }
    public virtual void FriendRequestAccept(Profile.SocialBasicInfo friendInfo, string fromScene) { }
    public virtual void FriendRequestReject(Profile.SocialBasicInfo friendInfo, string fromScene, string instanceId) { }
    public virtual void FriendRequestRejectAll(List<Profile.SocialBasicInfo> friends, string fromScene, string instanceId) { }
    public virtual void FriendRemove(Profile.SocialBasicInfo friendInfo, string fromScene) { }
    public virtual void FriendWakeup(Profile.SocialBasicInfo friendInfo, string fromScene) { }
    public virtual void FriendThank(Profile.SocialBasicInfo friendInfo, string fromScene) { }

    // --- Heroes

    public virtual void HeroMaxUpgrade(Config.HeroMaxUpgrade heroMaxUpgrade) { }
    public virtual void TeamEquip(Profile.Team team) { }
    public virtual void HeroFusion(string guid, Profile.Hero initialHero, Profile.Hero finalHero, int cost, int fortuneResult, List<Profile.Hero> materials) { }
    public virtual void HeroEvolution(string guid, Profile.Hero initialHero, Profile.Hero finalHero) { }
    public virtual void FortuneRespin(string guid, Profile.Hero hero, int fortuneResult, string currencyId, int currencyCost) { }
    public virtual void HeroSell(Profile.Hero hero, string guid) { }
    public virtual void CatalystCraft(string initialId) { }
    public virtual void XpPotionsFusion(string guid, Profile.Hero initialHero, Profile.Hero finalHero, int cost, int fortuneResult,
        IReadOnlyDictionary<string, int> materials)
    { }
    public virtual void HeroAwakening(string guid, Profile.Hero initialHero, Profile.Hero finalHero, string currencyId, int currencyCost,
        Profile.Hero consumedHero)
    { }

    // --- Missions

    public virtual void MissionTicketStart(Protocol.RaidTicketMissionResponse ticketMission) { }
    public virtual void MissionTicketSuccess(Protocol.RaidTicketMissionResponse ticketMission) { }
    public virtual void MissionTicketReward(Protocol.RaidTicketMissionResponse ticketMission, string itemType, string itemId, long itemQuantity) { }
    public virtual void AllyMissionStart(Profile.ProfileAllyMission allyMission) { }
    public virtual void AllyMissionClaim(Profile.ProfileAllyMission allyMission) { }
    public virtual void ChangeLeaderboardUp(Profile.Leaderboard leaderboard, int oldValue, int newValue) { }

    // --- Raid bosses

    public virtual void RaidBossBattleStart(Profile.RaidBoss raidBoss, bool isPowerAttack) { }
    public virtual void RaidBossBattleAttack(Profile.RaidBoss raidBoss, double damage) { }
    public virtual void RaidBossBattleTimeout(Profile.RaidBoss raidBoss) { }
    public virtual void RaidBossBattleFailure(Profile.RaidBoss raidBoss) { }
    public virtual void RaidBossVictory(Profile.RaidBoss raidBoss) { }
    public virtual void RaidBossRally(Profile.RaidBoss raidBoss, List<string> gamerIds, bool isAutoRally, List<Profile.SocialBasicInfo> guildMembers) { }
    public virtual void RaidBossBegin(Profile.RaidBoss raidBoss) { }
    public virtual void RaidBossDismiss(Profile.RaidBoss raidBoss) { }
    public virtual void RaidBossListView(Config.RaidBossActivity activity, List<Profile.RaidBoss> raidBossList) { }

    // --- Ads

    public virtual void AdVideoRequest(string fromScene, string instanceId, string availabilityString) { }
    public virtual void AdVideoPlay(string instanceId, string providerName) { }
    public virtual void AdVideoFinished(string instanceId, string providerName) { }

    // --- Guilds

    public virtual void GuildCreate(Profile.GuildInfo guildInfo) { }
    public virtual void GuildMemberCountChange(Profile.GuildInfo guildInfo, int previousCount, int newCount) { }
    public virtual void GuildApply(Profile.GuildInfo guildInfo) { }
    public virtual void GuildAccept(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) { }
    public virtual void GuildAutoAccept(Profile.GuildInfo guildInfo) { }
    public virtual void GuildReject(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) { }
    public virtual void GuildRejectAll(Profile.GuildInfo guildInfo, List<Profile.InboxGuildInvite> invites, string fromScene) { }
    public virtual void GuildAutoReject(Profile.GuildInfo guildInfo) { }
    public virtual void GuildInviteAccept(Profile.GuildInfo guildInfo, bool joinSuccessful, string fromScene) { }
    public virtual void GuildInviteReject(Profile.GuildInfo guildInfo, string fromScene) { }
    public virtual void GuildInviteSend(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) { }
    public virtual void GuildEdit(Profile.GuildInfo guildInfo, Profile.GuildInfo guildInfoBefore) { }
    public virtual void GuildLeave(Profile.GuildInfo guildInfo) { }
    public virtual void GuildPromote(Profile.GuildInfo guildInfo, string targetGamerId, Config.GuildMemberType fromMemberType,
        Config.GuildMemberType toMemberType, string fromScene)
    { }
    public virtual void GuildDemote(Profile.GuildInfo guildInfo, string targetGamerId, Config.GuildMemberType fromMemberType,
        Config.GuildMemberType toMemberType, string fromScene)
    { }
    public virtual void GuildKick(Profile.GuildInfo guildInfo, string targetGamerId, string fromScene) { }
    public virtual void GuildMessage(Profile.GuildInfo guildInfo, string messageGuid) { }
    public virtual void GuildSearch(string searchString, Profile.GuildInfo? guildInfo) { }
    public virtual void GuildMissionSend(Profile.GuildInfo guildInfo, string targetGamerId, Analytics.MissionType missionType, string missionId) { }
    public virtual void GuildNavigation(Profile.GuildInfo? guildInfo, string fromScreenName, string? fromInfo, string toScreenName, string? toInfo,
        string? fromTuid, string? toTuid)
    { }
    public virtual void GuildGiftSendAutomatic(Profile.GuildInfo guildInfo, IReadOnlyDictionary<string, long> playerGifts) { }
    public virtual void GuildGiftSend(Profile.GuildInfo guildInfo, string giftId, IReadOnlyDictionary<string, int> recipients) { }

    // --- Others

    public virtual void GuildWarSetTeam(List<string> profileHeroIds, List<string> relicIds) { }
    public virtual void ProfileBioEdit(Profile.Bio newBio, Profile.Bio? oldBio) { }
    public virtual void VipActivate(bool trial, AnalyticsHistory analyticsHistory) { }
    public virtual void VipLockedView(AnalyticsHistory analyticsHistory) { }
    public virtual void AppLaunchAuthSetup() { }
    public virtual void AppLaunchAuthRequest() { }
    public virtual void AppLaunchAuthSuccess() { }
    public virtual void CrateRedeem(string crateId) { }
}
