using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The stage of a battle: the enemies of the current wave stand on it, and the camera walks over it from wave to wave. It
/// makes, places and removes the views of enemies, of their skills and of what they drop.
/// </summary>
public sealed partial class BattleView : Component, IBattleControllerObserver, ILateUpdate, IPointerClick
{
    /// <summary>Hit effects that are made before the battle starts.</summary>
    private const int HitParticles = 30;

    /// <summary>Units from the edges of the page, so that numbers can be read.</summary>
    private const float HitMargin = 44;

    /// <summary>How the camera shakes when the team is hit.</summary>
    private const float HitShake = 2, HitShakeTime = 0.5f;

    /// <summary>Seconds of the camera's last look at the enemy after a defeat, and for how long it rests there.</summary>
    private const float DramaTime = 3, DramaRest = 1;

    private readonly OrderedMap<BattleEnemy, BattleEnemyView> _enemyViews = [];
    private readonly List<SceneObject> _enemyViewsToDestroy = [];
    private Dolly _dolly = null!;
    private ObjectPool _enemyDamageParticlePool = null!;
    private Battle? _battle;
    private BattleWave? _currentWave;
    private SceneObject? _introFXInstance;
    private Routine? _walk;
    private int _currentWaveCount = -1, _startAnchor = 1;
    private float _zoom;
    private Vector3 _zoomTarget;
    private double _playerHP;
    private long _healthChangeOrder;

    /// <summary>The rig with the battle's cameras.</summary>
    [Set] public required ObjectTemplate CameraTemplate { get; init; }

    [Set] public required BattleEnvironmentManager EnvironmentManager { get; init; }

    /// <summary>All that the camera sees. Cameras don't see pages, so it moves out of the page on which the stage lies.</summary>
    [Set] public required SceneObject StageWorld { get; init; }

    /// <summary>The page over the stage. The scene sets it.</summary>
    [Set] public BattleHUDView HudView { get; init; } = null!;

    /// <summary>Effects in the world that stay when their enemy is gone.</summary>
    [Set] public required SceneObject Air { get; init; }

    /// <summary>Waits at the next stop when a wave is cleared. An enemy anchor may have its own.</summary>
    [Set] public ObjectTemplate? EnemyIntroFX { get; set; }

    [Set] public ObjectTemplate? TreasureDropTemplate { get; set; }

    // For the views of enemies.
    [Set] public required ObjectTemplate EnemyViewTemplate { get; init; }
    [Set] public required ObjectTemplate EnemyHitParticlesTemplate { get; init; }
    [Set] public required ObjectTemplate EnemyHudTemplate { get; init; }
    [Set] public ObjectTemplate? MonsterDeathParticlesTemplate { get; set; }
    [Set] public ObjectTemplate? MonsterLandingParticlesTemplate { get; set; }
    [Set] public ObjectTemplate? BattleEnemySoulTemplate { get; set; }
    [Set] public ObjectTemplate? BattleFxCardIntroTemplate { get; set; }

    // Where skills place their status icons.
    [Set] public SceneObject? BattleIcons { get; set; }
    [Set] public SceneObject? BattleIconsRight { get; set; }
    [Set] public SceneObject? BattleIconsTop { get; set; }
    [Set] public SceneObject? BattleIconsBottom { get; set; }
    [Set] public SceneObject? BattleIconsCenter { get; set; }
    [Set] public SceneObject? HealthIcons { get; set; }

    /// <summary>The camera that sees the stage.</summary>
    public Camera BattleCamera { get; private set; } = null!;

    public Dolly Dolly => _dolly;

    /// <summary>Where the enemies of the present stop stand. Everything that belongs to them lies below it.</summary>
    public SceneObject Container => EnvironmentManager.GetEnemyAnchor(CurrentSegment)
        ?? throw new InvalidOperationException($"the battle's environment has no enemy anchor {CurrentSegment}");

    /// <summary>
    /// How close the camera is to the first enemy: 0 is the usual view, 1 the closest. The place it looks at is chosen when
    /// it leaves the usual view.
    /// </summary>
    public float Zoom
    {
        get => _zoom;
        set
        {
            if (value == _zoom) return;
            if (_zoom == 0 && FirstEnemyView.Live() is { } view) _zoomTarget = view.GetFocusWorld();
            _zoom = value;
            _dolly.ZoomOn(_zoomTarget, value);
        }
    }

    /// <summary>The row of hero cards below the stage, or null on a stage without a battle.</summary>
    private static BattleTeamView? TeamView => BattleController.Instance.Live()?.BattleTeamView;

    private int CurrentSegment => _currentWaveCount + _startAnchor;

