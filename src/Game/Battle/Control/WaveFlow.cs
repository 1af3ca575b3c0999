using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Runs the start of the battle until the first turn, and the transitions between waves.</summary>
internal sealed class WaveFlow(BattleController controller) : BattlePart(controller)
{
    /// <summary>The durations in seconds of fading out the music, and of fading in that of a boss.</summary>
    private const float BossMusicFade = 2;

    public Routine? DropWait { get; set; }

    /// <summary>The entrance of a wave's enemies, while it is running.</summary>
    public Routine? SpawnWait { get; private set; }

    /// <summary>Whether the enemies of a wave are still entering the stage.</summary>
    public bool IsSpawning => SpawnWait is { Ended: false };
    private bool IsDropping => DropWait is { Ended: false };
    private bool IsInIntro => Scene?.IntroWait is { Ended: false };

    /// <summary>Starts the battle after its views were set up. The turn machine controls it from here on.</summary>
    public IEnumerator Begin()
    {
        Controller.Running = true;
        yield return NotifyObservers(observer => observer.StartBattle(Battle));
        yield return SkillTurns.InitializeSkills(Skills.EachSkill(static (_, skill) => skill.Initialize(), ignoreKO: true));
        yield return Skills.ResolveHeroSkills(SkillTriggerType.NewGame);
        StateMachine.Send("Ready");
    }

    public IEnumerator SetupHandler() { yield break; }
    public IEnumerator GameStartHandler() { yield break; }
    public IEnumerator WaveStartHandler() { yield break; }

    public IEnumerator SwitchGameModeHandler()
    {
        StateMachine.Send(GameMode == MissionParentType.RaidBoss ? "startRaidBoss" : "startBattle");
        yield break;
    }

    public IEnumerator WaitForTransitionCoverHandler()
    {
        while (Scene is { CameraReady: false }) yield return null;
        if (Scene?.IntroWait is not { } intro) yield break;
        yield return intro.Outcome;
        Scene.IntroWait = null;
    }

    public IEnumerator PlaceCameraHandler() => NotifyObservers(observer => observer.PlaceCamera());

    /// <summary>The first turn waits until the board has dropped.</summary>
    public IEnumerator DropInitialBoardHandler()
    {
        DropWait = StartRoutineFast(NotifyObservers(observer => observer.DropInitialBoard()));
        yield break;
    }

    public IEnumerator OpenPortalHandler() => NotifyObservers(observer => observer.OpenPortal());

    public IEnumerator PlaceRaidBossHandler()
    {
        EnterNextWave();
        yield return NotifyObservers(observer => observer.SetupWave(Wave));
        yield return Skills.ResolveEnemySkills(EnemySkillTriggerType.Always);
        BeginSpawn();
    }

    public IEnumerator NextWaveHandler()
    {
        if (Endings.IsLastWave)
        {
            StateMachine.Send("gamerWin");
            yield break;
        }
        EnterNextWave();
        yield return NotifyObservers(observer => observer.NextWave(Wave));
        if (Battle.CurrentWaveIdx == 0 && StateMachine.Variables.Find<float>("firstWaveDelay") is { Value: > 0 } delay) yield return Wait.Seconds(delay.Value);
        Analytics.Instance.BattleMissionWaveStart(Model, Battle);
        if (Wave.WaveType != MissionWaveType.Puzzle) yield return Skills.ResolveEnemySkills(EnemySkillTriggerType.Always);
        StateMachine.Send("spawnEnemyDeck");
    }

    private void EnterNextWave()
    {
        Battle.CurrentWaveIdx++;
        Battle.POWNewWave();
        Battle.POWWaveStartingState();
        if (Wave.WaveType == MissionWaveType.Boss) Scene?.PlayMusic(Battle.Mission.BossMusicAssetId, BossMusicFade, BossMusicFade);
    }

    public IEnumerator SpawnEnemyDeckHandler()
    {
        while (IsSpawning) yield return null;
        if (Wave.WaveType == MissionWaveType.Puzzle)
        {
            Scene?.SetAssetFence();
            yield return Controller.NotifyObserversWithRoutineCallback(SpawnEnemiesForAdGameCallback, observer => observer.SpawnEnemies(Wave));
            yield return WaveIntro();
            StateMachine.Send("adGame");
            yield break;
        }
        BeginSpawn();
        yield return WaveIntro();
    }

    private void BeginSpawn()
    {
        Scene?.SetAssetFence();
        var wave = Wave;
        SpawnWait = StartRoutineFast(Controller.NotifyObserversWithRoutineCallback(() => SpawnEnemiesCallback(wave), observer => observer.SpawnEnemies(wave)));
    }

    /// <summary>Triggers skills for the new enemies after their entrance. The first turn waits until this has finished.</summary>
    private IEnumerator SpawnEnemiesCallback(BattleWave wave)
    {
        Scene?.ReleaseEarlierWaves();
        yield return SkillEvents.PlaceStatusIcons(wave);
        while (IsDropping || IsInIntro) yield return null;
        if (wave.TurnsOnWave != 0) yield break;
        if (Battle.CurrentWaveIdx == 0) yield return Skills.ResolveEnemySkills(EnemySkillTriggerType.Mission);
        // These skills may summon more enemies, which trigger skills themselves.
        foreach (var enemy in wave.Enemies.ToArray())
        {
            var birth = SkillResolution.TriggerContext(EnemySkillTriggerType.SelfBirth, vs: enemy);
            yield return Skills.ResolveEnemySkills(Skills.TriggeredEnemySkills(birth), true);
            yield return Skills.ResolveSkills(Skills.TriggeredHeroSkills(SkillResolution.TriggerContext(SkillTriggerType.EnemyBirth, vs: enemy)), true);
        }
        yield return null;
    }

    private IEnumerator SpawnEnemiesForAdGameCallback()
    {
        Scene?.ReleaseEarlierWaves();
        while (IsInIntro) yield return null;
    }

    private IEnumerator WaveIntro()
    {
        if (Wave.IntroAsset is { } asset && Scene is { } scene) yield return scene.PlayCallout(asset);
    }

    public IEnumerator WaveOutro()
    {
        if (Wave.OutroAsset is { } asset && Scene is { } scene) yield return scene.PlayCallout(asset);
    }

    public IEnumerator AdGameHandler()
    {
        StateMachine.Send("adGameWin");
        yield break;
    }

    public IEnumerator AdGameKillHandler()
    {
        var deaths = new List<Routine>();
        foreach (var enemy in Wave.Enemies.ToArray())
        {
            enemy.CurrentHealthPoints = 0;
            Battle.POWEnemyDeath(enemy);
            Launch(EnemyTurn.KillEnemyRoutine(enemy, null, null), deaths);
            Battle.AddDefeatEnemy(enemy.Enemy);
        }
        if (Endings.IsLastWave) yield break;
        yield return NotifyObservers(observer => observer.OpenPortal());
        yield return WaitForAll(deaths);
    }
}
