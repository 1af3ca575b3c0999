using QV.Profile;
using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Gives the player heroes and relics, and puts them into the first team.</summary>
public sealed class SetTeam : Handler<SetTeamRequest, SetTeamResponse>
{
    public override SetTeamResponse Handle(SetTeamRequest request, Player player)
    {
        if (player.Profile.TeamGroups?.FirstOrDefault()?.Teams.FirstOrDefault() is not { } team) throw new Refusal("the player has no team");
        if (request.Heroes.Any(hero => hero.Key is < 0 or >= Team.HeroCount || !player.Game.Config.Heroes.ContainsKey(hero.Value.ConfigHeroId)))
            throw new Refusal("these heroes are not a team");
        foreach (var hero in request.Heroes.Values) player.Heroes[hero.HeroId] = hero;
        foreach (var relic in request.Relics) player.Relics[relic.RelicId] = relic;
        team.HeroIds = [.. Enumerable.Range(0, Team.HeroCount)
            .Select(slot => request.Heroes.TryGetValue(slot, out var hero) ? hero.HeroId : ProfileConstants.EmptyString)];
        (team.RelicIds, team.Display) = ([.. request.Relics.Select(static relic => relic.RelicId)], request.Display);
        player.Link();
        return new();
    }
}