    private static MissionParentType GameMode => BattleController.Instance.Live()?.GameMode ?? MissionParentType.Region;

    /// <summary>In these the camera moves closer to each wave, and nobody is introduced or aimed at.</summary>
    private static bool IsPlayerBattle => GameMode is MissionParentType.GuildWar or MissionParentType.Practice;

    private static bool IsRaidBossBattle => GameMode == MissionParentType.RaidBoss;

    private BattleEnemyView? FirstEnemyView => _enemyViews.Values.FirstOrDefault(view => view.IsAlive());

    /// <summary>Makes the place where the battle is fought. Call it before the battle starts.</summary>
    public void ShowEnvironment(ObjectTemplate environment) =>
        EnvironmentManager.Configure(_dolly.Object.GetAllBelow<CameraRenderSettings>(inactiveToo: true), environment);

    /// <summary>Those on stage; an enemy without a view has no entry.</summary>
    public OrderedMap<BattleEnemy, BattleEnemyView> GetBattleEnemyViews() => _enemyViews;

    public BattleEnemyView? GetBattleEnemyView(BattleEnemy enemy)
    {
        if (FindView(enemy) is { } view) return view;
        World.Log.Warning($"Failed to get BattleEnemyView for {enemy}");
        return null;
    }

    /// <summary>An effect for a hit, over that place of the stage. It goes back to its pool by itself.</summary>
    public SceneObject SpawnHitParticle(Vector3 place)
    {
        var (effect, page, at) = (_enemyDamageParticlePool.SpawnObject(), HudView.Numbers.Rect.Box, HudView.PlaceOf(BattleCamera.WorldToScreen(place).XY()));
        effect.Transform.LocalPosition = new(Math.Clamp(at.X, page.Left + HitMargin, page.Right - HitMargin), at.Y, 0);
        return effect;
    }

    public void LateUpdate() => _dolly.FitWidth();

    protected override void OnCreated()
    {
        StageWorld.SetParent(Object.Scene.Root);
        _dolly = CameraTemplate.Make(StageWorld).Need<Dolly>();
        _dolly.Object.Name = "Dolly";
        BattleCamera = _dolly.Object.GetBelow<Camera>(inactiveToo: true)!;
        Object.Need<LayoutCamera>().TargetCameras.Add(BattleCamera);
        BattleEnemySummonSlotsUtil.ClearSlots();
    }

    /// <summary>The page over the stage is there by now.</summary>
    protected override void OnFirstFrame()
    {
        var hit = EnemyHitParticlesTemplate.Make(HudView.Numbers);
        hit.Active = false;
        _enemyDamageParticlePool = new(hit, HitParticles, HudView.Numbers);
    }

    protected override void OnDestroyed()
    {
        if (StageWorld.IsAlive()) StageWorld.Destroy();
        ReleaseAssets();
    }

    // --- The camera's way

    /// <summary>
    /// Chooses where on its way through the environment the camera begins: somewhere with enough stops left for all waves.
    /// </summary>
    public IEnumerator? StartBattle(Battle battle)
    {
        _battle = battle;
        var spare = EnvironmentManager.AnchorCount - battle.Waves.Count - 1;
        _startAnchor = spare <= 0 ? 1 : RandomStart % spare + 1;
        if (EnvironmentManager.BattleEnvironment.Live() is { WalkAnimation: { } walk } environment)
        {
            _dolly.WalkAcceleration = environment.WalkAcceleration ?? _dolly.WalkAcceleration;
            _dolly.WalkAnimation = walk;
        }
        return null;
    }

    private static int RandomStart => BattleController.Instance.Live() is { } controller ? controller.Model.RandomStart : 0;

    /// <summary>Before the first wave the camera stands one stop before it, and walks from there.</summary>
    public IEnumerator? PlaceCamera()
    {
        StartRoutineFast(_dolly.MoveToSegment(CurrentSegment, animate: false, delay: false));
        return null;
    }

    /// <summary>
    /// Walks to the next wave in the background. The former enemies stay in sight until the camera has arrived. If all new
    /// ones skip their entrance, the camera stays, and they take the former ones' place.
    /// </summary>
    public IEnumerator? NextWave(BattleWave wave)
    {
        if (_currentWave is { } former) _enemyLandingMonitor.Remove(former);
        ClearEnemyViews();
        _currentWave = wave;
        _currentWaveCount++;
        Routine? walk = null;
        if (_currentWaveCount == 0) _walk = walk = StartRoutineFast(_dolly.MoveToSegment(_startAnchor, animate: true, delay: false));
        else if (wave.Enemies.Exists(enemy => enemy.WaveEnemy is not { SkipIntro: true })) _walk = walk = StartRoutineFast(_dolly.MoveToSegment(CurrentSegment, animate: true, delay: true));
        else _currentWaveCount--;
        StartRoutineFast(CleanUpEnemyViews(walk));
        return null;
    }

