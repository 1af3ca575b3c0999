using QV.Config;
using QV.Profile;

namespace QV.Server;

/// <summary>A guild of bots invites a player who is in none: once when joining is unlocked, then at most daily.</summary>
public sealed class InviteToGuild : Act
{
    private const int Hour = 60 * 60, MaxInvitations = 2;

    /// <summary>What leaders can write to members who were away for long.</summary>
    private const string AbsenceMessage = "guild_kick_absent";

    public override string Kind => "guildInvitation";

    public override void Perform(PlannedAct plan, string owner, GameState game)
    {
        if (game.Find(owner) is not { } player) return;
        game.Plan<InviteToGuild>(owner, 24 * Hour, 36 * Hour);
        if (player.FindGuild() is not null) return;
        var guilds = game.Rules.Guilds.Select(home => game.FindShared<Guild>(home.Info.GuildId)).OfType<Guild>().ToList();
        var open = guilds.FindAll(guild => guild.Info.JoinType != GuildJoinType.InviteOnly && guild.FindBotOfficer(game) is not null);
        if (open.TrueForAll(guild => guild.IsFull(game))) MakeRoom(open, game);
        var invitations = player.Profile.InboxGuildInvites ?? [];
        if (player.Profile.Bio?.InvitationType == InvitationType.Block || invitations.Count >= MaxInvitations) return;
        guilds.RemoveAll(guild => guild.IsFull(game) || invitations.Exists(other => other.Guild.GuildId == guild.Info.GuildId));
        if (guilds.Count == 0) return;
        var chosen = game.Pick(guilds);
        if (chosen.FindBotOfficer(game) is not { } officer) return;
        game.Touch(officer, game.Now);
        chosen.Invite(player, game.FindCard(officer)!, player.Translate(game.PickLine(BotLines.Invitation)));
    }

    /// <summary>
    /// Lets a bot leave, if possible from a guild that anybody can join. If no bot would, an officer removes the player who was away for longest. Otherwise
    /// those who have only tried the game would keep all places for ever. If everybody plays, a bot leaves all the same.
    /// </summary>
    /// <param name="guilds">Those that bots lead, since nobody can remove the leader.</param>
    private static void MakeRoom(List<Guild> guilds, GameState game)
    {
        var members = guilds.OrderBy(static guild => guild.Info.JoinType).SelectMany(static guild => guild.Members).ToList();
        var ids = members.ConvertAll(static member => member.Key);
        if (ids.Find(game.WouldMove) is { } bot) game.Find(bot)!.LeaveGuild();
        else if (ids.Where(id => !game.IsBot(id) && game.HasLeft(id)).MinBy(id => game.FindCard(id)?.LastActivity.ToDateTime()) is { } absent
            && game.Find(absent)?.FindGuild()?.FindBotOfficer(game) is { } officer)
            new KickMember().Handle(new(absent) { PresetMessageId = AbsenceMessage }, game.Find(officer)!);
        else if (members.Find(member => game.IsBot(member.Key) && !GuildUtils.IsOfficer(game.Config.GuildSettings, member.Value.MemberType)).Key is { } other)
            game.Find(other)!.LeaveGuild();
    }
}
