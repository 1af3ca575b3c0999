using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The card on which an enemy enters, and the figure into which it turns. The states of the animator beside it, and their
/// clips, call its operations.
/// </summary>
public sealed class BattleEnemyAnimatorView : Component
{
    /// <summary>Seconds after which a hidden card is removed.</summary>
    private const float CardRemains = 0.5f;

    /// <summary>The camera shake of the card's clips.</summary>
    private const float ClipShake = 1, ClipShakeTime = 0.1f;

    /// <summary>The speed of death animations.</summary>
    private const float FallSpeed = 1.6f;

    /// <summary>Seconds for which a boss stands still after the last blow, and in which it falls.</summary>
    private const float LastBlowTime = 0.12f, BossFallTime = 1.7f;

    /// <summary>Seconds in which the shadow of a dead enemy disappears.</summary>
    private const float ShadowFade = 0.3f;

    private const string SnapshotTag = "EnemyHeroMaterial", AttackTag = "Attack";

    private readonly Stack<FigureData> _skeletonDataStack = new();
    private BattleEnemyView? _enemyView;
    private bool _cardDissolveFxTriggered, _killed;
    private AffinityID _affinity;
    private float _room;
    private Vector3 _size;
    private IWait? _attack;

    /// <summary>Whether the figure still moves in its last attack, also after the hit.</summary>
    public bool IsAttacking => _attack is { KeepWaiting: true };

    /// <summary>The progress of the transition from card to figure, from 0 to 1. Animated by clips.</summary>
    [Set] public float HeroReveal { get; set; }

    /// <summary>The zoom of the camera while it introduces the enemy, and the weights of its focus and of the name panel. Animated by clips.</summary>
    [Set] public float ZoomAmount { get; set; }
    [Set] public float RackFocusAmount { get; set; }

    /// <summary>The card. The view is alive for as long as it exists.</summary>
    [Set] public required SceneObject CardObj { get; init; }

    /// <summary>The picture on the card.</summary>
    [Set] public required Image CardFace { get; init; }

    /// <summary>The pictures of the cards, by affinity: "pictures/battle/card_" and its name.</summary>
    [Set] public string CardPictures { get; init; } = "pictures/battle/card_";

    [Set] public required Fighter Fighter { get; init; }
    [Set] public required EnemyCardRendererController CardRenderer { get; init; }
    [Set] public required BattleEnemyShadow Shadow { get; init; }

    /// <summary>The size that no figure exceeds, in units.</summary>
    [Set] public Vector2 LargestFigure { get; init; } = new(210, 190);

    /// <summary>Shown when a boss gets its last blow: the darkness behind it, and the light in front.</summary>
    [Set] public SceneObject[] LastBlow { get; init; } = [];

    public Animator? Animator { get; private set; }
    public MonsterFXView? EnemyFx { get; private set; }

    /// <summary>The ambient effect of the figure. Its state machine gets the same events.</summary>
    public SceneObject? AmbientFx { get; private set; }

    /// <summary>Plays when the enemy dies.</summary>
    public SceneObject? ExplosionFxObj { get; private set; }

    /// <summary>The speed of the figure's animations.</summary>
    public float AnimationTimeFactor { get; private set; } = 1;

    public bool Alive => CardObj.IsAlive();

    private Figure Avatar => Fighter.Figure;
    private bool IsBoss => _enemyView.Live()?.IsBoss == true;

    public void ConstructView(ConstructionConfig config)
    {
        Animator = Get<Animator>();
        (_enemyView, _affinity, AnimationTimeFactor) = (config.EnemyView, config.Affinity, config.AnimSpeed);
        CardFace.Picture = World.Service<Assets>().Get<Picture>($"{CardPictures}{config.Affinity.ToString().ToLowerInvariant()}");
        Avatar.Data = config.SkeletonData;
        Avatar.Animation = "Idle";
        _room = config.Room;
        FitToRoom();
        CardRenderer.Configure(config.HeroBurnMap);
        Shadow.ConstructShadow(Avatar);
        EnemyFx = MakeFx(config.EnemyFxTemplate).Live()?.Get<MonsterFXView>();
        AmbientFx = MakeFx(config.AmbientFxTemplate);
        if (config.DeathFxTemplate?.Make(Object) is { } explosion)
        {
            explosion.Active = false;
            BoneFollower.Attach(explosion, Avatar);
            ExplosionFxObj = explosion;
        }
        if (config.CardToHeroFxTemplate is { } burn) CardRenderer.Burn = burn.Make(Object);
        Hide();
    }

    // --- Places

    public Vector3 GetFocusWorldLocation() => Avatar.BonePosition("Focus");
    public Vector3 GetHitWorldLocation() => Avatar.BonePosition("Hit");
    public Vector3 GetAttackWorldLocation() => Avatar.BonePosition("Attack");

