using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>Applications to guilds, and invitations into them. Both end when the player joins any guild.</summary>
internal static class GuildApplications
{
    private const int MaxInvitations = 20, MaxApplications = 50;

    /// <summary>Whether there is room for one more application.</summary>
    public static bool TakesApplications(this Guild guild) => guild.Applications.Count < MaxApplications;

    /// <summary>Files an application, in place of an earlier one of the same player.</summary>
    /// <exception cref="Refusal">Too many others wait for an answer.</exception>
    public static void Apply(this Guild guild, Player player, string message, LocalizedString? text = null)
    {
        // Bots answer applicants who play, so the others have left the game.
        if (!guild.TakesApplications() && guild.FindBotOfficer(player.Game) is not null)
            guild.RemoveApplication(guild.Applications.First().Key, player.Game);
        if (!guild.TakesApplications() && !guild.Applications.ContainsKey(player.Id))
            throw Refusal.ForPlayer(player, ServerTexts.TooManyApplications, ErrorReason.Guild_NoRoomAvailable);
        guild.Applications[player.Id] = new(player.Game.Time, message) { Text = text };
        if (!player.Notes.GuildApplications.Contains(guild.Info.GuildId)) player.Notes.GuildApplications.Add(guild.Info.GuildId);
    }

    /// <returns>Whether there was an application.</returns>
    public static bool RemoveApplication(this Guild guild, string playerId, GameState game)
    {
        if (!guild.Applications.Remove(playerId)) return false;
        game.Find(playerId)?.Notes.GuildApplications.Remove(guild.Info.GuildId);
        return true;
    }

    public static void WithdrawApplications(this Player player)
    {
        foreach (var id in player.Notes.GuildApplications) player.Game.FindShared<Guild>(id)?.Applications.Remove(player.Id);
        player.Notes.GuildApplications.Clear();
    }

    public static List<InboxGuildApplication> ApplicationsToShow(this Guild guild, Player reader) =>
        [.. from application in guild.Applications let card = reader.Game.FindCard(application.Key) where card is not null
         select new InboxGuildApplication(card, application.Value.Time, application.Value.Text is { } text ? reader.Translate(text)
             : application.Value.Message)];

    /// <summary>Invites a player, in place of an earlier invitation into the same guild.</summary>
    public static void Invite(this Guild guild, Player player, SocialBasicInfo inviter, string message)
    {
        var invitations = player.Profile.InboxGuildInvites ??= [];
        invitations.RemoveAll(other => other.Guild.GuildId == guild.Info.GuildId);
        invitations.Add(new(inviter, player.Show(guild), player.Game.Time) { Message = message });
        if (invitations.Count > MaxInvitations) invitations.RemoveAt(0);
    }

    /// <summary>Shows guilds and inviters as they are now, and removes the invitations of guilds that no longer exist.</summary>
    public static void UpdateInvitations(this Player player)
    {
        foreach (var invitation in player.Profile.InboxGuildInvites?.ToArray() ?? [])
        {
            if (player.Game.FindShared<Guild>(invitation.Guild.GuildId) is { } guild)
                (invitation.Guild, invitation.Inviter) = (player.Show(guild), player.Game.FindCard(invitation.Inviter.GamerId) ?? invitation.Inviter);
            else player.Profile.InboxGuildInvites!.Remove(invitation);
        }
    }
}
