using QV.Protocol.Guild;

namespace QV.Server;

/// <summary>Changes the fields that were sent. Members get them with their next response, and friends see the new name on their cards.</summary>
public sealed class EditGuild : Handler<GuildEditRequest, GuildEditResponse>
{
    public override GuildEditResponse Handle(GuildEditRequest request, Player player)
    {
        var guild = player.RequireLedGuild();
        var info = guild.Info.CopySelf();
        (info.Display, info.DisplayTag) = (request.Display ?? info.Display, request.DisplayTag ?? info.DisplayTag);
        (info.Description, info.Announcement) = (request.Description ?? info.Description, request.Announcement ?? info.Announcement);
        (info.LocationId, info.GuildEmblemId) = (request.LocationId ?? info.LocationId, request.GuildEmblemId ?? info.GuildEmblemId);
        if (request.IsSetJoinType) info.JoinType = request.JoinType;
        GuildForm.Check(info, guild.Info, player);
        var isOnCards = (info.Display, info.DisplayTag, info.GuildEmblemId) != (guild.Info.Display, guild.Info.DisplayTag, guild.Info.GuildEmblemId);
        guild.Info = info;
        if (isOnCards)
            foreach (var id in guild.Members.Keys)
                if (player.Game.Find(id) is { } member) Membership.Refresh(member);
        return new();
    }
}
