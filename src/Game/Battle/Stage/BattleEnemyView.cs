using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// An enemy on the stage: its card and figure, its display, and its effects. It shows the state of the battle's model
/// and contains no rules.
/// </summary>
public sealed class BattleEnemyView : Component, IUpdate
{
    /// <summary>The range of animation speeds. They differ, so that enemies of one kind don't move in sync.</summary>
    private const float SlowestPlayback = 0.9f, FastestPlayback = 1.05f;

    /// <summary>The timeout of an attack in seconds, if its animation never reaches the hit.</summary>
    private const double LongestAttack = 4;

    private const string AttackState = "EnemyAttack";

    /// <summary>The variables that damage numbers copy from the effect of the hit. The colour is optional.</summary>
    private static readonly string[] HitVariables =
        ["particleText", "damage", "intensity", "critical", "blocked", "defended", "skill", "affinity", "flyoffFormat", "color"];

    /// <summary>The width of a damage number, the distance between enemies below which numbers get smaller, and their least size.</summary>
    private const float NumberWidth = 95, RoomForNumbers = 130, SmallestNumber = 0.75f;

    /// <summary>The start positions of successive damage numbers. Each is below the one before, which is already rising, so that both are readable.</summary>
    private static readonly Vector3[] NumberPlaces = [new(-38, 54, 0), new(38, 26, 0), new(-38, -2, 0), new(38, -30, 0)];

    /// <summary>The values of the damage numbers that are not shown yet.</summary>
    private readonly Queue<List<(string Name, object Value)>> _damageParticles = new();

    /// <summary>The number that the next one waits for.</summary>
    private LiveFX? _shownNumber;

    private int _numbers;
    private double _shownHealth;

    private readonly List<Routine> _waits = [];
    private bool _dead;

    public required BattleView Stage { get; init; }

    public BattleEnemy Enemy { get; private set; } = null!;

    /// <summary>Whether the enemy skips its entrance. Set it before <see cref="Setup"/>.</summary>
    public bool SkipIntro { get; set; }

    /// <summary>Whether the camera introduces the enemy. Set it before <see cref="Setup"/>.</summary>
    public bool HilightEnemy { get; set; }

    /// <summary>The enemy's display. For a raid boss, it exists already.</summary>
    public EnemyHudView? EnemyHudView { get; set; }

    public BattleEnemyAnimatorView? AnimatorView { get; private set; }

    /// <summary>The width that the enemy can take up, in units of the stage.</summary>
    public float Room { get; private set; }

    public bool IsBoss => Enemy.Enemy.FocusPriority == ConfigConstants.FocusBoss;

    /// <summary>The parent for status icons of this enemy.</summary>
    public SceneObject? StatusIconContainer => EnemyHudView.Live()?.StatusIconContainer;

    private Color AffinityColor => Enemy.AffinityId.GetBaseColor();

    /// <summary>Requests the assets for the view of an enemy. The caller releases them.</summary>
    public static IEnumerable<AssetRequestBase> RequestAssets(Enemy enemy)
    {
        var (bundles, asset) = (BundleManager.Instance, enemy.HeroAsset);
        yield return bundles.GetAsset<FigureData>(asset.BundleId, asset.GetAnimAssetPath(), AssetType.HeroAnimated);
        yield return bundles.GetAsset<Picture>(asset.BundleId, asset.GetBurnAssetPath(), AssetType.HeroAnimated);
        yield return bundles.GetAsset<ObjectTemplate>(enemy.EnemyFxAsset.BundleId, enemy.EnemyFxAsset.GetAssetPath(), enemy.EnemyFxAsset.AssetType);
        yield return bundles.GetAsset<ObjectTemplate>(enemy.DeathFxAsset.BundleId, enemy.DeathFxAsset.GetAssetPath(), enemy.DeathFxAsset.AssetType);
        if (ShowsAmbientFx(asset)) yield return bundles.GetAsset<ObjectTemplate>(asset.BundleId, asset.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX);
    }

    /// <param name="room">See <see cref="Room"/>.</param>
    public IEnumerator Setup(BattleEnemy enemy, EnemyFormationSlot slot, bool firstEnemy, float room)
    {
        (Enemy, Room, _shownHealth) = (enemy, room, enemy.CurrentHealthPoints);
        var asset = enemy.Enemy.HeroAsset;
        var obj = Stage.EnemyViewTemplate.Make(Object);
        AnimatorView = obj.Need<BattleEnemyAnimatorView>();
        AnimatorView.ConstructView(new()
        {
            EnemyView = this,
            Affinity = enemy.AffinityId,
            Room = room,
            HeroBurnMap = UnwrapAsset<Picture>(asset.BundleId, asset.GetBurnAssetPath(), AssetType.HeroAnimated),
            SkeletonData = UnwrapAsset<FigureData>(asset.BundleId, asset.GetAnimAssetPath(), AssetType.HeroAnimated),
            CardToHeroFxTemplate = Stage.BattleFxCardIntroTemplate,
            EnemyFxTemplate = UnwrapAsset<ObjectTemplate>(enemy.Enemy.EnemyFxAsset),
            DeathFxTemplate = UnwrapAsset<ObjectTemplate>(enemy.Enemy.DeathFxAsset),
            AmbientFxTemplate = ShowsAmbientFx(asset)
                ? UnwrapAsset<ObjectTemplate>(asset.BundleId, asset.GetAmbientFxAssetPath(), AssetType.HeroAmbientFX)
                : null,
            AnimSpeed = HilightEnemy || firstEnemy ? 1 : float.Lerp(SlowestPlayback, FastestPlayback, World.Random.NextSingle()),
        });
        if (SkipIntro) AnimatorView.SkipIntro();
        else if (Stage.MonsterLandingParticlesTemplate is { } landing && AnimatorView.Animator.Live()?.GetBehaviour<MonsterLandState>() is { } land)
            land.Land = () => Colored(landing.Make(Object));
        CreateEnemyHUDView(slot);
        yield break;
    }

