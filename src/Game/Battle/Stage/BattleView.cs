using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The stage of a battle: it shows the enemies of the current wave, and the camera moves from wave to wave. It
/// creates, places and removes the views of enemies, their skills and their drops.
/// </summary>
public sealed partial class BattleView : Component, IBattleControllerObserver, ILateUpdate, IPointerClick
{
    /// <summary>Hit effects that are made before the battle starts.</summary>
    private const int HitParticles = 30;

    /// <summary>Units from the edges of the page, so that numbers can be read.</summary>
    private const float HitMargin = 44;

    /// <summary>The camera shake when the team is hit.</summary>
    private const float HitShake = 2, HitShakeTime = 0.5f;

    /// <summary>The duration of the camera's movement to the enemy after a defeat, and of the pause there, in seconds.</summary>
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

    /// <summary>The parent of everything that the camera renders. It is moved out of the stage's page, since cameras don't render pages.</summary>
    [Set] public required SceneObject StageWorld { get; init; }

    /// <summary>The page over the stage. The scene sets it.</summary>
    [Set] public BattleHUDView HudView { get; init; } = null!;

    /// <summary>The parent of effects in the world that outlast their enemy.</summary>
    [Set] public required SceneObject Air { get; init; }

    /// <summary>The effect at the next stop after a wave was cleared. An enemy anchor may have its own.</summary>
    [Set] public ObjectTemplate? EnemyIntroFX { get; set; }

    [Set] public ObjectTemplate? TreasureDropTemplate { get; set; }

    /// <summary>
    /// Whether <see cref="GvGZoom"/> and <see cref="ZoomTime"/> apply to battles against other players, instead of the values from the
    /// configuration.
    /// </summary>
    [Set] public bool HackZoom { get; set; }

    /// <summary>See <see cref="Zoom"/>.</summary>
    [Set] public float GvGZoom { get; set; } = 0.75f;

    /// <summary>In seconds.</summary>
    [Set] public float ZoomTime { get; set; } = 0.6f;

    // The template of enemies' views.
    [Set] public required ObjectTemplate EnemyViewTemplate { get; init; }
    [Set] public required ObjectTemplate EnemyHitParticlesTemplate { get; init; }
    [Set] public ObjectTemplate? EnemyHealingTemplate { get; init; }
    [Set] public required ObjectTemplate EnemyHudTemplate { get; init; }
    [Set] public required ObjectTemplate BossHudTemplate { get; init; }
    [Set] public ObjectTemplate? MonsterDeathParticlesTemplate { get; set; }
    [Set] public ObjectTemplate? MonsterLandingParticlesTemplate { get; set; }
    [Set] public ObjectTemplate? BattleEnemySoulTemplate { get; set; }
    [Set] public ObjectTemplate? BattleFxCardIntroTemplate { get; set; }

    // The parent for status icons of skills.
    [Set] public SceneObject? BattleIcons { get; set; }
    [Set] public SceneObject? BattleIconsRight { get; set; }
    [Set] public SceneObject? BattleIconsTop { get; set; }
    [Set] public SceneObject? BattleIconsBottom { get; set; }
    [Set] public SceneObject? BattleIconsCenter { get; set; }
    [Set] public SceneObject? HealthIcons { get; set; }

    /// <summary>The camera that sees the stage.</summary>
    public Camera BattleCamera { get; private set; } = null!;

    public Dolly Dolly => _dolly;

    /// <summary>The parent of the current enemies and everything that belongs to them.</summary>
    public SceneObject Container => EnvironmentManager.GetEnemyAnchor(CurrentSegment)
        ?? throw new InvalidOperationException($"the battle's environment has no enemy anchor {CurrentSegment}");

    /// <summary>
    /// The zoom of the camera towards the first enemy: 0 is the normal view, 1 the closest. Its target is set when
    /// it leaves the normal view.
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

    /// <summary>
    /// Whether this is a battle against another player's heroes. In these, the camera moves closer to each wave, and enemies can't be introduced or selected.
    /// </summary>
    private static bool IsPlayerBattle => GameMode is MissionParentType.GuildWar or MissionParentType.Practice;

