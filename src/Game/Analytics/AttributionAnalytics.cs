using System.Globalization;
using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV;

/// <summary>Reports milestones, spendings and purchases to a service that finds out which campaigns bring players.</summary>
public sealed class AttributionAnalytics() : OutsideAnalytics("attribution")
{
    /// <summary>Marks the event of a purchase. It is the same for all players and purchases.</summary>
    private const string PurchaseEvent = "5e0a7d28f3b19c64a8e2d07f1c5b93ea";

    /// <summary>Counted from 0, as in the profile. Players see one more, and so does the service.</summary>
    private static readonly HashSet<long> RankMilestones = [1, 2, 3, 7, 9, 11, 14, 19, 24, 29];

    private bool _hasReportedChat;

    private static Data Data => ConfigManager.Data;

    public override void Start(Analytics analytics)
    {
        base.Start(analytics);
        Send("AppLaunch");
    }

    public override void SetGamerId(string gamerId)
    {
        base.SetGamerId(gamerId);
        Send("registration", ("registered_user_id", gamerId));
    }

    public override void IAPTransaction(string storeName, string transactionId, string itemName, string itemId, string itemCategory, float price,
        long priceMicros, string currencyCode, string productInstanceId) =>
        Send("__iap__", ("ps", PurchaseEvent), ("pk", itemId), ("pn", itemName), ("pc", itemCategory), ("pcc", currencyCode), ("pq", 1), ("pp", price),
            ("r", price));

    // --- Progress

    public override void TutorialStep(string tutorialState)
    {
        if (tutorialState == SecondBattle) Send("Tutorial_complete", ("ts", false));
    }

    public override void MissionWaveStart(StartMissionResponse startMission, Team team, Battle battle, MissionParentType missionParentType)
    {
        if (startMission.MissionId == Data.TutorialOverrides.Battle1Mission && battle.CurrentWaveIdx == 1) Send("FirstWaveComplete", ("wv", 1));
    }

    public override void MissionSuccess(StartMissionResponse startMission, Team team, Battle battle, MissionParentType missionParentType)
    {
        var mission = startMission.MissionId;
        Send("Level_up", ("lvl", mission));
        if (mission == Data.TutorialOverrides.Battle1Mission) Send("FirstBattleComplete", ("ms", mission));
        if (Data.AnalyticsSettings.MissionMilestones?.TryGetValue(mission, out var milestone) == true)
            Send(string.Create(CultureInfo.InvariantCulture, $"Level_up_{milestone}"), ("lvl", mission));
        if (missionParentType == MissionParentType.DungeonQuest) Send("DungeonMissionSuccess", ("missionid", mission));
    }

    public override void PlayerRankUp(Player player)
    {
        if (player.Stats?.Level is { } level && RankMilestones.Contains(level))
            Send(string.Create(CultureInfo.InvariantCulture, $"Rank_{level + 1}"), ("r", level + 1), ("registered_user_id", Service.User));
    }

    public override void AllyMissionStart(ProfileAllyMission allyMission) => Send("AllyMissionStart", ("missionid", allyMission.ConfigAllyMissionId));

    public override void ScreenView(string screenName, string? details, string? detailsTuid, AnalyticsHistory history)
    {
        if (screenName == $"{Scene.VipDetails}") Send("ScreenViewVipDetails", ("id", screenName));
    }

    public override void AdVideoFinished(string instanceId, string providerName) => Send("AdVideo_Watch", ("pvd", providerName));

    public override void CrateRedeem(string crateId) => Send("crate_redeem", ("crate_id", crateId));

    // --- Spendings

    public override void PurchaseStoreProduct(StoreProduct product, string purchaseType, string? screenDetails)
    {
        if (!product.IsIAP) LogCurrencySpend(product.BillingCurrencyId, product.BillingPrice);
    }

    public override void PurchaseStoreProductWithResponse(StoreProduct product, string purchaseType, string? screenDetails, PurchaseItemResponse response) =>
        PurchaseStoreProduct(product, purchaseType, screenDetails);

    public override void PurchaseCardOffer(CardOffer cardOffer, string? screenDetails)
    {
        if (!cardOffer.IsIAP) LogCurrencySpend(cardOffer.CurrencyId, cardOffer.CurrencyCost);
    }

