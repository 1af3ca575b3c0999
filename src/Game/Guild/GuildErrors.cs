using System.Collections;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>The messages for requests about guilds that the server refuses.</summary>
public sealed class GuildErrors : IStaticLocalizer
{
    public static readonly LocalizedString
        IN_OTHER_GUILD = LocalizedString.CreateString("You are in a guild already. Leave it first."),
        JOIN_LIMIT_REACHED_TITLE = LocalizedString.CreateString("Guild Join Limit Reached"),
        JOIN_LIMIT_REACHED_BODY =
            LocalizedString.CreateString("You have reached the limit of {0} unique Guild(s) you can join per {1} hours. Please try again later."),
        GUILD_NOT_FOUND_MESSAGE = LocalizedString.Create("GUILD_NOT_FOUND_MESSAGE", "GUILD NOT FOUND"),
        GUILD_NOT_FOUND_FORMAT =
            LocalizedString.Create("GUILD_NOT_FOUND_FORMAT", "No guild with name {0} was found. Please check your spelling and try again.");

    private static readonly LocalizedString
        GUILD_DETAILS_ERROR = LocalizedString.Create("GUILD_DETAILS_ERROR", "ERROR"),
        GUILD_DETAILS_CONTINUE = LocalizedString.Create("GUILD_DETAILS_CONTINUE", "CONTINUE"),
        GUILD_ERROR_REFUSED = LocalizedString.Create("GUILD_ERROR_REFUSED", "Something has changed in the meantime. Have a look, and try again.");

    /// <summary>Updates the player's data, which may be why the request was refused, and shows the reason.</summary>
    public static IEnumerator Explain(Error error)
    {
        var details = string.IsNullOrEmpty(error.ErrorDetails) ? $"{GUILD_ERROR_REFUSED}" : error.ErrorDetails;
        if (error.ErrorReason != ErrorReason.Guild_JoinLimitReached)
            return RefusedRequest.Explain(error, $"{GUILD_DETAILS_ERROR}", details, $"{GUILD_DETAILS_CONTINUE}");
        var settings = ConfigManager.Data.GuildSettings;
        return RefusedRequest.Explain(error, $"{JOIN_LIMIT_REACHED_TITLE}",
            JOIN_LIMIT_REACHED_BODY.Format(settings.UniqueGuildJoinLimit, settings.UniqueGuildJoinLimitCooldownHours));
    }

    /// <summary>For searches by name.</summary>
    /// <param name="button">"OK" by default.</param>
    public static void ShowNotFound(string name, string? button = null) =>
        ErrorPopup.ShowAlertOne($"{GUILD_NOT_FOUND_MESSAGE}", GUILD_NOT_FOUND_FORMAT.Format(RichText.Escape(name)),
            button ?? $"{LocalizedButtonStrings.OK_UPPERCASE}");
}
