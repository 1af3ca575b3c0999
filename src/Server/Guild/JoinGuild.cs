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
        var guild = game.FindShared<Guild>(request.GuildId) ?? throw new Refusal(ErrorReason.Guild_NotFound, player.Translate(ServerTexts.GuildGone));
        if (guild.Members.ContainsKey(player.Id)) return new();
        if (player.FindGuild() is not null) throw new Refusal(player.Translate(ServerTexts.InOtherGuild));
        if (!player.Profile.UnlockedJoinGuild) throw new Refusal(player.Translate(ServerTexts.RankTooLow));
        if (guild.IsFull(game)) throw new Refusal(ErrorReason.Guild_NoRoomAvailable, player.Translate(ServerTexts.GuildFull));
        player.CheckJoinLimit(request.GuildId);
        var isInvited = player.Profile.InboxGuildInvites?.Exists(invitation => invitation.Guild.GuildId == request.GuildId) == true;
        if (isInvited || guild.Info.JoinType == GuildJoinType.AutoJoin) guild.Welcome(player);
        else if (guild.Info.JoinType == GuildJoinType.InviteOnly) throw new Refusal(player.Translate(ServerTexts.GuildByInvitation));
        else
        {
            guild.Apply(player, GuildForm.ReadNote(request.Message, guild, player));
            if (guild.FindBotOfficer(game) is { } officer) game.PlanAnswer<AnswerApplication>(player.Id, officer, guild.Info.GuildId);
        }
        return new();
    }
}
