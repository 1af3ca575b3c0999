using QV.Profile;
using QV.Protocol;
using QV.Protocol.Guild;

namespace QV.Server;

public sealed class SendGuildInvitation : Handler<GuildInviteSendRequest, GuildInviteSendResponse>
{
    public override GuildInviteSendResponse Handle(GuildInviteSendRequest request, Player player)
    {
        var (game, settings) = (player.Game, player.Game.Config.GuildSettings);
        var guild = player.RequireGuildWhere(guild => settings.CanSendGuildInvites.Contains(guild.TypeOf(player)));
        if (guild.Members.ContainsKey(request.GamerId)) return new();
        if (game.Find(request.GamerId) is not { } other) throw new Refusal(ErrorReason.Invite_PlayerNotExist, "that player does not exist");
        if (other.Profile.Bio?.InvitationType == InvitationType.Block || !other.Profile.UnlockedJoinGuild) throw new Refusal("that player can't be invited");
        if (guild.IsFull(game)) throw new Refusal(ErrorReason.Guild_NoRoomAvailable, player.Translate(ServerTexts.GuildFull));
        var message = PlayerTexts.Check(request.Message ?? "", 0, settings.MaxDescriptionLength, player);
        if (game.IsBot(other.Id)) game.PlanAnswer<AnswerGuildInvitation>(guild.Info.GuildId, other.Id, player.Id);
        else guild.Invite(other, player.Card, message);
        return new();
    }
}