    public override void PurchaseGachaOffer(string offerId, PurchasePack resultPack, string? screenDetails, bool isRespin)
    {
        if (Data.GachaOffers.GetValueOrDefault(offerId) is { IsIAP: false } offer) LogCurrencySpend(offer.CurrencyId, offer.CurrencyCost);
    }

    public override void PurchaseSubscriptionOffer(SubscriptionOffer subsOffer, string? screenDetails, bool wasVipActive)
    {
        if (!wasVipActive && ProfileManager.Player is { VipInfo.Active: true, Stats: { } stats }) Send("VipSubscription", ("l", stats.VipLevel + 1));
    }

    public override void StoreRestock(Store store) => LogCurrencySpend(store.RestockCurrencyId, store.RestockCurrencyAmount);

    public override void HeroMaxUpgrade(HeroMaxUpgrade heroMaxUpgrade) => LogCurrencySpend(heroMaxUpgrade.CurrencyId, heroMaxUpgrade.CurrencyAmount);

    public override void FortuneRespin(string guid, Profile.Hero hero, int fortuneResult, string currencyId, int currencyCost)
    {
        LogCurrencySpend(currencyId, currencyCost);
        Send("FortuneRespin", ("id", hero.ConfigHeroId));
    }

    public override void MissionContinue(StartMissionResponse startMission, Team team, Battle battle, string continueType, MissionParentType missionParentType)
    {
        if (continueType == TallixAnalytics.PaidContinue)
            LogCurrencySpend(Data.Settings.InvestedContinueCurrencyId, Data.Settings.InvestedContinueCurrencyAmount);
    }

    // --- Friends and guilds

    public override void SocialLinkOpen(SocialLink socialLink, bool firstClaim)
    {
        if (firstClaim && socialLink.SocialLinkId == Data.AnalyticsSettings.FacebookSocialLinkId) Send("Facebook_Like");
    }

    public override void GuildMessage(GuildInfo guildInfo, string messageGuid)
    {
        if (!_hasReportedChat) Send("GuildChat_Post");
        _hasReportedChat = true;
    }

    public override void GuildApply(GuildInfo guildInfo) => Send("Guild_Join", ("tag", guildInfo.DisplayTag));

    public override void GuildInviteAccept(GuildInfo guildInfo, bool joinSuccessful, string fromScene)
    {
        if (joinSuccessful) GuildApply(guildInfo);
    }

    public override void GuildGiftSendAutomatic(GuildInfo guildInfo, IReadOnlyDictionary<string, long> playerGifts) =>
        Send("Guild_GiftSend", ("amt", playerGifts.Values.Sum()));

    public override void GuildGiftSend(GuildInfo guildInfo, string giftId, IReadOnlyDictionary<string, int> recipients) =>
        Send("Guild_GiftSend", ("amt", recipients.Values.Sum()));

    public override void InboxClaim(InboxMessage inboxMessage)
    {
        if (inboxMessage.HighlightedReward is { Type: LootItemType.Gift, Id: var gift } && Data.Gifts.ContainsKey(gift)) Send("Guild_GiftClaim", ("amt", 1));
    }

    public override void GuildMissionSend(GuildInfo guildInfo, string targetGamerId, Analytics.MissionType missionType, string missionId)
    {
        if (missionType == Analytics.MissionType.AllyMission) Send("GuildAllyMissionSend", ("missionid", missionId));
    }

    private void Send(string name, params (string Name, object? Value)[] attributes)
    {
        Service.Report(name, attributes);
        if (!DebugOptions.ShowDebugOptions) return;
        var pairs = attributes.Select(static attribute => string.Create(CultureInfo.InvariantCulture, $"\"{attribute.Name}\": {attribute.Value}"));
        Service.World.Log.Info($"Attribution event {name} {{{string.Join(", ", pairs)}}}");
    }

    /// <summary>Only gems cost money.</summary>
    private void LogCurrencySpend(string? currencyId, long currencyAmount)
    {
        if (currencyAmount > 0 && currencyId == Data.AnalyticsSettings.GemsSpendCurrencyId) Send("Gems_Spend", ("amt", currencyAmount));
    }
}