    public void ShowHUD() => EnemyHudView.Live()?.Show();

    /// <param name="isCorrection">Whether higher health is no healing.</param>
    public void UpdateHealth(bool isCorrection = false)
    {
        if (!isCorrection && Enemy.CurrentHealthPoints > _shownHealth) Stage.ShowHealing(this, Enemy.CurrentHealthPoints - _shownHealth);
        _shownHealth = Enemy.CurrentHealthPoints;
        EnemyHudView.Live()?.UpdateHealth();
    }

    public void TurnBegin() => EnemyHudView.Live()?.UpdateTurnLabel();

    public void SkillActivated() => EnemyHudView.Live()?.UpdateTurnLabel();

    public void UpdateTurnCount() => EnemyHudView.Live()?.UpdateTurnLabel();

    public void AddSkillStatusIcon(SceneObject icon) => EnemyHudView.Live()?.AddSkillStatusIcon(icon);

    // --- Attack

    /// <summary>Plays an attack. Ends when the hit and all routines that were registered meanwhile have ended.</summary>
    public IEnumerator Attack()
    {
        // A skill may attack right after the enemy itself.
        while (_waits.Count > 0 || AnimatorView.Live() is { IsAttacking: true }) yield return null;
        if (AnimatorView.Live()?.Animator is not { } animator) yield break;
        animator.SetBool("attacking", true);
        animator.ResetTrigger("AttackDone");
        animator.SetTrigger("Attack");
        var end = Clock.Time + LongestAttack;
        while (CanAttack() && animator.State()?.Name != AttackState) yield return null;
        while (CanAttack() && animator.State()?.Name == AttackState) yield return null;
        foreach (var wait in _waits.ToList()) yield return wait.Outcome;
        _waits.Clear();

        bool CanAttack() => !_dead && animator.IsAlive() && Clock.Time < end;
    }

    /// <summary>Called by attack effects. Plays the sound of a shot after a delay in seconds.</summary>
    public void FireProjectile(float delay) => _waits.Add(StartRoutine(DoFireProjectile(delay)).SuppressErrorReport());

    /// <summary>Called by attack effects. Extends the attack by at least this many seconds.</summary>
    public void CompleteAttack(float delay)
    {
        if (delay > 0) _waits.Add(StartRoutine(DelayWait(delay)).SuppressErrorReport());
    }

    private static IEnumerator DoFireProjectile(float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        BattleAudio.Play(BoardSoundEffects.EnemyHeroAttack);
    }

    private static IEnumerator DelayWait(float delay)
    {
        yield return Wait.Seconds(delay);
    }

    // --- Hits

    /// <summary>Plays the figure's reaction to a hit.</summary>
    public void GetHit()
    {
        if (Enemy.CurrentHealthPoints <= 0 || AnimatorView.Live() is not { Alive: true, Animator: { } animator } view) return;
        view.GotHit();
        animator.SetTrigger("Hit");
    }

    /// <summary>Shows the damage of a hit. Numbers of one enemy are shown one after another.</summary>
    /// <param name="source">The effect whose machine describes the damage.</param>
    public void TakeDamage(SceneObject? source)
    {
        var hit = new List<(string, object)>();
        if (source.Live()?.GetBelow<Machine>(inactiveToo: true) is { } machine)
        {
            foreach (var name in HitVariables)
                if (machine.GetMachineVar(name) is { } value) hit.Add((name, value));
            if (machine.GetMachineVar("affinityId") is int affinity) BattleAudio.Instance.Live()?.PlayHit((AffinityID)affinity);
        }
        _damageParticles.Enqueue(hit);
        UpdateHealth();
        Update();
    }

    public void Update()
    {
        if (_shownNumber is { Object.ActiveInTree: true, Alive: true }) return;
        if (_damageParticles.TryDequeue(out var hit)) _shownNumber = ShowNumber(hit);
    }

