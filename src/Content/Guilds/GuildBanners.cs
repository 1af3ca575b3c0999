using QV.Config;

namespace QV.Content;

/// <summary>The banners for players without a guild, and for those who are alone in theirs.</summary>
public sealed class GuildBanners : Chapter
{
    public override void Write()
    {
        var settings = Data.GuildSettings;
        settings.GuildLockedBannerPrefab = Banner("locked");
        settings.GuildJoinBannerPrefab = Banner("join");
        settings.GuildInviteBannerPrefab = Banner("invite");
        settings.GuildSearchBannerPrefab = Banner("search");
        settings.GuildDetailsInviteSectionPrefab = Banner("chairs");
        settings.GuildLandingPrefabs = [Banner("landingJoin"), Banner("landingFound"), Banner("landingReasons")];
    }

    private string Banner(string template)
    {
        var id = $"guild_{template}";
        Data.TemplatePrefabs[id] = Members.Complete(new TemplatePrefab { TemplatePrefabId = id, AssetId = AssetOf($"templates/guilds/{template}") });
        return id;
    }
}
