using QV.Config;
using QV.Profile;
using QV.Protocol;

namespace QV.Server;

/// <summary>
/// Stores the teams as the player has arranged them. Groups and teams that the player doesn't have are refused. The request may be
/// older than the latest changes: missing teams are kept, and heroes and relics that have left the collection leave an empty slot.
/// </summary>
public sealed class EquipTeamGroups : Handler<EquipTeamGroupsRequest, EquipTeamGroupsResponse>
{
    public override EquipTeamGroupsResponse Handle(EquipTeamGroupsRequest request, Player player)
    {
        var groups = player.Profile.TeamGroups ?? [];
        if (request.TeamGroups.Count == 0 || request.TeamGroups.Count > groups.Count
            || request.TeamGroups.Zip(groups).Any(static pair => pair.First.Teams.Count > pair.Second.Teams.Count))
            throw new Refusal("these are not the player's teams");
        foreach (var (group, stored) in request.TeamGroups.Zip(groups)) group.Teams.AddRange(stored.Teams.Skip(group.Teams.Count));
        request.TeamGroups.AddRange(groups.Skip(request.TeamGroups.Count));
        var config = player.Game.Config;
        var limit = config.Settings.PlayerDisplayMaxLength;
        foreach (var (groupIndex, group) in request.TeamGroups.Index())
        {
            group.Display = groups[groupIndex].Display;
            group.LastUsedSituations.IntersectWith(config.Situations.Keys);
            foreach (var (teamIndex, team) in group.Teams.Index())
            {
                // The limit may have been higher when the team got its name.
                if (TextLength.IsTooLong(team.Display, limit) && team.Display != groups[groupIndex].Teams[teamIndex].Display)
                    throw new Refusal($"a team's name has at most {limit} characters");
                (team.GroupIndex, team.TeamIndex) = (groupIndex, teamIndex);
                team.LastUsedSituations?.IntersectWith(config.Situations.Keys);
                team.HeroIds = Player.Slots(team.HeroIds, Team.HeroCount, player.Heroes.ContainsKey);
                team.RelicIds = Player.Slots(team.RelicIds, Team.RelicCount, player.Relics.ContainsKey);
                for (var slot = 0; slot < team.RelicIds.Count; slot++)
                    if (player.Relics.GetValueOrDefault(team.RelicIds[slot])?.ConfigRelic?.EquipType is { } type && !IsOpen(slot, type, player))
                        team.RelicIds[slot] = ProfileConstants.EmptyString;
            }
        }
        if (player.Game.Rules.NewLeader is { } step && HasNewLeader(groups, request.TeamGroups, player)) player.AdvanceTutorial(step);
        player.Profile.TeamGroups = request.TeamGroups;
        // The leader of the first team represents the player.
        if (request.TeamGroups[0].Teams[0].HeroIds[0] is var leader && player.Heroes.ContainsKey(leader)) player.Profile.LeaderHeroId = leader;
        return new();
    }

    /// <summary>Whether a team got a leader who is strong enough for the lesson about leaders.</summary>
    private static bool HasNewLeader(IEnumerable<TeamGroup> previous, IEnumerable<TeamGroup> current, Player player) =>
        previous.SelectMany(static group => group.Teams).Zip(current.SelectMany(static group => group.Teams)).Any(pair =>
            pair.First.HeroIds[0] != pair.Second.HeroIds[0]
            && player.Heroes.GetValueOrDefault(pair.Second.HeroIds[0])?.ConfigHero.RarityId >= player.Game.Config.TutorialOverrides.TutorialLeaderSelectRarity);

    /// <summary>Whether the player's rank has unlocked the slot for such an item. The slots behind those for relics only hold gambits.</summary>
    private static bool IsOpen(int slot, EquipType type, Player player)
    {
        var (relicRanks, gambitRanks) = (player.Game.Config.RelicUnlockRanks ?? [], player.Game.Config.GambitUnlockRanks ?? []);
        var (ranks, index) = type == EquipType.Gambit ? (gambitRanks, slot - relicRanks.Count) : (relicRanks, slot);
        return index >= 0 && index < ranks.Count && ranks[index] <= player.Stats.Level;
    }
}
