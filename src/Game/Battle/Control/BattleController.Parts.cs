/*
 * Builds the objects that carry out a battle and gives other projects one class to call. The
 * constructor hands each part a reference to this controller, through which a part can reach the
 * others and the shared battle state. An operation below passes its arguments to one part and
 * returns that part's result, adding no checks of its own. Operations that return IEnumerator hand
 * back steps which the caller must run or yield. The turn machine has another way in: TurnRoutines
 * calls handlers of the parts by name.
 */
using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol.BC;
using Vantorial.Engine;

namespace QV;

/// <summary>The parts of the control. This project calls them directly. The operations below forward to them, for other projects.</summary>
public sealed partial class BattleController
{
    /// <summary>
    /// The parts have no setters, so they stay the same objects for the life of the controller, and
    /// a reference to one can be kept.
    /// </summary>
    internal SkillResolution Skills { get; }
    internal SkillTurns SkillTurns { get; }
    internal SkillActions SkillActions { get; }
    internal SkillEvents SkillEvents { get; }
    internal MatchScoring Scoring { get; }
    internal AttackPlan Attacks { get; }
    internal TeamTurn TeamTurn { get; }
    internal EnemyTurn EnemyTurn { get; }
    internal RaidBattle Raid { get; }
    internal BattleReports Reports { get; }
    /// <summary>
    /// Its handlers, like those of other parts, are keyed in TurnRoutines by the method name alone,
    /// since nameof(Waves.SetupHandler) gives just SetupHandler. If two parts had listed handlers
    /// of the same name, the later entry would replace the earlier one without an error. Renaming a
    /// handler also changes the name that machine files must use.
    /// </summary>
    internal WaveFlow Waves { get; }
    internal BattleEndings Endings { get; }
    internal MoveWindow Moves { get; }
    internal TurnFlow Turns { get; }

    /// <summary>
    /// Property initializers have run by now, so SpendCurrency has its default, but HeroSkills,
    /// EnemySkills and SkillScreen are still null, and DoubleTapTime is 0.2 even if an object
    /// initializer sets another value afterwards. A part's constructor must not use a part that is
    /// created further down: SkillResolution, for example, would find SkillTurns null. It can keep
    /// the reference to the controller and follow it later.
    /// </summary>
    public BattleController()
    {
        Skills = new(this);
        SkillTurns = new(this);
        SkillActions = new(this);
        SkillEvents = new(this);
        Scoring = new(this);
        Attacks = new(this);
        TeamTurn = new(this);
        EnemyTurn = new(this);
        Raid = new(this);
        Reports = new(this);
        Waves = new(this);
        Endings = new(this);
        Moves = new(this);
        Turns = new(this);
    }

    /// <summary>Carries out the effects of hero skills.</summary>
    public LegacySkillEffectHandler HeroSkills { get; set; } = null!;

    /// <summary>Carries out the effects of enemy skills.</summary>
    public LegacySkillEffectHandler EnemySkills { get; set; } = null!;

    /// <summary>Sends the payment for a skill. Battles without a server replace it.</summary>
    public Func<ThriftServer.Request<BCSpendResponse>, ThriftServer.ResponseWithErrors<BCSpendResponse>> SpendCurrency { get; set; } =
        static request => ThriftServer.Instance.QueueRequestWithErrors(request);

    /// <summary>Shows cards, callouts and icons of skills; null without a screen.</summary>
    public ISkillScreen? SkillScreen { get; set; }

    /// <summary>Whether the server has started the battle and waits for its reports. Simulations have no server.</summary>
    public bool HasServer { get; set; }

    /// <summary>Seconds of real time within which a second tap on the stage makes a double tap.</summary>
    [Set] public float DoubleTapTime { get; init; } = 0.2f;

    // --- Operations