    private static bool IsRaidBossBattle => GameMode == MissionParentType.RaidBoss;

    private BattleEnemyView? FirstEnemyView => LivingViews().FirstOrDefault();

    /// <summary>Creates the environment of the battle. Call it before the battle starts. Ends when its pictures are ready to appear.</summary>
    public IEnumerator ShowEnvironment(ObjectTemplate environment)
    {
        EnvironmentManager.Configure(_dolly.Object.GetAllBelow<CameraRenderSettings>(inactiveToo: true), environment);
        BattleCamera.Enabled = false;
        var pictures = EnvironmentManager.Object.GetAllBelow<Image>().Where(static image => image.ShownPicture is not null);
        try { yield return World.Service<PicturePreparation>().Copy(pictures.Select(World.Renderer.UseOf)); }
        finally { BattleCamera.Enabled = true; }
    }

    /// <summary>Returns the views of enemies on stage. Enemies without a view have no entry.</summary>
    public OrderedMap<BattleEnemy, BattleEnemyView> GetBattleEnemyViews() => _enemyViews;

    public BattleEnemyView? GetBattleEnemyView(BattleEnemy enemy)
    {
        if (FindView(enemy) is { } view) return view;
        World.Log.Warning($"Failed to get BattleEnemyView for {enemy}");
        return null;
    }

    /// <summary>Creates a hit effect at that position of the stage. It returns to its pool automatically.</summary>
    public SceneObject SpawnHitParticle(Vector3 place)
    {
        var (effect, page, at) = (_enemyDamageParticlePool.SpawnObject(), HudView.Numbers.Rect.Box, HudView.PlaceOf(BattleCamera.WorldToScreen(place).XY()));
        effect.Transform.LocalPosition = new(Math.Clamp(at.X, page.Left + HitMargin, page.Right - HitMargin), at.Y, 0);
        return effect;
    }

    /// <summary>Shows by how much an enemy was healed.</summary>
    public void ShowHealing(BattleEnemyView enemy, double amount)
    {
        if (EnemyHealingTemplate?.Make(HudView.Numbers) is not { } effect) return;
        effect.Transform.LocalPosition = new(HudView.PlaceOf(BattleCamera.WorldToScreen(enemy.GetHitTargetWorld()).XY()), 0);
        effect.NeedBelow<Label>().Text = Util.Format("+{0:N0}", amount);
    }

    public void LateUpdate() => _dolly.FitWidth();

    protected override void OnCreated()
    {
        StageWorld.SetParent(Object.Scene.Root);
        _dolly = CameraTemplate.Make(StageWorld).Need<Dolly>();
        _dolly.Object.Name = "Dolly";
        BattleCamera = _dolly.Object.NeedBelow<Camera>(inactiveToo: true);
        Object.Need<LayoutCamera>().TargetCameras.Add(BattleCamera);
        BattleEnemySummonSlotsUtil.ClearSlots();
    }

    /// <summary>Creates the effects on the page over the stage, which doesn't exist earlier.</summary>
    protected override void OnFirstFrame()
    {
        var hit = EnemyHitParticlesTemplate.Make(HudView.Numbers);
        hit.Active = false;
        _enemyDamageParticlePool = new(hit, HitParticles, HudView.Numbers);
    }

    protected override void OnDestroyed()
    {
        if (StageWorld.IsAlive()) StageWorld.Destroy();
        if (_battle is not null) BattleEnemySummonSlotsUtil.Forget(_battle);
        ReleaseAssets();
    }

    // --- The camera's way

