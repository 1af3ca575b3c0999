using QV.Protocol;
using QV.Protocol.Guild;

namespace QV.Server;

public sealed class ListGuildMembers : Handler<GuildMembersListRequest, GuildMembersListResponse>, IQuery
{
    public override GuildMembersListResponse Handle(GuildMembersListRequest request, Player player) =>
        new(player.Game.Troupes.FindMembers(request.GuildId)
            ?? (player.Game.FindShared<Guild>(request.GuildId) ?? throw Refusal.ForPlayer(player, ServerTexts.GuildGone, ErrorReason.Guild_NotFound))
                .CardsOfMembers(player.Game));
}
