using System.Collections;
using System.Numerics;
using QV.Config;
using QV.Protocol;
using Vantorial.Engine;

namespace QV;

/// <summary>Plays a scripted battle on the stage: waves enter, are hit, strike back, die and drop loot.</summary>
public sealed class BattleStagePage : Component
{
    private const int EnemyLevel = 20;
    private const float Pause = 0.6f;

    /// <summary>Seconds between the strikes of two heroes, and between those of two enemies.</summary>
    private const float BetweenHeroes = 0.25f, BetweenEnemies = 0.35f;

    private static readonly AffinityID[] Heroes = [AffinityID.Earth, AffinityID.Water, AffinityID.Fire, AffinityID.Light, AffinityID.Dark];

    private IBattleControllerObserver[] _observers = [];
    private Battle _battle = null!;
    private double _teamHealth = 5000;
    private long _order;

    [Set] public required BattleView Stage { get; init; }
    [Set] public required BattleHUDView Hud { get; init; }

    /// <summary>The origins of the heroes' projectiles, from left to right.</summary>
    [Set] public required SceneObject Row { get; init; }

    /// <summary>Ids of enemies; a + joins those of one wave.</summary>
    [Set] public required string[] Waves { get; init; }

    [Set] public string Environment { get; init; } = "moonlit_meadow";

    /// <summary>If false, the stage is only prepared for another battle.</summary>
    [Set] public bool Plays { get; set; } = true;

    protected override void OnFirstFrame()
    {
        var data = ShippedContent.Load();
        // There is no server to download bundles from.
        data.Bundles?.Clear();
        ConfigManager.Instance.Use(data);
        _observers = [Stage, Hud];
        StartRoutine(Stage.Object.Need<BattleAudio>().Setup());
        StartRoutineFast(Stage.ShowEnvironment(World.Service<Assets>().Get<ObjectTemplate>($"templates/environments/{Environment}")));
        if (Plays) StartRoutine(Play());
    }

    private IEnumerator Play()
    {
        _battle = MakeBattle(ConfigManager.Data, Waves);
        yield return Tell(one => one.StartBattle(_battle));
        yield return Tell(one => one.PlaceCamera());
        while (_battle.NextWave is not null)
        {
            _battle.CurrentWaveIdx++;
            var wave = _battle.CurrentWave!;
            yield return Tell(one => one.NextWave(wave));
            yield return Tell(one => one.SpawnEnemies(wave));
            while (wave.Enemies.Exists(IsAlive))
            {
                yield return Wait.Seconds(Pause);
                yield return StrikeThem(wave);
                yield return Tell(one => one.GamerAttackEnd());
                yield return StrikeBack(wave);
            }
            yield return Tell(one => one.OpenPortal());
            yield return Tell(one => one.CollectAllEnemyDrops(wave));
        }
        yield return Tell(one => one.GamerWin());
    }

    private IEnumerator StrikeThem(BattleWave wave)
    {
        foreach (var (i, affinity) in Heroes.Index())
        {
            var target = _battle.SelectedEnemy ?? wave.Enemies.Find(IsAlive);
            if (target is null) break;
            StartRoutine(Shoot(affinity, Row.Children[i].Transform.Position, target));
            yield return Wait.Seconds(BetweenHeroes);
        }
        yield return Wait.Seconds(Pause);
    }

    private IEnumerator Shoot(AffinityID affinity, Vector3 from, BattleEnemy target)
    {
        var data = ConfigManager.Data;
        var points = Math.Round(target.MaxHealthPoints * (0.2 + 0.2 * World.Random.NextDouble()));
        var view = Stage.GetBattleEnemyView(target)!;
        var effect = data.Board.DefaultGemFamily.MaxRank(affinity, 0)!.AttackVFX.Asset;
        var shot = World.Service<Assets>().Get<ObjectTemplate>(effect.GetAssetPath()).Make(Row).Need<ProjectileAttack>();
        var place = Hud.World.Renderer.TryToLocal(Row.Rect, Stage.BattleCamera.WorldToScreen(view.GetHitTargetWorld()).XY(), out var local)
            ? Row.Transform.ToWorld(new(local, 0))
            : from;
        shot.Configure(from, place, maxTimeout: 2, () =>
        {
            var lives = IsAlive(target);
            view.GetHit();
            target.CurrentHealthPoints = Math.Max(0, target.CurrentHealthPoints - points);
            var blow = Describe(points, affinity, target);
            view.TakeDamage(blow);
            blow.Destroy();
            if (lives && !IsAlive(target)) StartRoutineFast(Tell(one => one.EnemyDeath(target)));
        });
        yield return shot.PlayAnimation();
    }

