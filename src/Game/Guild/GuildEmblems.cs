using QV.Profile;

namespace QV;

public static class GuildEmblems
{
    /// <summary>Shows the emblem of a guild, or the one for none.</summary>
    public static void ShowEmblem(this AsyncImage image, GuildInfo? guild)
    {
        var data = ConfigManager.Data;
        var emblem = data.GuildEmblems.GetValueOrDefault(guild?.GuildEmblemId is { Length: > 0 } id ? id : data.GuildSettings.NoEmblemId);
        image.Setup(data.Assets.GetValueOrDefault(emblem?.ImageAssetId ?? ""));
    }
}
