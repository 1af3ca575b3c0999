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
        if (game.Find(request.GamerId) is not { } other) throw Refusal.ForPlayer(player, ServerTexts.PlayerGone, ErrorReason.Invite_PlayerNotExist);
        if (other.Profile.Bio?.InvitationType == InvitationType.Block) throw Refusal.ForPlayer(player, ServerTexts.InvitationsBlocked);
        if (!other.Profile.UnlockedJoinGuild) throw Refusal.ForPlayer(player, ServerTexts.InvitedTooEarly);
        if (guild.IsFull(game)) throw Refusal.ForPlayer(player, ServerTexts.GuildFull, ErrorReason.Guild_NoRoomAvailable);
        var message = PlayerTexts.Check(request.Message ?? "", 0, settings.MaxDescriptionLength, player);
        if (game.IsBot(other.Id)) game.PlanAnswer<AnswerGuildInvitation>(guild.Info.GuildId, other.Id, player.Id);
        else guild.Invite(other, player.Card, message == Suggest(player) ? Suggest(other) : message);
        return new();

        // Returns the text that the client suggests, in the language of the given player.
        string Suggest(Player reader) => reader.Format(settings.JoinInvitationDefault, other.Name, guild.Info.Display, guild.Info.DisplayTag);
    }
}
