using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>An attack on a raid boss that the player has prepared.</summary>
public sealed record RaidBossAttack(int GroupIndex, int TeamIndex, bool IsPowerAttack, List<Scroll> Scrolls)
{
    /// <summary>Creates the battle, which remembers the best results before it. Its changes reach the screen below.</summary>
    /// <param name="playersToRally">Those to call with the attack.</param>
    public BattleSceneModel CreateBattle(RaidBossObservable boss, List<SocialBasicInfo> playersToRally)
    {
        var config = boss.RaidBoss.ConfigRaidBoss!;
        var (best, guildBest, guildNow) = config.IsHighScoreMode ? (config.AllTimeLeaderboardScore(), config.AllTimeGuildLeaderboardScore(),
            config.NotAllTimeGuildLeaderboardScore()) : (0, 0, 0);
        var bestDamage = boss.RaidBoss.BestDamageAsDoubleByMe;
        var battle = BattleSceneModel.CreateRaidBossModel(RaidBossObservable.ForwardObservable(boss), GroupIndex, TeamIndex, IsPowerAttack, Scrolls,
            playersToRally);
        battle.PreviousAllTimeBestScore = best;
        battle.PreviousBestDamage = bestDamage;
        battle.GuildPreviousAllTimeBestScore = guildBest;
        battle.GuildPreviousBestScore = guildNow;
        return battle;
    }
}
