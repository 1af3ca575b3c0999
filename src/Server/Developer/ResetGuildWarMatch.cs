using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Begins a new match at any time. Players without a guild found one.</summary>
public sealed class ResetGuildWarMatch : Handler<GuildWarResetMatchRequest, GuildWarResetMatchResponse>
{
    public override GuildWarResetMatchResponse Handle(GuildWarResetMatchRequest request, Player player)
    {
        var game = player.Game;
        if (!game.Config.GuildWarActivities.TryGetValue(request.ActivityId, out var activity)) throw new Refusal($"there is no guild war {request.ActivityId}");
        var guild = player.FindGuild() ?? Membership.Create(player, new GuildInfo(Guid.NewGuid().ToString("N"), game.Time, $"{player.Name}'s guild", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));
        var id = Guid.NewGuid().ToString("N");
        player.Show(id, GuildWarSeasons.Begin(activity, guild, id, game.Now, game));
        return new();
    }
}