    /// <summary>For raid bosses: the camera is placed later.</summary>
    public IEnumerator? SetupWave(BattleWave wave)
    {
        _currentWave = wave;
        _currentWaveCount++;
        return null;
    }

    public IEnumerator RestartBattle() => _dolly.MoveToSegment(_startAnchor - 1, animate: false, delay: true);

    /// <summary>Shows what waits at the next stop.</summary>
    public IEnumerator? OpenPortalToHell()
    {
        if (_introFXInstance.IsAlive() || _battle?.NextWave is not { } next || next.Enemies.TrueForAll(enemy => enemy.WaveEnemy is { SkipIntro: true })) return null;
        var template = EnvironmentManager.GetEnemyAnchor(CurrentSegment)?.Get<EnemyIntroOverride>()?.EnemyIntroFX ?? EnemyIntroFX;
        if (template is null) return null;
        _introFXInstance = template.Make(Air);
        _introFXInstance.Transform.Position = _dolly.GetPositionAt(CurrentSegment + 1);
        return null;
    }

    private void ClearEnemyViews()
    {
        foreach (var view in _enemyViews.Values)
            if (view.IsAlive()) _enemyViewsToDestroy.Add(view.Object);
        _enemyViews.Clear();
    }

    private IEnumerator CleanUpEnemyViews(Routine? walk)
    {
        if (walk is not null) yield return walk.Outcome;
        foreach (var view in _enemyViewsToDestroy) view.Destroy();
        _enemyViewsToDestroy.Clear();
    }

    // --- Turns

    public IEnumerator? ResolveBoardStatus() => EnemyHealthChanged();

    public IEnumerator? EnemyHealthChanged()
    {
        foreach (var view in _enemyViews.Values) view.UpdateHealth();
        return null;
    }

    public IEnumerator? TurnBegin()
    {
        foreach (var view in LivingViews()) view.TurnBegin();
        return null;
    }

    public IEnumerator? UpdateTurnCount(BattleEnemy enemy)
    {
        FindView(enemy)?.UpdateTurnCount();
        return null;
    }

    public IEnumerator? EnemyAttack(BattleEnemy enemy) => FindView(enemy) is { } view ? Attack(view) : null;

    /// <param name="order">An older report than the last one that was taken is ignored.</param>
    public IEnumerator? TeamHealthChanged(double newHealth, long order)
    {
        if (order < _healthChangeOrder) return null;
        if (_playerHP > newHealth) BattleCameraMount.Find(World).Live()?.Shake(HitShake, HitShakeTime);
        (_playerHP, _healthChangeOrder) = (newHealth, order);
        return null;
    }

    // --- The end

    /// <summary>The views stay in sight until the scene closes.</summary>
    public IEnumerator? GamerWin()
    {
        _enemyLandingMonitor.Clear();
        ClearEnemyViews();
        return null;
    }

    public IEnumerator? GamerLose()
    {
        _enemyLandingMonitor.Clear();
        return null;
    }

    /// <summary>After the last hero has fallen the camera slowly moves to the enemy.</summary>
    public IEnumerator GamerDramaLose()
    {
        if (FirstEnemyView.Live() is { } view)
        {
            var target = view.GetFocusWorld();
            for (var part = 0f; part < 1 && BattleController.Instance.Live() is not { IsSkippingToEnd: true };)
            {
                yield return null;
                part = Math.Min(1, part + Clock.Delta / DramaTime);
                _dolly.ZoomOn(target, PennerEasingFunctions.CubicEaseOut(part, 0, 1, 1));
            }
        }
        yield return Wait.Seconds(DramaRest);
    }

    private static IEnumerator Attack(BattleEnemyView view)
    {
        yield return view.Attack();
        BattleAudio.Play(BoardSoundEffects.GamerAttacked);
    }

    private BattleEnemyView? FindView(BattleEnemy? enemy) =>
        enemy is not null && _enemyViews.TryGetValue(enemy, out var view) ? view.Live() : null;

    /// <summary>A copy: their reactions may change who is on stage.</summary>
    private List<BattleEnemyView> LivingViews() =>
        [.. (_currentWave?.Enemies ?? []).Where(enemy => enemy.CurrentHealthPoints > 0).Select(FindView).OfType<BattleEnemyView>()];
}
