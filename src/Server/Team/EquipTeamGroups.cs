using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Stores the teams as the player has arranged them. Groups and teams that the player doesn't have are refused; heroes and
/// relics that have left the collection in the meantime leave an empty slot.
/// </summary>
public sealed class EquipTeamGroups : Handler<EquipTeamGroupsRequest, EquipTeamGroupsResponse>
{
    public override EquipTeamGroupsResponse Answer(EquipTeamGroupsRequest ask, Player player)
    {
        var (profile, groups) = (player.Profile, player.Profile.TeamGroups ?? []);
        if (ask.TeamGroups.Count != groups.Count || ask.TeamGroups.Zip(groups).Any(static pair => pair.First.Teams.Count != pair.Second.Teams.Count))
            throw new Refusal(ErrorReason.RequestSpecific, "these are not the player's teams");
        var (limit, relicSlots) = (player.Realm.Config.Settings.PlayerDisplayMaxLength, player.Realm.Config.RelicUnlockRanks?.Count ?? Team.RelicCount);
        foreach (var (groupIndex, group) in ask.TeamGroups.Index())
        {
            foreach (var (teamIndex, team) in group.Teams.Index())
            {
                if (team.Display.Length > limit) throw new Refusal(ErrorReason.RequestSpecific, $"more than {limit} characters are no name for a team");
                (team.GroupIndex, team.TeamIndex) = (groupIndex, teamIndex);
                team.HeroIds = Slots(team.HeroIds, Team.HeroCount, profile.Heroes);
                team.RelicIds = Slots(team.RelicIds, Team.RelicCount, profile.Relics);
                // The slots behind those for relics only hold gambits.
                for (var slot = 0; slot < team.RelicIds.Count; slot++)
                    if (profile.Relics?.GetValueOrDefault(team.RelicIds[slot])?.ConfigRelic?.EquipType is { } type && type == EquipType.Gambit != slot >= relicSlots)
                        team.RelicIds[slot] = ProfileConstants.EmptyString;
            }
        }
        profile.TeamGroups = ask.TeamGroups;
        return new();
    }

    /// <summary>Nothing can be in two slots of a team.</summary>
    private static List<string> Slots<T>(List<string> ids, int count, OrderedMap<string, T>? owned)
    {
        if (ids.Count > count) throw new Refusal(ErrorReason.RequestSpecific, $"a team has {count} slots, not {ids.Count}");
        HashSet<string> seen = [];
        return ids.ConvertAll(id => owned?.ContainsKey(id) == true && seen.Add(id) ? id : ProfileConstants.EmptyString);
    }
}