    // --- Entrance

    /// <summary>Shows the card, which has been hidden since the view was built.</summary>
    public void ShowCard() => (CardFace.Visible, Shadow.Visible) = (true, true);

    public void OnEnterEnemyCard2Hero()
    {
        Avatar.Speed = 0;
        CardRenderer.Begin();
    }

    /// <summary>Follows <see cref="HeroReveal"/>, and notifies the animator when the figure is complete.</summary>
    public void UpdateEnemyCard2Hero(Animator controller)
    {
        var blend = Math.Clamp(HeroReveal, 0, 1);
        Shadow.SetCardToMainBlend(blend);
        CardRenderer.Reveal(blend);
        if (!_cardDissolveFxTriggered) BattleAudio.Play(BoardSoundEffects.CardDissolve);
        _cardDissolveFxTriggered = true;
        if (blend < 1) return;
        CompleteReveal();
        controller.SetTrigger("IntroDone");
    }

    /// <summary>Shows the figure immediately, without the transition from its card.</summary>
    public void SkipIntro()
    {
        _cardDissolveFxTriggered = true;
        Shadow.SetCardToMainBlend(1);
        Shadow.Visible = true;
        CompleteReveal();
        BattleController.Instance.Live()?.Scene?.IntroSkipped();
    }

    private void CompleteReveal()
    {
        CardRenderer.SkipBurn();
        Avatar.Speed = AnimationTimeFactor;
        EnemyFx.Live()?.BurnComplete();
        AmbientFx.Live()?.SendDown("SendEvent", "BurnComplete");
    }

    // --- Life

    public void OnEnterEnemyIdle()
    {
        Avatar.Speed = AnimationTimeFactor;
        // Return to idle after an attack or a hit.
        if (Avatar.Ended) Avatar.Play("Idle", loops: true);
    }

    public void OnEnterEnemyAttack()
    {
        Avatar.Speed = 1;
        _attack = Avatar.PlayOnce("Attack");
        StartRoutine(SetTriggerAfter(_attack, "AttackDone"));
    }

    public void OnEnterEnemyHit()
    {
        Animator!.ResetTrigger("HitDone");
        StartRoutine(SetTriggerAfter(Fighter.GetHit(), "HitDone"));
    }

    public void GotHit() => EnemyFx.Live()?.EventGotHit();

    /// <summary>Sets the speed of the idle animation, relative to the normal speed.</summary>
    public void SetIdleSpeed(float speed) => Avatar.Speed = AnimationTimeFactor * speed;

    // --- Death

    public void OnEnterEnemyDie()
    {
        if (IsBoss) StartRoutine(FallAsBoss());
        else
        {
            Avatar.Speed = FallSpeed;
            // The clip of the state hides the enemy at the end of the fall.
            Fighter.Fall();
        }
    }

    private IEnumerator FallAsBoss()
    {
        // The clip of the state would hide it too early.
        (Animator!.Speed, Avatar.Speed) = (0, 0);
        foreach (var light in LastBlow) light.Active = true;
        yield return Wait.Seconds(LastBlowTime);
        Avatar.Speed = (float)(Avatar.Data?.FindAnimation("Fall")?.Length ?? BossFallTime) / BossFallTime;
        Fighter.Fall();
        yield return Wait.Seconds(BossFallTime);
        EventKillRenderer();
    }

    /// <summary>Waits for the death effect, which stays on stage until it has ended.</summary>
    public IEnumerator Explode()
    {
        while (Alive && !_killed) yield return null;
        foreach (var timeout in ExplosionFxObj.Live()?.GetAllBelow<Timeout>() ?? []) yield return timeout.WaitForTimeout();
    }

    public void SetShadowIntensity(float intensity) => Shadow.SetShadowIntensity(intensity);

    /// <summary>
    /// Sets a picture of the figure in the particle systems with that tag. Those with a <see cref="ParticleSetColor"/> also get the hue of
    /// the affinity.
    /// </summary>
    public void SnapshotToParticles(SceneObject root, string tag)
    {
        var systems = root.GetAllBelow<ParticleSystem>(inactiveToo: true).FindAll(system => system.Object.Tag == tag);
        if (systems.Count == 0 || CardRenderer.Snapshot() is not { } snapshot) return;
        foreach (var system in systems)
        {
            system.Picture = snapshot.Picture;
            system.Size = MathF.Max(snapshot.Size.X, snapshot.Size.Y);
            if (system.Get<ParticleSetColor>() is { } tint) tint.SetColor(system.StartColor.HueShift(_affinity.GetBaseColor()));
        }
    }

    // --- For clips

    public void EventShakeCamera() => BattleCameraMount.Find(World).Live()?.Shake(ClipShake, ClipShakeTime);

