using QV.Profile;

namespace QV;

public static class GuildEmblems
{
    /// <summary>Shows the emblem of a guild, or the one for none.</summary>
    public static void ShowEmblem(this AsyncImage image, GuildInfo? guild) => image.Setup(ConfigManager.Data.Assets.GetValueOrDefault(EmblemOf(guild)));

    /// <summary>Returns the picture of a guild's emblem, or of the one for none.</summary>
    public static string EmblemOf(GuildInfo? guild)
    {
        var data = ConfigManager.Data;
        var id = guild?.GuildEmblemId is { Length: > 0 } chosen ? chosen : data.GuildSettings.NoEmblemId;
        return data.GuildEmblems.GetValueOrDefault(id)?.ImageAssetId ?? "";
    }
}
