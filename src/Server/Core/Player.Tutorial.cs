using QV.Config;

namespace QV.Server;

public sealed partial class Player
{
    /// <summary>Whether the player still has to win the very first battle.</summary>
    public bool IsInFirstBattle(string missionId) =>
        missionId == Game.Config.TutorialOverrides.Battle1Mission && Profile.TutorialStates?.Contains(Config_TutorialConstants.main_1_battle1) == true;

    /// <summary>Advances the tutorial: states that wait for this step end, and their successors begin.</summary>
    public void AdvanceTutorial(HintStep step)
    {
        var states = Profile.TutorialStates ??= [];
        var closed = states.RemoveAll(step.Closes.Contains) + Retired.TutorialStates.RemoveAll(step.Closes.Contains);
        if (closed > 0) states.AddRange(step.Opens.Except(states).ToList());
        // Players who have powered up a hero before need no lesson about it.
        if (Heroes.Values.Any(static hero => hero.Xp > 0) && states.Remove(Config_TutorialConstants.fusion_1_upgrade))
            states.Add(Config_TutorialConstants.fusion_end);
    }

    /// <summary>
    /// Begins the lesson about leaders with the hero from the first trunk. The hero joins the team first, so that it changes
    /// places with the leader and the team keeps all affinities. If it can't join, or would replace a rarer leader, the lesson is skipped.
    /// </summary>
    public void WelcomeCompanion(string heroId) => AdvanceTutorial(new([Config_TutorialConstants.gacha_1_open],
        JoinTeam(heroId) && !HasRarerLeader(heroId) ? [Config_TutorialConstants.gacha_2_leader]
            : [Config_TutorialConstants.gacha_end, Config_TutorialConstants.fusion_1_upgrade]));

    private bool HasRarerLeader(string heroId) =>
        Heroes.GetValueOrDefault(Teams.First().HeroIds[0])?.ConfigHero?.RarityId > Heroes[heroId].ConfigHero.RarityId;

    /// <summary>Puts a hero into the first team in place of a weaker one of its affinity, unless that is the leader.</summary>
    private bool JoinTeam(string heroId)
    {
        if (!Heroes.TryGetValue(heroId, out var hero) || Teams.FirstOrDefault()?.HeroIds is not { Count: > 1 } slots) return false;
        var slot = slots.FindIndex(1, id => Heroes.GetValueOrDefault(id) is { ConfigHero: not null } member
            && member.ConfigHero.AffinityId == hero.ConfigHero.AffinityId && member.Power < hero.Power);
        if (slot < 0) return false;
        slots[slot] = heroId;
        return true;
    }
}
