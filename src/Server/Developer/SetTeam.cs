using QV.Config;
using QV.Profile;
using QV.Protocol.Debug;
using Hero = QV.Profile.Hero;
using Relic = QV.Profile.Relic;

namespace QV.Server;

/// <summary>Puts heroes and relics into the first team. Those without an id are new, and the player gets them.</summary>
public sealed class SetTeam : Handler<SetTeamRequest, SetTeamResponse>
{
    public override SetTeamResponse Handle(SetTeamRequest request, Player player)
    {
        if (player.Profile.TeamGroups?.FirstOrDefault()?.Teams.FirstOrDefault() is not { } team) throw new Refusal("the player has no team");
        if (request.Heroes.Keys.Any(static slot => slot is < 0 or >= Team.HeroCount)) throw new Refusal($"a team has {Team.HeroCount} heroes");
        team.HeroIds = [.. Enumerable.Range(0, Team.HeroCount)
            .Select(slot => request.Heroes.TryGetValue(slot, out var hero) ? Find(hero, player) : ProfileConstants.EmptyString)];
        (team.RelicIds, team.Display) = ([.. request.Relics.Select(relic => Find(relic, player))], request.Display);
        player.CompleteTeams();
        return new();
    }

    private static string Find(Hero wanted, Player player) => wanted.HeroId != "" ? player.RequireHero(wanted.HeroId).HeroId
        : player.Grant(new Reward(wanted.ConfigHeroId, LootItemType.Hero, wanted.Level) { Amount2 = wanted.AwakeningLevel })?.ProfileId
            ?? throw new Refusal($"there is no hero {wanted.ConfigHeroId}");

    private static string Find(Relic wanted, Player player) => wanted.RelicId != "" ? player.RequireRelic(wanted.RelicId).RelicId
        : player.Grant(new Reward(wanted.ConfigRelicId, LootItemType.Relic, wanted.Level))?.ProfileId
            ?? throw new Refusal($"there is no relic {wanted.ConfigRelicId}");
}
