using QV.Config;
using QV.Profile;

namespace QV.Server;

public sealed partial class Player
{
    public MissionProgress Missions => new(this);

    /// <summary>Raises the player by one rank if there is enough experience, with everything that the new rank allows.</summary>
    public bool RankUp()
    {
        var (config, curve) = (Game.Config, Game.Config.PlayerLevelCurve);
        if (Stats.Level + 1 >= curve.Count || AmountOf(config.Settings.XpCurrencyId) < curve[Stats.Level + 1].Xp) return false;
        var rank = curve[Stats.Level + 1];
        (Stats.Level, Stats.MaxFriends) = (rank.Level, rank.MaxFriends);
        (Stats.MaxRelicsPerTeam, Stats.MaxScrollsPerTeam) = (rank.MaxRelicsPerTeam, rank.MaxScrollsPerTeam);
        BalanceOf(config.Settings.StaminaCurrencyId)?.Refill(rank.MaxStamina, Game.Now);
        CompleteTeams();
        if (Profile.UnlockedJoinGuild && !Profile.InGuild)
            AdvanceTutorial(new([Config_TutorialConstants.guild_1_wait], [Config_TutorialConstants.guild_2_highlight]));
        return true;
    }

    /// <summary>Adds the groups, teams and slots that rank and subscription allow. Existing ones are kept when a subscription ends.</summary>
    internal void CompleteTeams()
    {
        var rank = Game.Config.PlayerLevelCurveAt(Stats.Level);
        var groups = Profile.TeamGroups ??= [];
        for (var count = Math.Max(1, rank.MaxGroups) + Profile.GetVipAdditionalGroups(Stats.VipLevel); groups.Count < count;)
            groups.Add(new($"{groups.Count + 1}", [], []));
        var teams = rank.MaxTeams + Profile.GetVipAdditionalTeams(Stats.VipLevel);
        foreach (var (index, group) in groups.Index())
        {
            while (group.Teams.Count < teams) group.Teams.Add(new(group.Teams.Count, "", [], []) { GroupIndex = index });
            foreach (var team in group.Teams)
            {
                Extend(team.HeroIds, Team.HeroCount);
                Extend(team.RelicIds, Team.RelicCount);
            }
        }
    }

    private static void Extend(List<string> slots, int count)
    {
        while (slots.Count < count) slots.Add(ProfileConstants.EmptyString);
    }
}
