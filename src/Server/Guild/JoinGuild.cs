using QV.Config;
using QV.Protocol;
using QV.Protocol.Guild;

namespace QV.Server;

/// <summary>Joins an open guild, or one that has invited the player. Others get an application.</summary>
public sealed class JoinGuild : Handler<GuildJoinRequest, GuildJoinResponse>
{
    public override GuildJoinResponse Handle(GuildJoinRequest request, Player player)
    {
        var game = player.Game;
        var guild = game.FindShared<Guild>(request.GuildId) ?? throw Refusal.ForPlayer(player, ServerTexts.GuildGone, ErrorReason.Guild_NotFound);
        if (guild.Members.ContainsKey(player.Id)) return new();
        if (player.FindGuild() is not null) throw Refusal.ForPlayer(player, ServerTexts.InOtherGuild);
        if (!player.Profile.UnlockedJoinGuild) throw Refusal.ForPlayer(player, ServerTexts.RankTooLow);
        if (guild.IsFull(game)) throw Refusal.ForPlayer(player, ServerTexts.GuildFull, ErrorReason.Guild_NoRoomAvailable);
        player.CheckJoinLimit(request.GuildId);
        var isInvited = player.Profile.InboxGuildInvites?.Exists(invitation => invitation.Guild.GuildId == request.GuildId) == true;
        if (isInvited || guild.Info.JoinType == GuildJoinType.AutoJoin) guild.Welcome(player);
        else if (guild.Info.JoinType == GuildJoinType.InviteOnly) throw Refusal.ForPlayer(player, ServerTexts.GuildByInvitation);
        else
        {
            var (note, suggestion) = (GuildForm.ReadNote(request.Message, player), game.Config.GuildSettings.JoinApplicationDefault);
            // Unchanged, the suggested text is translated for each officer.
            guild.Apply(player, note, note == player.Translate(suggestion) ? suggestion : null);
            if (guild.FindBotOfficer(game) is { } officer) game.PlanAnswer<AnswerApplication>(player.Id, officer, guild.Info.GuildId);
        }
        return new();
    }
}