    /// <summary>A boss knocks at its card from inside.</summary>
    public void EventKnock()
    {
        EventShakeCamera();
        EventPlayLandSoundFx();
    }

    public void EventPlayLandSoundFx() => BattleAudio.Play(BoardSoundEffects.EnemyLand);

    public void EventPlayCardFlyingFx() => BattleAudio.Play(BoardSoundEffects.CardFlying);

    /// <summary>Hides the enemy, and removes it after a delay.</summary>
    public void EventKillRenderer()
    {
        if (_killed) return;
        _killed = true;
        // It may die before the transition from its card has ended.
        CardRenderer.SkipBurn();
        ShowExplosion();
        this.Count(1, 0, ShadowFade, SetShadowIntensity, Ease.Out);
        StartRoutine(RemoveCard());
    }

    // --- For the effect of the enemy

    public void PlayAnimation(string name) => Avatar.PlayOnce(name);

    public void FireProjectile() => _enemyView.Live()?.FireProjectile(0);

    public void CompleteAttack(float delay) => _enemyView.Live()?.CompleteAttack(delay);

    // --- Other looks, for as long as a skill wants it

    public void PushSkeleton(FigureData data)
    {
        if (Avatar.Data is not { } present || present == data) return;
        _skeletonDataStack.Remove(data);
        _skeletonDataStack.Push(present);
        ShowFigure(data);
    }

    public void PopSkeleton()
    {
        if (_skeletonDataStack.TryPop(out var previous)) ShowFigure(previous);
    }

    public void RevertSkeleton()
    {
        if (_skeletonDataStack.LastOrDefault() is not { } original) return;
        _skeletonDataStack.Clear();
        ShowFigure(original);
    }

    protected override void OnCreated()
    {
        _size = Avatar.Transform.LocalScale;
        Avatar.EventRaised += OnFigureEvent;
    }

    private void ShowFigure(FigureData data)
    {
        Avatar.Data = data;
        FitToRoom();
        Avatar.Play("Idle", loops: true);
    }

    /// <summary>Callers only wait for the moment of the hit. The figure completes its movement.</summary>
    private void OnFigureEvent(string what)
    {
        if (what != "Attack")
        {
            EnemyFx.Live()?.Send(what);
            AmbientFx.Live()?.SendDown("SendEvent", what);
        }
        else if (Animator.Live() is { } animator && animator.State()?.Tag == AttackTag)
        {
            EnemyFx.Live()?.EventAttack();
            animator.SetTrigger("AttackDone");
        }
    }

    private IEnumerator SetTriggerAfter(IWait act, string trigger)
    {
        yield return act;
        Animator.Live()?.SetTrigger(trigger);
    }

    private void ShowExplosion()
    {
        if (ExplosionFxObj.Live() is not { } explosion) return;
        explosion.Transform.Position = GetFocusWorldLocation();
        SnapshotToParticles(explosion, SnapshotTag);
        explosion.Active = true;
        BattleAudio.Play(IsBoss ? BoardSoundEffects.BossDeath : BoardSoundEffects.EnemyExplode);
        if (_enemyView.Live() is { } view) explosion.SetParent(view.Stage.Air, keepPlace: true);
        SetAffinityColor(explosion);
    }

    private IEnumerator RemoveCard()
    {
        // The first particles appear in the next frame.
        yield return null;
        Avatar.Visible = false;
        yield return Wait.Seconds(CardRemains);
        if (CardObj.IsAlive()) CardObj.Destroy();
    }

    private void Hide() => (Avatar.Visible, CardFace.Visible, Shadow.Visible) = (false, false, false);

    private void FitToRoom()
    {
        var size = Avatar.Bounds.Size;
        Avatar.Transform.LocalScale = _size * MathF.Min(1, MathF.Min(MathF.Min(_room, LargestFigure.X) / size.X, LargestFigure.Y / size.Y));
    }

    private SceneObject? MakeFx(ObjectTemplate? template)
    {
        if (template?.Make(CardObj) is not { } effect) return null;
        BoneFollower.Attach(effect, Avatar);
        if (effect.Get<MonsterFXView>() is { } view) view.AnimatorView = this;
        SetAffinityColor(effect);
        return effect;
    }

    /// <summary>Colours an effect, except for particle systems that get their colour from <see cref="SnapshotToParticles"/>.</summary>
    private void SetAffinityColor(SceneObject effect)
    {
        var pictures = effect.GetAllBelow<ParticleSystem>(inactiveToo: true).FindAll(static system => system.Object.Tag == SnapshotTag);
        var colors = pictures.ConvertAll(static system => system.StartColor);
        effect.SendDown("SetColor", _affinity.GetBaseColor());
        foreach (var (system, color) in pictures.Zip(colors)) system.StartColor = color;
    }
}
