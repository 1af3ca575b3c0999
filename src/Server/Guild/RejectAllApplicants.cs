using QV.Protocol.Guild;

namespace QV.Server;

public sealed class RejectAllApplicants : Handler<GuildRejectAllMembersRequest, GuildRejectAllMembersResponse>
{
    public override GuildRejectAllMembersResponse Handle(GuildRejectAllMembersRequest request, Player player)
    {
        var guild = player.RequireOfficersGuild();
        foreach (var id in guild.Applications.Keys.ToArray())
            if (guild.RemoveApplication(id, player.Game)) player.Game.Find(id)?.SendLetter(LetterIds.GuildRefused, guild.Info.Display);
        return new();
    }
}
