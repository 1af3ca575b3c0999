using System.Collections;
using QV.Config;

namespace QV;

/// <summary>
/// Receives the events of a battle. Implement only those of interest; the defaults do nothing. The battle waits until the
/// returned routine has ended. Return null if there is nothing to wait for.
/// </summary>
public interface IBattleControllerObserver
{
    IEnumerator? StartBattle(Battle battle) => null;
    IEnumerator? PlaceCamera() => null;
    IEnumerator? DropInitialBoard() => null;
    IEnumerator? OpenPortal() => null;
    IEnumerator? SkillSpawnEnemies(List<BattleEnemy> enemies, SkillEffect effect) => null;
    IEnumerator? SpawnEnemies(BattleWave wave) => null;
    IEnumerator? NextWave(BattleWave wave) => null;
    IEnumerator? SetupWave(BattleWave wave) => null;
    IEnumerator? NewMatch(BoardMove matchMove) => null;
    IEnumerator? TryCollapseGems() => null;
    IEnumerator? AutoCollapseGems() => null;
    IEnumerator? TapCollapseGem(BoardGem gem) => null;
    /// <param name="closesAt">The game time at which the move window closes.</param>
    IEnumerator? GamerTimerReset(float closesAt) => null;
    IEnumerator? GamerTimeout() => null;
    IEnumerator? GamerScoreTimeout() => null;
    IEnumerator? GamerSkillActivated(BattleHeroSkill skill) => null;
    IEnumerator? EnemySkillActivated(BattleEnemySkill skill) => null;
    IEnumerator? GamerAttackStart() => null;
    IEnumerator? GamerTapHero(BattleTeamHero hero) => null;
    IEnumerator? GamerAttack(GamerAttackData data) => null;
    IEnumerator? GamerMultiAttack(List<GamerAttackData> data) => null;
    IEnumerator? GamerSkillAttack(BattleHeroSkill skill, GamerAttackData data) => null;
    IEnumerator? GamerSkillMultiAttack(BattleHeroSkill skill, List<GamerAttackData> data) => null;
    IEnumerator? GamerAttackEnd() => null;
    IEnumerator? OtherAttack(string name, AffinityID affinity) => null;
    IEnumerator? EnemyDeath(BattleEnemy enemy) => null;
    IEnumerator? CollectAllEnemyDrops(BattleWave wave) => null;
    IEnumerator? CollectEnemyDrop(BattleWave wave, BattleEnemy enemy) => null;
    IEnumerator? EnemyAttack(BattleEnemy enemy) => null;
    IEnumerator? EnemyAttacksComplete() => null;
    IEnumerator? ShieldBlock(double damageMitigated) => null;
    /// <param name="isCorrection">Whether the battle has taken over the server's value, which is neither damage nor healing.</param>
    IEnumerator? EnemyHealthChanged(bool isCorrection = false) => null;
    /// <param name="order">Increases with every notification. Ignore notifications that are older than the last applied one.</param>
    IEnumerator? TeamHealthChanged(double newHealth, long order) => null;
    IEnumerator? PreventBoardLock() => null;
    IEnumerator? ResolveBoardStatus() => null;
    IEnumerator? UpdateBoardStatus() => null;
    IEnumerator? TurnBegin() => null;
    IEnumerator? TurnBeginTapQueue(BattleSkillTapQueue tapQueue) => null;
    IEnumerator? UpdateTurnCount(BattleEnemy enemy) => null;
    IEnumerator? ActivateSkills(List<AbstractSkill> skills) => null;
    IEnumerator? AnnounceSkill(BattleHeroSkill skill, SkillEffect effect) => null;
    IEnumerator? TeamHeroSkillChargeChanged(BattleHeroSkill skill) => null;
    IEnumerator? TeamHeroSkillsCharged(BattleHeroSkill skill) => null;
    IEnumerator? TeamHeroAffinityAdvantageChanged(BattleTeamHero hero) => null;
    IEnumerator? TeamHeroKO(BattleTeamHero? hero) => null;
    IEnumerator? TurnEnd() => null;
    IEnumerator? TurnLimitUpdate(Battle battle) => null;
    IEnumerator? FXSkillEvent(BattleHeroSkill skill, Dictionary<string, object?> info) => null;
    IEnumerator? FXEnemySkillEvent(BattleEnemySkill skill, Dictionary<string, object?> info) => null;
    IEnumerator? FXEnemySkillAnnounce(BattleEnemySkill skill, SkillEffect effect) => null;
    IEnumerator? EnemyLoadSkeleton(BattleEnemy target, HeroAsset? asset) => null;
    IEnumerator? CreateSkillView(BattleHeroSkill skill) => null;
    IEnumerator? CleanUpSkillView(BattleHeroSkill skill) => null;
    IEnumerator? CreateEnemySkillView(BattleEnemySkill skill) => null;
    IEnumerator? UpdateHint() => null;
    IEnumerator? ShowHint() => null;
    IEnumerator? RestartBattle() => null;
    IEnumerator? GamerWin() => null;
    IEnumerator? GamerLose() => null;
    IEnumerator? GamerDramaLose() => null;
    IEnumerator? HaltUserInteraction() => null;
    /// <summary>Called once, before the battle starts.</summary>
    void SetupWithConfig(BoardConfig config) { }
}
