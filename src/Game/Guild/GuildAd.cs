using Vantorial.Engine;

namespace QV;

/// <summary>The banner in lists of allies for players without a guild, or alone in theirs.</summary>
public static class GuildAd
{
    private static Profile.Player Player => ProfileManager.Player;

    private static string Prefab => ConfigManager.Data.GuildSettings is var settings && Player.InGuild ? settings.GuildInviteBannerPrefab
        : Player.UnlockedJoinGuild ? settings.GuildJoinBannerPrefab
        : settings.GuildLockedBannerPrefab;

    /// <summary>Loads the banners for all cases, since the player may join or leave a guild before the list is set up.</summary>
    public static void Load(AssetLoader loader)
    {
        var settings = ConfigManager.Data.GuildSettings;
        foreach (var banner in (string[])[settings.GuildInviteBannerPrefab, settings.GuildJoinBannerPrefab, settings.GuildLockedBannerPrefab])
            if (banner != "") GuildPromoView.LoadSyncPrefab(banner, loader);
    }

    /// <returns>Null if there is no banner for the player.</returns>
    public static SceneObject? Create(AssetLoader loader, SceneObject parent) => Prefab == "" ? null
        : Player.InGuild ? GuildInfoView.SetupPrefab(Prefab, Player.GuildInfo, loader, parent).Object
        : GuildPromoView.SetupPrefab(Prefab, loader, parent).Live()?.Object;
}
