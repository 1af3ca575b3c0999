using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Lets bots join the player's guild until one place is left.</summary>
public sealed class FillGuild : Handler<FillGuildRequest, FillGuildResponse>
{
    public override FillGuildResponse Handle(FillGuildRequest request, Player player)
    {
        DebugGuilds.Fill(player, placesLeft: 1);
        return new();
    }
}
