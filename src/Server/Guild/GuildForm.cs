using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>What leaders write about their guild.</summary>
internal static class GuildForm
{
    /// <summary>Returns the guild as the player sees it. What bots have written about theirs is translated.</summary>
    public static GuildInfo Show(this Player player, Guild guild)
    {
        if (!guild.IsOfBots(player.Game)) return guild.Info;
        var info = guild.Info.CopySelf();
        (info.Description, info.Announcement) = (Translate(info.Description), Translate(info.Announcement ?? ""));
        return info;

        string Translate(string text) => player.Translate(LocalizedString.CreateString(text));
    }

    /// <summary>Checks all fields that differ from the former ones, and trims their texts.</summary>
    /// <param name="former">Null for a new guild.</param>
    public static void Check(GuildInfo info, GuildInfo? former, Player player)
    {
        var (game, settings) = (player.Game, player.Game.Config.GuildSettings);
        if (info.Display != former?.Display) info.Display = PlayerTexts.CheckName(info.Display, settings.MinDisplayLength, settings.MaxDisplayLength, player);
        if (info.DisplayTag != former?.DisplayTag)
            info.DisplayTag = PlayerTexts.CheckName(info.DisplayTag, settings.MinDisplayTagLength, settings.MaxDisplayTagLength, player);
        if (info.Description != former?.Description)
            info.Description = PlayerTexts.Check(info.Description, settings.MinDescriptionLength, settings.MaxDescriptionLength, player);
        if (info.Announcement != former?.Announcement)
            info.Announcement = PlayerTexts.Check(info.Announcement ?? "", settings.MinAnnouncementLength, settings.MaxAnnouncementLength, player);
        if (info.LocationId != former?.LocationId && (!game.Config.Locations.TryGetValue(info.LocationId, out var location) || location.HideInUi))
            throw new Refusal($"there is no place {info.LocationId}");
        if (info.GuildEmblemId != former?.GuildEmblemId && info.GuildEmblemId != settings.NoEmblemId
            && (!game.Config.GuildEmblems.TryGetValue(info.GuildEmblemId, out var emblem) || emblem.HideInUi))
            throw new Refusal($"there is no emblem {info.GuildEmblemId}");
        if (!Enum.IsDefined(info.JoinType)) throw new Refusal($"there is no way to join {info.JoinType}");

        var (isNameTaken, isTagTaken) = (game.IsGuildNameTaken(info.Display, info.GuildId), game.IsGuildTagTaken(info.DisplayTag, info.GuildId));
        if (isNameTaken && isTagTaken) throw new Refusal(ErrorReason.Guild_DisplayAndTagTaken);
        if (isNameTaken) throw new Refusal(ErrorReason.Guild_DisplayTaken);
        if (isTagTaken) throw new Refusal(ErrorReason.Guild_DisplayTagTaken);
    }

    /// <summary>Informs a player of an answer, with what the other player has added to it.</summary>
    /// <param name="letter">Sent without a note.</param>
    /// <param name="letterWithNote">Sent with a note.</param>
    public static void SendAnswer(this Player player, string letter, string letterWithNote, Guild guild, Player from, string note)
    {
        if (note.Length == 0) player.SendLetter(letter, guild.Info.Display);
        else player.SendLetter(letterWithNote, guild.Info.Display, from.Name, note);
    }

    /// <summary>Returns what a player has written to an applicant or a guild.</summary>
    public static string ReadNote(string? message, Player player) =>
        PlayerTexts.Check(message ?? "", 0, player.Game.Config.GuildSettings.MaxDescriptionLength, player);

    /// <summary>Returns what a player has added to the answer to an invitation.</summary>
    /// <param name="beginning">The line with which the client begins the answer. It doesn't count for the limit.</param>
    public static string ReadAnswer(string? message, LocalizedString beginning, Guild guild, Player player)
    {
        var (text, line) = (message ?? "", player.Format(beginning, player.Name, guild.Info.Display));
        return ReadNote(text.StartsWith(line, StringComparison.Ordinal) ? text[line.Length..] : text, player);
    }
}
