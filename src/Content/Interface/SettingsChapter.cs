using QV.Config;

namespace QV.Content;

/// <summary>The global settings of the client.</summary>
public sealed class SettingsChapter : Chapter
{
    public override void Write()
    {
        var settings = Data.Settings;
        settings.GoldCurrencyId = Currencies.Gold;
        settings.StaminaCurrencyId = Currencies.Stamina;
        settings.HardCurrencyId = Currencies.Gems;
        settings.GearTargetAllIconAssetId = AssetOf("pictures/icons/heroes");
        settings.HonorPointsCurrencyId = Currencies.Honor;
        settings.AvailableRenamesCurrencyId = Currencies.Renames;
        settings.XpCurrencyId = Currencies.Experience;
        settings.WarnBelowTurn = 3;
        (settings.GuildWarZoomAmount, settings.GuildWarZoomTime) = (0.2, 0.6);
        settings.MaxAnimateRaidBossAttacks = 5;
        settings.InvestedContinueCurrencyId = Currencies.Gems;
        settings.InvestedContinueCurrencyAmount = 10;
        settings.ChipDamage = 1;
        settings.EnableSkillPhaseResolution = true;
        settings.FriendHonorPoints = 10;
        settings.GuildHonorPoints = 10;
        settings.StrangerHonorPoints = 5;
        settings.HonorPointsPerFriendSlot = 100;
        settings.CampaignWorldId = Campaign.World;
        settings.ProfileCampaignStarsWorldIds = [Campaign.World, Campaign.Upstairs];
        settings.PlayerDisplayMaxLength = 16;
        settings.PlayerDisplayAllowedCharacters = @"[\p{L}\p{N} _\-]";
        settings.PlayerBioMaxLength = 140;
        settings.PlayerHeroMaxInitial = 60;
        settings.MaxRelics = 100;
        settings.MaxGiftMessages = 50;
        settings.MaxFriendInvites = 50;
        settings.PollIntervalSeconds = 60;
        // The time to read a lesson of 22 words.
        settings.ToastDuration = 8;
        // Most of these have a button.
        settings.InAppToastDuration = 5;
        (settings.SocialRestingMinutes, settings.GuildMemberRestingMinutes) = (60, 30);
        settings.SocialInactiveMinutes = 60 * 24 * 3;
        settings.SocialMaxInactiveMinutes = 60 * 24 * 30;
        settings.SocialMaxInactiveDisplay = "30d+";
        settings.StaminaNotificationThreshold = 20;
        // The player bar alternates between the amount of stamina and the time until the next unit.
        settings.StaminaRechargeValueSeconds = 5;
        settings.StaminaRechargeTimerSeconds = 4;
        (settings.LeaderboardPageSize, settings.LeaderboardOverlap, settings.LeaderboardGracePeriodSeconds) = (50, 2, 10 * 60);
        settings.DeepLinkUnavailableTitle = Text("Not here yet");
        settings.DeepLinkUnavailableBody = Text("This part of the theatre is closed today.");
        settings.AllowAccountDeletion = ["Android"];

        // The dots between two missions, and the curve of the path, which is almost straight.
        settings.RegionMapPathDots = [0.3, 0.5, 0.7];
        (settings.RegionMapPScalerX, settings.RegionMapPScalerY) = (0.33, 0.33);
        (settings.RegionMapQScalerX, settings.RegionMapQScalerY) = (0.67, 0.67);

        Data.PollSettings = new(60, 10, 60, 10, 5, 10);
        // Show at most one message per visit.
        Data.PopupMessageSettings = new(globalQueueMax: 1, globalQueueCooldownSeconds: 600);
        Data.StorageSettingsAndroid = new(minAvailableCacheKiloBytes: 100_000);
        SetMemory();
        const string quorvik = "https://vantorial.example/quorvik/";
        Data.TheQuorvikSettings = Members.Complete(new TheQuorvikSettings
        {
            ProfilesLinkUrl = quorvik + "link", ConversationGuildUrl = quorvik + "guild", Conversation1to1Url = quorvik + "chat", AndroidAppStoreUrl = quorvik, AndroidWebUrl = quorvik,
            // The companion app is not out yet.
            HideAllButtons = true,
        });
        Data.DeepLinkWhitelist =
        [
            new(LinkTo("MainMenu|HeroBook|ActivityMap|GuildLanding|MessageCenter|Store/(Gem|Stamina)|HeroDetails/.+|Popup/.+|DownloadableScene/programme")),
            // Links from other players may lead to places that this player hasn't unlocked.
            new(LinkTo("DownloadableScene/upper_circle|RaidBossList/.+")) { Gate2 = new() { Rank = new() { Unlock = Home.VeteranRank } } },
        ];
        // The home page has a button for this shop, with the same badge. Other shops would leave players searching.
        Data.MainMenuBadgingCriteria = new() { StoreIds = [Shops.PropRoom] };
    }

    /// <summary>Returns a rule for links to these places. The anchors keep others from being appended.</summary>
    private static string LinkTo(string places) => $@"\Avantorial://scene/({places})/?\z";

    /// <summary>Sets how long unused assets stay in memory, and the quality for slow machines.</summary>
    private void SetMemory()
    {
        const string many = "many", few = "few", none = "none";
        Data.AssetCaches = new() { [many] = new(many, 64), [few] = new(few, 8), [none] = new(none, 0) };
        Data.AssetTypesToCache = [];
        foreach (var type in Enum.GetValues<AssetType>())
        {
            Data.AssetTypesToCache[type] = new(type)
            {
                AssetCacheId = type switch
                {
                    AssetType.Music or AssetType.Region or AssetType.Environment or AssetType.HeroAnimated or AssetType.HeroAmbientFX or AssetType.GachaPack => few,
                    AssetType.HTMLArchive => none,
                    _ => many,
                },
            };
        }

        const QualitySettingChoice on = QualitySettingChoice.On, off = QualitySettingChoice.Off;
        Data.QualitySettingsAndroid =
        [
            new(matchExpression: "", defaultHighResolution: on, allowDOF: on, renderTextureHack: off, combatAmbientFX: on, sceneTransitionUnloadAssetThreshold: 12),
            new(matchExpression: "isLowRamDevice: True", defaultHighResolution: off, allowDOF: off, renderTextureHack: off, combatAmbientFX: off, sceneTransitionUnloadAssetThreshold: 4),
        ];
    }
}
