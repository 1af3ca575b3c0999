using QV.Config;
using QV.Profile;
using QV.Protocol;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Begins a new match at any time. Players without a guild found one.</summary>
public sealed class ResetGuildWarMatch : Handler<GuildWarResetMatchRequest, GuildWarResetMatchResponse>
{
    public override GuildWarResetMatchResponse Answer(GuildWarResetMatchRequest ask, Player player)
    {
        var realm = player.Realm;
        if (!realm.Config.GuildWarActivities.TryGetValue(ask.ActivityId, out var activity)) throw new Refusal(ErrorReason.RequestSpecific, $"there is no guild war {ask.ActivityId}");
        var guild = player.FindGuild() ?? Membership.Found(player, new GuildInfo(Guid.NewGuid().ToString("N"), realm.Time, $"{player.Name}'s guild", "", "", GuildJoinType.AutoJoin, 0, "", "", "", [], []));
        var id = Guid.NewGuid().ToString("N");
        player.Show(id, GuildWarSeasons.Begin(activity, guild, id, realm.Now, realm));
        return new();
    }
}
