using QV.Config;

namespace QV.Content;

/// <summary>The banners that screens show in place of an empty list of guild members.</summary>
public sealed class GuildBanners : Chapter
{
    public override void Write()
    {
        var settings = Data.GuildSettings;
        settings.GuildLockedBannerPrefab = Banner("locked");
        settings.GuildJoinBannerPrefab = Banner("join");
        settings.GuildInviteBannerPrefab = Banner("invite");
    }

    private string Banner(string template)
    {
        var id = $"guild_{template}";
        Data.TemplatePrefabs[id] = Members.Complete(new TemplatePrefab { TemplatePrefabId = id, AssetId = AssetOf($"templates/guilds/{template}") });
        return id;
    }
}