    public List<AbstractSkill> EachSkill(SkillTriggerAttempt lambda, bool ignoreKO) => Skills.EachSkill(lambda, ignoreKO);
    public List<AbstractSkill> EachSkillByPriority(SkillTriggerAttempt lambda) => Skills.EachSkillByPriority(lambda);
    /// <summary>
    /// Can be given a list of enemies, which EachEnemySkillByPriority cannot. In both, the caller
    /// decides whether dead enemies are allowed.
    /// </summary>
    public List<AbstractSkill> EachEnemySkill(EnemySkillTriggerAttempt lambda, List<BattleEnemy>? enemiesToTrigger, bool allowDead) =>
        Skills.EachEnemySkill(lambda, enemiesToTrigger, allowDead);
    public List<AbstractSkill> EachEnemySkillByPriority(EnemySkillTriggerAttempt lambda, bool allowDead) => Skills.EachEnemySkillByPriority(lambda, allowDead);
    /// <summary>
    /// The results of EachSkill and EachSkillByPriority can be passed straight in. The list may
    /// also be null.
    /// </summary>
    public IEnumerator ResolveSkills(List<AbstractSkill>? skills, bool allowResponse) => Skills.ResolveSkills(skills, allowResponse);
    public IEnumerator ResolveEnemySkills(List<AbstractSkill>? skills, bool allowResponse) => Skills.ResolveEnemySkills(skills, allowResponse);
    public IEnumerator ResolveMixedSkills(List<AbstractSkill>? skills, bool allowResponse) => Skills.ResolveMixedSkills(skills, allowResponse);
    public IEnumerator ActivateSkills(List<AbstractSkill>? bs, bool allowResponse) => Skills.ActivateSkills(bs, allowResponse);
    public IEnumerator ActivateEnemySkills(List<AbstractSkill>? bs, bool allowResponse) => Skills.ActivateEnemySkills(bs, allowResponse);
    public bool ContextContainsSkill(AbstractSkill targetSkill) => Skills.ContextContainsSkill(targetSkill);
    public void DelaySkillResolution(float secondsFromNow) => Skills.DelaySkillResolution(secondsFromNow);
    public IEnumerator WaitForDelayedSkillResolution() => Skills.WaitForDelayedSkillResolution();
    public IEnumerator InitializeSkills(List<AbstractSkill> skills) => SkillTurns.InitializeSkills(skills);
    public IEnumerator TransitionPhase() => SkillTurns.TransitionPhase();
    /// <summary>
    /// CollectDropsHandler waits for this before it tells observers that the team's attack has
    /// ended, and only after that are the drops collected. Effects that must be gone by then belong
    /// before its end.
    /// </summary>
    public IEnumerator EndSkills() => SkillTurns.EndSkills();
    public IEnumerator EndEnemySkills() => SkillTurns.EndEnemySkills();
    public IEnumerator AttackSkillResponse(List<GamerAttackData> data, IReadOnlySet<BattleEnemy>? deads) => SkillTurns.AttackSkillResponse(data, deads);
    public IEnumerator RetriggerSkillEvent(SkillTriggerContext ctx) => SkillTurns.RetriggerSkillEvent(ctx);
    public IEnumerator HatchEgg(string eventname, bool gemmatched, AbstractSkill? source) => SkillTurns.HatchEgg(eventname, gemmatched, source);
    public BattleSkillTapQueue TapQueue => SkillTurns.TapQueue;
    public BattleTeamHero? TapSkillActivationHero => SkillTurns.TapSkillActivationHero;
    public IEnumerator ScoreSkills(IMatchInfo match) => SkillTurns.ScoreSkills(match);
    public IEnumerator NotifyTeamHeroSkillChargeChanged(BattleHeroSkill skill) => SkillTurns.NotifyTeamHeroSkillChargeChanged(skill);
    public IEnumerator NotifyTeamHeroSkillCharged(BattleHeroSkill skill) => SkillTurns.NotifyTeamHeroSkillCharged(skill);
    /// <summary>
    /// Needed after a charge was set directly: DebugChargeToMax calls SetCharge(1) on the skill and
    /// then this for its hero.
    /// </summary>
    public void UpdateSkillsCharge(BattleTeamHero hero) => SkillTurns.UpdateSkillsCharge(hero);
    public void HandleHeroSkillTap(IBattleTeamHeroView heroView) => SkillTurns.HandleHeroSkillTap(heroView);
    /// <summary>
    /// Takes the hero itself, so code without a screen can tap a skill without having a view.
    /// </summary>
    public void HandleHeroSkillTap(BattleTeamHero hero) => SkillTurns.HandleHeroSkillTap(hero);
    public void CancelTapQueue() => SkillTurns.CancelTapQueue();
    public bool TriggerTappedHeroSkill() => SkillTurns.TriggerTappedHeroSkill();
    public IEnumerator ApplySkillAttack(SkillAttack attack) => SkillActions.ApplySkillAttack(attack);
    public IEnumerator EnemySkillAttack(BattleEnemySkill source, double damage, bool animateAttack, bool exact) =>
        SkillActions.EnemySkillAttack(source, damage, animateAttack, exact);
    public IEnumerator SkillHealPlayer(AbstractSkill? skill) => SkillActions.SkillHealPlayer(skill);
    public IEnumerator SkillKnockoutHero(BattleTeamHero? hero, int duration) => SkillActions.SkillKnockoutHero(hero, duration);
    public IEnumerator SkillSpawnEnemies(List<BattleEnemy> enemies, SkillEffect effect) => SkillActions.SkillSpawnEnemies(enemies, effect);
    public IEnumerator ProxyEvent(AbstractSkill skill, SkillEffect effect, Dictionary<string, object?>? infodict) =>
        SkillEvents.ProxyEvent(skill, effect, infodict);
    /// <summary>
    /// Unlike the other routines here, this may return null instead of steps, so check the result
    /// before starting it.
    /// </summary>
    public IEnumerator? CreateSkillView(AbstractSkill skill) => SkillEvents.CreateSkillView(skill);
    public IEnumerator CleanUpSkillView(BattleHeroSkill skill) => SkillEvents.CleanUpSkillView(skill);
    public void RetireSkillFX(BattleHeroSkill skill) => SkillEvents.RetireSkillFX(skill);
    public float GetMatchBasicMultiplier(int count) => Scoring.GetMatchBasicMultiplier(count);
    public float GetComboAttackMultiplier(int matchCount) => Scoring.GetComboAttackMultiplier(matchCount);
    public void ScoreHeroes(IMatchInfo match, bool simulate) => Scoring.ScoreHeroes(match, simulate);
    public void ResetRunningAttackPoints() => Scoring.ResetRunningAttackPoints();
    public void ScoreTeamHealth() => Scoring.ScoreTeamHealth();
    public IEnumerator NewMatch(IMatchInfo match) => Scoring.NewMatch(match);
    public void MarkAutoCollapse(List<MatchGroup> collapsableMatches) => Scoring.MarkAutoCollapse(collapsableMatches);
    public void CollapseToGem(BoardGem target) => Scoring.CollapseToGem(target);
    public IEnumerator ScoreCollapse(MatchGroup? matchGroup) => Scoring.ScoreCollapse(matchGroup);
    public GamerAttackData ComputeGamerAttackPoints(BattleTeamHero hero, BattleEnemy? enemy) => Attacks.ComputeGamerAttackPoints(hero, enemy);
    public Dictionary<BattleTeamHero, GamerAttackData> GetProxyAttacks() => Attacks.GetProxyAttacks();
    public List<BattleTeamHero> OptimizeAttack(OrderedMap<BattleTeamHero, Dictionary<BattleEnemy, GamerAttackData>> attacks, BattleEnemy enemy) =>
        Attacks.OptimizeAttack(attacks, enemy);
    /// <summary>
    /// Takes the same map as OptimizeAttack, with attacks by hero and then by enemy, but answers
    /// the opposite question: OptimizeAttack returns heroes for one enemy, this returns an enemy
    /// for a hero. Heroes are the keys of the result, so a hero gets at most one enemy, while
    /// several heroes can share one.
    /// </summary>
    public Dictionary<BattleTeamHero, BattleEnemy> MaximizeAttack(
        OrderedMap<BattleTeamHero, Dictionary<BattleEnemy, GamerAttackData>> attacks, List<BattleEnemy> enemies) => Attacks.MaximizeAttack(attacks, enemies);
    public void PresimulateAttack(GamerAttackData attack) => Attacks.PresimulateAttack(attack);
    public void PresimulateAttacks(List<GamerAttackData> attacks) => Attacks.PresimulateAttacks(attacks);
    public bool ApplyGamerAttackData(GamerAttackData attack) => Attacks.ApplyGamerAttackData(attack);
    public void ApplyGamerMultiAttackData(List<GamerAttackData> data) => Attacks.ApplyGamerMultiAttackData(data);
    public void SelectTarget(Vector2 position, int clickCount) => Attacks.SelectTarget(position, clickCount);
    /// <summary>
    /// The dictionary is passed by reference, so routines that are given the same one share its
    /// counts per enemy. KillEnemyRoutine accepts a dictionary of this type too. Pass one instance
    /// to the routines that belong together, not copies.
    /// </summary>
    public IEnumerator AttackEnemyRoutine(Dictionary<BattleEnemy, int> sem, List<GamerAttackData> data) => TeamTurn.AttackEnemyRoutine(sem, data);
    /// <summary>
    /// The second argument is the health that the team is left with, not the damage: for 120 damage
    /// at 500 health, pass 380.
    /// </summary>
    public IEnumerator DispatchEnemyAttack(BattleEnemy enemy, double toHealth) => EnemyTurn.DispatchEnemyAttack(enemy, toHealth);
    public IEnumerator TakeGemDamage(double damage, List<BoardGem> damageGems) => EnemyTurn.TakeGemDamage(damage, damageGems);
    public IEnumerator GiveGemHeal(double heal, AbstractSkill? source) => EnemyTurn.GiveGemHeal(heal, source);
    public void POWGemTileStatus(IReadOnlyDictionary<GemStatus, int> gemEffects, IReadOnlyDictionary<TileStatus, int> tileEffects) =>
        EnemyTurn.POWGemTileStatus(gemEffects, tileEffects);
    public void AnimateTeamHealthUpdate(double targetHP) => EnemyTurn.AnimateTeamHealthUpdate(targetHP);
    public IEnumerator KillEnemyRoutine(BattleEnemy targetEnemy, List<Routine>? hitRoutines, Dictionary<BattleEnemy, int>? sem) =>
        EnemyTurn.KillEnemyRoutine(targetEnemy, hitRoutines, sem);
    public void EnemyDropTapped(BattleEnemy enemy) => EnemyTurn.EnemyDropTapped(enemy);
    /// <summary>
    /// The value is kept in the raid part, so += here reads and writes it there. The other
    /// properties that forward to a part can only be read.
    /// </summary>
    public double CurrentBattleDamage { get => Raid.CurrentBattleDamage; set => Raid.CurrentBattleDamage = value; }
    /// <summary>
    /// DebugKillHandler calls this last, after waiting for the damage and its animation, so that
    /// the battle does not move on while they still run.
    /// </summary>
    public void ExitRaidBoss() => Raid.ExitRaidBoss();
    /// <summary>
    /// The gem type may be null for damage that comes from no gem, as in DebugKillHandler.
    /// </summary>
    public IEnumerator StartRaidBossDamage(double damage, GemType? gemType) => Raid.StartRaidBossDamage(damage, gemType);
    /// <summary>
    /// Expects the attacks and health from before the damage. DebugKillHandler therefore reads both
    /// before it runs StartRaidBossDamage. For a boss with 900 health left it passes 900 twice, as
    /// the damage and as the starting health.
    /// </summary>
    public IEnumerator AnimateRaidBossDamage(double damage, int startingAttacks, double startingHP) =>
        Raid.AnimateRaidBossDamage(damage, startingAttacks, startingHP);
    /// <summary>
    /// May return null. GamerLoseHandler calls it once observers have finished with the defeat, and
    /// hands the result to the scene, which must cope with null.
    /// </summary>
    public ThriftServer.BaseResponse? ReportDefeat() => Reports.ReportDefeat();
    /// <summary>
    /// Null is possible, so test for it before waiting on the routine.
    /// </summary>
    public Routine? SpawnWait => Waves.SpawnWait;
    public bool IsSpawning => Waves.IsSpawning;
    public IEnumerator Begin() => Waves.Begin();
    public MatchBoard? MatchBoard => Moves.MatchBoard;
    public BoardMove? LastMatchMove => Moves.LastMatchMove;
    /// <summary>
    /// DebugKill checks this before it sends its event, so a request made at any other time is
    /// dropped and not kept for later.
    /// </summary>
    public bool IsWaitingForMatch => Moves.IsWaitingForMatch;
    public void SetMatchBoard(MatchBoard m) => Moves.SetMatchBoard(m);
    public void StartMatchTimer(bool resetTimer) => Moves.StartMatchTimer(resetTimer);
    /// <summary>
    /// The move may be null, so code that reads LastMatchMove must expect null as well.
    /// </summary>
    public void MatchMove(BoardMove? matchMove) => Moves.MatchMove(matchMove);
    public void InvalidMove() => Moves.InvalidMove();
    public void AllTilesMatched() => Moves.AllTilesMatched();
    public void EndTurn() => Moves.EndTurn();
    public void TapMatch(MatchGroup matchGroup) => Moves.TapMatch(matchGroup);
    public void AddGracePeriod() => Moves.AddGracePeriod();
    public void RemoveGracePeriod() => Moves.RemoveGracePeriod();
    public void OnGamerWaitForFirstMatch() => Moves.OnGamerWaitForFirstMatch();
    /// <summary>
    /// Read from the turn flow at each access. A copy that is kept across a yield can be out of
    /// date when the routine resumes.
    /// </summary>
    public bool PastMatch => Turns.PastMatch;
    public bool AnnounceWait => Turns.AnnounceWait;
    public IEnumerator UpdateTurnCount(BattleEnemy enemy) => Turns.UpdateTurnCount(enemy);
}
