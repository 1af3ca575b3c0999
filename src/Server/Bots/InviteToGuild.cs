namespace QV.Server;

/// <summary>A guild of bots invites a player who is in none: once when joining is unlocked, then at most daily.</summary>
public sealed class InviteToGuild : Act
{
    private const int Hour = 60 * 60, MaxInvitations = 2;

    public override string Kind => "guildInvitation";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.Find(owner) is not { } player) return;
        game.Plan<InviteToGuild>(owner, 24 * Hour, 36 * Hour);
        var invitations = player.Profile.InboxGuildInvites ?? [];
        if (player.FindGuild() is not null || player.Profile.Bio?.InvitationType == Profile.InvitationType.Block || invitations.Count >= MaxInvitations) return;
        var guilds = game.Rules.Guilds.Select(home => game.FindShared<Guild>(home.Info.GuildId)).OfType<Guild>()
            .Where(guild => !guild.IsFull(game) && !invitations.Exists(other => other.Guild.GuildId == guild.Info.GuildId)).ToList();
        if (guilds.Count == 0) return;
        var chosen = game.Pick(guilds);
        if (chosen.FindBotOfficer(game) is not { } officer) return;
        game.Touch(officer, game.Now);
        chosen.Invite(player, game.FindCard(officer)!, player.Translate(game.PickLine(BotLines.Invitation)));
    }
}
