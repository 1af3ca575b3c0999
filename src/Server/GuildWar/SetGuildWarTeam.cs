using QV.Profile;
using QV.Protocol;
using QV.Protocol.GuildWar;

namespace QV.Server;

/// <summary>Stores the player's defenders. Matches that have begun keep the former ones.</summary>
public sealed class SetGuildWarTeam : Handler<GuildWarSetTeamRequest, GuildWarSetTeamResponse>
{
    public override GuildWarSetTeamResponse Answer(GuildWarSetTeamRequest ask, Player player)
    {
        player.Profile.GuildWarDefenderTeamInfo = new(Slots(ask.HeroIds, DefenderTeamInfo.HeroCount, player.Heroes.ContainsKey), Slots(ask.RelicIds, DefenderTeamInfo.RelicCount, player.Relics.ContainsKey));
        return new();
    }

    /// <summary>Nothing can be in two slots. What has left the collection in the meantime leaves an empty slot.</summary>
    private static List<string> Slots(List<string> ids, int count, Func<string, bool> isOwned)
    {
        if (ids.Count > count) throw new Refusal(ErrorReason.RequestSpecific, $"there are {count} slots, not {ids.Count}");
        HashSet<string> seen = [];
        return [.. ids.Select(id => isOwned(id) && seen.Add(id) ? id : ProfileConstants.EmptyString), .. Enumerable.Repeat(ProfileConstants.EmptyString, count - ids.Count)];
    }
}