    /// <summary>The effect returns to its pool automatically. Formats with their own clip use it to animate the number.</summary>
    private LiveFX ShowNumber(List<(string Name, object Value)> hit)
    {
        var place = NumberPlaces[_numbers++ % NumberPlaces.Length];
        // An attack on all enemies shows a number on each at the same time.
        var column = Screen.CanvasWidth / Stage.GetBattleEnemyViews().Count;
        var shift = MathF.Max(0, (column - NumberWidth) / 2);
        place.X = Math.Clamp(place.X, -shift, shift);
        var effect = Stage.SpawnHitParticle(GetHitTargetWorld() + place);
        effect.Transform.LocalScale = new(Math.Clamp(column / RoomForNumbers, SmallestNumber, 1));
        effect.SendDown("SetColor", AffinityColor);
        var number = effect.Need<LiveFX>();
        var machine = effect.Need<Machine>();
        foreach (var (name, value) in hit) machine.SetMachineVar(name, value);
        if (machine.GetMachineVar("flyoffFormat") is string { Length: > 0 } key && ConfigManager.Data.FlyoffFormats.TryGetValue(key, out var format))
        {
            machine.Set("animate", format.Animation is not null);
            if (format.Animation is { } animation && effect.GetBelow<ClipPlayer>(inactiveToo: true) is { } player)
                player.Clip = World.Service<Assets>().Get<AnimationClip>(animation.GetAssetPath());
        }
        machine.Send("Show");
        return number;
    }

    // --- Death

    public IEnumerator Die()
    {
        if (_dead) yield break;
        _dead = true;
        if (Stage.MonsterDeathParticlesTemplate is { } template)
        {
            var particles = Colored(template.Make(Object.Parent!));
            particles.Transform.Position = Transform.Position;
        }
        while (_damageParticles.TryDequeue(out var hit)) ShowNumber(hit);
        var explosion = AnimatorView.Live() is { ExplosionFxObj: not null } exploding ? StartRoutine(exploding.Explode()).SuppressErrorReport() : null;
        var soul = Enemy.WaveEnemy?.GetDropHero() is not null ? Stage.BattleEnemySoulTemplate?.Make(Stage.Container) : null;
        if (soul is not null) soul.Transform.Position = GetFocusWorld();
        AnimatorView.Live()?.Animator.Live()?.SetTrigger("Die");
        while (AnimatorView.Live() is { Alive: true }) yield return null;
        if (explosion is not null) yield return explosion.Outcome;
        if (soul.IsAlive())
        {
            BattleAudio.Play(BoardSoundEffects.SoulCatcher);
            if (soul.GetBelow<Machine>() is { } machine)
            {
                machine.Set("affinityColor", AffinityColor);
                yield return this.DispatchBridgedEvent(machine, "SoulCapture");
            }
            Stage.AddDropView(Enemy, soul);
        }
        EnemyHudView.Live()?.Hide();
    }

    // --- Places

    public Vector3 GetFocusWorld() => AnimatorView.Live()?.GetFocusWorldLocation() ?? Transform.Position;

    public Vector3 GetHitTargetWorld() => AnimatorView.Live()?.GetHitWorldLocation() ?? Transform.Position;

    /// <summary>The squared distance between a point of the window and the figure or the display, whichever is nearer.</summary>
    public float GetNearPixelDistance2(Vector2 touch)
    {
        if (AnimatorView.Live() is not { Alive: true }) return float.MaxValue;
        var figure = Vector2.DistanceSquared(touch, Stage.BattleCamera.WorldToScreen(GetFocusWorld()).XY());
        return EnemyHudView.IsAlive() ? MathF.Min(figure, Vector2.DistanceSquared(touch, EnemyHudView.PlaceOnScreen)) : figure;
    }

    // --- Other looks

    public void LoadSkeleton(HeroAsset heroAsset)
    {
        if (UnwrapAsset<FigureData>(heroAsset.BundleId, heroAsset.GetAnimAssetPath(), AssetType.HeroAnimated) is { } data)
            AnimatorView.Live()?.PushSkeleton(data);
    }

    public void PopSkeleton() => AnimatorView.Live()?.PopSkeleton();

    public void RevertSkeleton() => AnimatorView.Live()?.RevertSkeleton();

    // --- Construction

    private void CreateEnemyHUDView(EnemyFormationSlot slot)
    {
        if (!EnemyHudView.IsAlive())
        {
            var display = IsBoss ? Stage.BossHudTemplate.Make(Stage.HudView.BossHud) : Stage.EnemyHudTemplate.Make(Stage.HudView.EnemyHud);
            EnemyHudView = display.Need<EnemyHudView>();
        }
        EnemyHudView.Setup(this, Stage.BattleCamera, slot.PositionAngle.Z);
    }

    private SceneObject Colored(SceneObject effect)
    {
        effect.SendDown("SetColor", AffinityColor);
        return effect;
    }

    private static bool ShowsAmbientFx(HeroAsset asset) => asset.GetAmbientFxAssetPath() != "" && QualityManager.Instance.CombatAmbientFX;

    /// <summary>The stage has preloaded it.</summary>
    private static T? UnwrapAsset<T>(string? bundleId, string path, AssetType assetType) where T : class
    {
        var request = BundleManager.Instance.GetAsset<T>(bundleId, path, assetType);
        try { return request.Asset; }
        finally { request.Release(cachePromote: false); }
    }

    private static T? UnwrapAsset<T>(Asset asset) where T : class => UnwrapAsset<T>(asset.BundleId, asset.GetAssetPath(), asset.AssetType);
}
