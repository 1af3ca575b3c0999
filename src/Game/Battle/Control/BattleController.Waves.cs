using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Runs the start of the battle until the first turn, and the transitions between waves.</summary>
public sealed partial class BattleController
{
    /// <summary>The durations in seconds of fading out the music, and of fading in that of a boss.</summary>
    private const float BossMusicFade = 2;

    private Routine? _dropWait;

    /// <summary>The entrance of a wave's enemies, while it is running.</summary>
    public Routine? SpawnWait { get; private set; }

    /// <summary>Whether the enemies of a wave are still entering the stage.</summary>
    public bool IsSpawning => SpawnWait is { Ended: false };
    private bool IsDropping => _dropWait is { Ended: false };
    private bool IsInIntro => Scene?.IntroWait is { Ended: false };

    /// <summary>Starts the battle after its views were set up. The turn machine controls it from here on.</summary>
    public IEnumerator Begin()
    {
        Running = true;
        yield return NotifyObservers(observer => observer.StartBattle(Battle));
        yield return InitializeSkills(EachSkill(static (_, skill) => skill.Initialize(), ignoreKO: true));
        yield return ResolveHeroSkills(SkillTriggerType.NewGame);
        StateMachine.Send("Ready");
    }

    private IEnumerator SetupHandler() { yield break; }
    private IEnumerator GameStartHandler() { yield break; }
    private IEnumerator WaveStartHandler() { yield break; }

    private IEnumerator SwitchGameModeHandler()
    {
        StateMachine.Send(GameMode == MissionParentType.RaidBoss ? "startRaidBoss" : "startBattle");
        yield break;
    }

    private IEnumerator WaitForTransitionCoverHandler()
    {
        while (Scene is { CameraReady: false }) yield return null;
        if (Scene?.IntroWait is not { } intro) yield break;
        yield return intro.Outcome;
        Scene.IntroWait = null;
    }

    private IEnumerator PlaceCameraHandler() => NotifyObservers(observer => observer.PlaceCamera());

    /// <summary>The first turn waits until the board has dropped.</summary>
    private IEnumerator DropInitialBoardHandler()
    {
        _dropWait = StartRoutineFast(NotifyObservers(observer => observer.DropInitialBoard()));
        yield break;
    }

    private IEnumerator OpenPortalHandler() => NotifyObservers(observer => observer.OpenPortalToHell());

    private IEnumerator PlaceRaidBossHandler()
    {
        EnterNextWave();
        yield return NotifyObservers(observer => observer.SetupWave(Wave));
        yield return ResolveEnemySkills(EnemySkillTriggerType.Always);
        BeginSpawn();
    }

    private IEnumerator NextWaveHandler()
    {
        if (IsLastWave)
        {
            StateMachine.Send("gamerWin");
            yield break;
        }
        EnterNextWave();
        yield return NotifyObservers(observer => observer.NextWave(Wave));
        if (Battle.CurrentWaveIdx == 0 && StateMachine.Variables.Find<float>("firstWaveDelay") is { Value: > 0 } delay) yield return Wait.Seconds(delay.Value);
        Analytics.Instance.BattleMissionWaveStart(Model, Battle);
        if (Wave.WaveType != MissionWaveType.Puzzle) yield return ResolveEnemySkills(EnemySkillTriggerType.Always);
        StateMachine.Send("spawnEnemyDeck");
    }

    private void EnterNextWave()
    {
        Battle.CurrentWaveIdx++;
        Battle.POWNewWave();
        Battle.POWWaveStartingState();
        if (Wave.WaveType == MissionWaveType.Boss) Scene?.PlayMusic(Battle.Mission.BossMusicAssetId, BossMusicFade, BossMusicFade);
    }

    private IEnumerator SpawnEnemyDeckHandler()
    {
        while (IsSpawning) yield return null;
        if (Wave.WaveType == MissionWaveType.Puzzle)
        {
            Scene?.SetAssetFence();
            yield return NotifyObserversWithRoutineCallback(SpawnEnemiesForAdGameCallback, observer => observer.SpawnEnemies(Wave));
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
        SpawnWait = StartRoutineFast(NotifyObserversWithRoutineCallback(() => SpawnEnemiesCallback(wave), observer => observer.SpawnEnemies(wave)));
    }

    /// <summary>Triggers skills for the new enemies after their entrance. The first turn waits until this has finished.</summary>
    private IEnumerator SpawnEnemiesCallback(BattleWave wave)
    {
        Scene?.ReleaseEarlierWaves();
        yield return PlaceStatusIcons(wave);
        while (IsDropping || IsInIntro) yield return null;
        if (wave.TurnsOnWave != 0) yield break;
        if (Battle.CurrentWaveIdx == 0) yield return ResolveEnemySkills(EnemySkillTriggerType.Mission);
        // These skills may summon more enemies, which trigger skills themselves.
        foreach (var enemy in wave.Enemies.ToArray())
        {
            yield return ResolveEnemySkills(TriggeredEnemySkills(TriggerContext(EnemySkillTriggerType.SelfBirth, vs: enemy)), true);
            yield return ResolveSkills(TriggeredHeroSkills(TriggerContext(SkillTriggerType.EnemyBirth, vs: enemy)), true);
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

    private IEnumerator WaveOutro()
    {
        if (Wave.OutroAsset is { } asset && Scene is { } scene) yield return scene.PlayCallout(asset);
    }

    private IEnumerator AdGameHandler()
    {
        StateMachine.Send("adGameWin");
        yield break;
    }

    private IEnumerator AdGameKillHandler()
    {
        var deaths = new List<Routine>();
        foreach (var enemy in Wave.Enemies.ToArray())
        {
            enemy.CurrentHealthPoints = 0;
            Battle.POWEnemyDeath(enemy);
            this.Launch(KillEnemyRoutine(enemy, null, null), deaths);
            Battle.AddDefeatEnemy(enemy.Enemy);
        }
        if (IsLastWave) yield break;
        yield return NotifyObservers(observer => observer.OpenPortalToHell());
        yield return WaitForAll(deaths);
    }
}