    /// <summary>
    /// Selects the camera's first stop, so that enough stops are left for all waves, and places it there before the curtain
    /// opens.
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
        return PlaceCamera();
    }

    private static int RandomStart => BattleController.Instance.Live() is { } controller ? controller.Model.RandomStart : 0;

    /// <summary>Places the camera at the current wave. Before the first one, this is one stop earlier, from where it walks.</summary>
    public IEnumerator? PlaceCamera()
    {
        StartRoutineFast(_dolly.MoveToSegment(CurrentSegment, animate: false, delay: false));
        return null;
    }

    /// <summary>
    /// Moves the camera to the next wave in the background. The former enemies stay visible until it has arrived. If all new
    /// ones skip their entrance, the camera stays, and they replace the former ones.
    /// </summary>
    public IEnumerator? NextWave(BattleWave wave)
    {
        if (_currentWave is { } previousWave) _enemyLandingMonitor.Remove(previousWave);
        ClearEnemyViews();
        _currentWave = wave;
        _currentWaveCount++;
        var isFirst = _currentWaveCount == 0;
        Routine? walk = null;
        if (isFirst || !SkipsEntrance(wave)) _walk = walk = StartRoutineFast(_dolly.MoveToSegment(CurrentSegment, animate: true, delay: !isFirst));
        else _currentWaveCount--;
        StartRoutineFast(CleanUpEnemyViews(walk));
        return null;
    }

    /// <summary>Sets up a raid boss. The curtain opens before the battle places the camera, so it is placed here already.</summary>
    public IEnumerator? SetupWave(BattleWave wave)
    {
        _currentWave = wave;
        _currentWaveCount++;
        return PlaceCamera();
    }

    public IEnumerator RestartBattle() => _dolly.MoveToSegment(_startAnchor - 1, animate: false, delay: true);

    /// <summary>Shows the effect at the next stop.</summary>
    public IEnumerator? OpenPortal()
    {
        if (_introFXInstance.IsAlive() || _battle?.NextWave is not { } next || SkipsEntrance(next)) return null;
        var template = EnvironmentManager.GetEnemyAnchor(CurrentSegment)?.Get<EnemyIntroOverride>()?.EnemyIntroFX ?? EnemyIntroFX;
        if (template is null) return null;
        _introFXInstance = template.Make(Air);
        _introFXInstance.Transform.Position = _dolly.GetPositionAt(CurrentSegment + 1);
        return null;
    }

    /// <summary>Whether all enemies of the wave appear immediately, at the same stop as those before them.</summary>
    private static bool SkipsEntrance(BattleWave wave) => wave.Enemies.TrueForAll(static enemy => enemy.WaveEnemy is { SkipIntro: true });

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

    public IEnumerator? EnemyHealthChanged(bool isCorrection = false)
    {
        foreach (var view in _enemyViews.Values) view.UpdateHealth(isCorrection);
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
        if (_playerHP > newHealth)
        {
            BattleCameraMount.Find(World).Live()?.Shake(HitShake, HitShakeTime);
            BattleAudio.Play(BoardSoundEffects.GamerAttacked);
        }
        (_playerHP, _healthChangeOrder) = (newHealth, order);
        return null;
    }

    // --- The end

    /// <summary>Waits until the last drops have arrived. The views stay visible until the scene closes.</summary>
    public IEnumerator? GamerWin()
    {
        _enemyLandingMonitor.Clear();
        ClearEnemyViews();
        return _dropFlights is { Ended: false } flights ? WaitFor(flights) : null;

        static IEnumerator WaitFor(Routine flights)
        {
            yield return flights.Outcome;
        }
    }

    public IEnumerator? GamerLose()
    {
        _enemyLandingMonitor.Clear();
        return null;
    }

    /// <summary>Moves the camera slowly to the enemy after a defeat.</summary>
    public IEnumerator GamerDramaLose()
    {
        if (FirstEnemyView.Live() is { } view)
        {
            var target = view.GetFocusWorld();
            // In battles against players, the camera is already close to an enemy.
            var start = Zoom > 0 ? _zoomTarget : target;
            for (var part = 0f; part < 1 && BattleController.Instance.Live() is not { IsSkippingToEnd: true };)
            {
                yield return null;
                part = Math.Min(1, part + Clock.Delta / DramaTime);
                var eased = PennerEasingFunctions.CubicEaseOut(part, 0, 1, 1);
                _dolly.ZoomOn(Vector3.Lerp(start, target, eased), float.Lerp(Zoom, 1, eased));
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

    /// <summary>Returns a copy, since reactions of enemies may change the original list.</summary>
    private List<BattleEnemyView> LivingViews() =>
        [.. (_currentWave?.Enemies ?? []).Where(enemy => enemy.CurrentHealthPoints > 0).Select(FindView).OfType<BattleEnemyView>()];
}
