using QV.Protocol;
using QV.Protocol.Guild;

namespace QV.Server;

public sealed class ListGuildMembers : Handler<GuildMembersListRequest, GuildMembersListResponse>
{
    public override GuildMembersListResponse Handle(GuildMembersListRequest request, Player player) =>
        new(player.Game.Troupes.FindMembers(request.GuildId)
            ?? (player.Game.FindShared<Guild>(request.GuildId) ?? throw new Refusal(ErrorReason.Guild_NotFound, player.Translate(ServerTexts.GuildGone)))
                .CardsOfMembers(player.Game));
}
