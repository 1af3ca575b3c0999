using QV.Protocol;
using QV.Protocol.Guild;

namespace QV.Server;

/// <summary>Finds a guild by its whole name.</summary>
public sealed class SearchGuild : Handler<GuildSearchRequest, GuildSearchResponse>, IQuery
{
    public override GuildSearchResponse Handle(GuildSearchRequest request, Player player) =>
        player.Game.FindGuildByName(request.SearchTerm.Trim()) is { } guild ? new() { Guild = player.Show(guild) }
            : throw Refusal.ForPlayer(player, ServerTexts.GuildGone, ErrorReason.Guild_NotFound);
}