    private SceneObject Describe(double points, AffinityID affinity, BattleEnemy target)
    {
        var format = ConfigManager.Data.GetFlyoffFormat(FlyoffFormat.NoStyle, points, affinity, target.AffinityId, isBlocked: false,
            isEvaded: false, isDefended: false)!;
        var blow = Row.Make("gallery/blow");
        var machine = blow.Need<Machine>();
        machine.Set("particleText", format.Format(points, affinity, ""));
        machine.Set("flyoffFormat", format.FlyoffFormatId);
        machine.Set("color", affinity.GetTextColor());
        return blow;
    }

    private IEnumerator StrikeBack(BattleWave wave)
    {
        foreach (var enemy in wave.Enemies)
        {
            if (!IsAlive(enemy)) continue;
            enemy.TurnsUntilAttack--;
            yield return Tell(one => one.UpdateTurnCount(enemy));
        }
        foreach (var enemy in wave.Enemies)
        {
            if (!IsAlive(enemy) || enemy.TurnsUntilAttack > 0) continue;
            StartRoutine(Strike(enemy));
            yield return Wait.Seconds(BetweenEnemies);
        }
    }

    private IEnumerator Strike(BattleEnemy enemy)
    {
        if (enemy.Skills is [BattleEnemySkill { SkillDesc.SkillEffects: [var effect, ..] } skill, ..])
        {
            skill.ActivatedThisTurn = true;
            yield return Tell(one => one.FXEnemySkillAnnounce(skill, effect));
        }
        yield return Tell(one => one.EnemyAttack(enemy));
        _teamHealth -= 100;
        yield return Tell(one => one.TeamHealthChanged(_teamHealth, ++_order));
        enemy.TurnsUntilAttack = enemy.Enemy.Turn;
        yield return Tell(one => one.UpdateTurnCount(enemy));
    }

    private IEnumerator Tell(Func<IBattleControllerObserver, IEnumerator?> tell)
    {
        var routines = new List<Routine>();
        foreach (var observer in _observers)
            if (tell(observer) is { } steps && StartRoutineFast(steps) is { } routine) routines.Add(routine);
        foreach (var routine in routines) yield return routine;
    }

    private static bool IsAlive(BattleEnemy enemy) => enemy.CurrentHealthPoints > 0;

    /// <param name="ids">The enemy ids of each wave, joined by a +.</param>
    public static Battle MakeBattle(Data data, params string[] ids)
    {
        var start = new StartMissionResponse
        {
            MissionInstanceId = "gallery",
            MissionId = data.Missions.Keys.First(),
            MissionWaves = [.. ids.Select((wave, i) => MakeWave(data, wave.Split('+'), i))]
        };
        foreach (var enemy in start.MissionWaves.SelectMany(wave => wave.Enemies)) enemy.Setup(data);
        var waves = start.MissionWaves.ConvertAll(wave => new BattleWave(
            data, wave.Enemies.ConvertAll(enemy => new BattleEnemy(data, enemy.Enemy!, enemy, null)), wave.EnemyFormationId, wave.WaveType,
            wave.WaveNumber, null, null, null));
        var battle = new Battle(BattleContext.Current with { Data = data }, data.Missions[start.MissionId], waves, [], [], [], [], [], null, 0, start, null, 1);
        foreach (var enemy in waves.SelectMany(wave => wave.Enemies)) enemy.SetBattle(battle);
        return battle;
    }

    private static MissionWave MakeWave(Data data, string[] ids, int index) => new()
    {
        WaveNumber = index + 1,
        WaveType = ids is [var only] && data.Enemies[only].FocusPriority == ConfigConstants.FocusBoss ? MissionWaveType.Boss : MissionWaveType.Standard,
        EnemyFormationId = data.EnemyFormations!.First(formation => formation.Value.Count == ids.Length).Key,
        Enemies = [.. ids.Select((id, i) => new MissionWaveEnemy
        {
            EnemyId = id, Level = EnemyLevel, InitialTurn = data.Enemies[id].InitialTurn, EnemyInstanceId = index * 10 + i + 1,
            // The first wave drops an item, later ones heroes.
            Rewards = i > 0 ? []
                : index == 0 ? [new(data.Catalysts.Keys.First(), LootItemType.Catalyst, 1)]
                : [new(data.Heroes.Keys.First(), LootItemType.Hero, 0)],
        })],
    };
}
