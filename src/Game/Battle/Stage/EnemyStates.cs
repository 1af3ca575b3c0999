using Vantorial.Engine;

namespace QV;

/// <summary>A state of an enemy's animator. The enemy's view is on the animator's own object.</summary>
public abstract class EnemyViewState : StateBehaviour
{
    protected static BattleEnemyAnimatorView ViewOf(Animator animator) => animator.Object.Need<BattleEnemyAnimatorView>();
}

/// <summary>The enemy is hidden until it enters.</summary>
public sealed class MonsterIntroState : EnemyViewState
{
    private const float SkippingSpeed = 3;

    /// <summary>In seconds.</summary>
    public float Delay { get; set; } = 0.1f;

    public bool SkipIntro { get; set; }

    public override void Enter(Animator animator, AnimatorState state) => animator.Speed = 0;

    public override void Update(Animator animator, AnimatorState state)
    {
        if (!animator.GetBool("ondeck")) return;
        Delay -= animator.World.Clock.Delta;
        animator.Speed = SkipIntro ? SkippingSpeed : 1;
        if (Delay <= 0) animator.SetTrigger(SkipIntro ? "IntroDone" : "Start");
    }
}

/// <summary>The card flies in.</summary>
public sealed class EnemyEnterState : EnemyViewState
{
    public override void Enter(Animator animator, AnimatorState state) => ViewOf(animator).ShowCard();
}

/// <summary>The card touches the ground.</summary>
public sealed class MonsterLandState : EnemyViewState
{
    private const float ShakeIntensity = 2, ShakeTime = 0.5f;

    /// <summary>Creates the dust.</summary>
    public Action? Land { get; set; }

    public override void Enter(Animator animator, AnimatorState state)
    {
        animator.SetBool("inwave", true);
        Land?.Invoke();
        BattleCameraMount.Find(animator.World).Live()?.Shake(ShakeIntensity, ShakeTime);
    }
}

/// <summary>The card waits until all others have landed.</summary>
public sealed class EnemyLandedWaitState : EnemyViewState
{
    public BattleView? BattleView { get; set; }

    public override void Enter(Animator animator, AnimatorState state) => BattleView.Live()?.EnemyLandCompletion(animator);
}

/// <summary>The card turns into the figure.</summary>
public sealed class EnemyCard2HeroState : EnemyViewState
{
    public override void Enter(Animator animator, AnimatorState state) => ViewOf(animator).OnEnterEnemyCard2Hero();

    public override void Update(Animator animator, AnimatorState state) => ViewOf(animator).UpdateEnemyCard2Hero(animator);
}

/// <summary>The figure is idle.</summary>
public sealed class EnemyIdleState : EnemyViewState
{
    public override void Enter(Animator animator, AnimatorState state)
    {
        animator.SetBool("settled", true);
        ViewOf(animator).OnEnterEnemyIdle();
    }
}

/// <summary>Changes the speed of an idle figure now and then.</summary>
public sealed class EnemyHeroIdleState : EnemyViewState
{
    private double _nextChange;

    public override void Enter(Animator animator, AnimatorState state) => RandomizeSpeed(animator);

    public override void Update(Animator animator, AnimatorState state)
    {
        if (animator.World.Clock.Time > _nextChange) RandomizeSpeed(animator);
    }

    private void RandomizeSpeed(Animator animator)
    {
        _nextChange = animator.World.Clock.Time + Random("IdleTime");
        ViewOf(animator).SetIdleSpeed(Random("IdleSpeed"));

        float Random(string name) => animator.GetFloat($"{name}Base") + animator.World.Random.NextSingle() * animator.GetFloat($"{name}Range");
    }
}

/// <summary>The figure attacks.</summary>
public sealed class EnemyAttackState : EnemyViewState
{
    public override void Enter(Animator animator, AnimatorState state)
    {
        animator.SetBool("ondeck", true);
        animator.SetBool("attacking", false);
        ViewOf(animator).OnEnterEnemyAttack();
    }
}

/// <summary>The figure reacts to a hit.</summary>
public sealed class EnemyHitState : EnemyViewState
{
    public override void Enter(Animator animator, AnimatorState state) => ViewOf(animator).OnEnterEnemyHit();
}

/// <summary>The figure dies.</summary>
public sealed class EnemyDieState : EnemyViewState
{
    public override void Enter(Animator animator, AnimatorState state) => ViewOf(animator).OnEnterEnemyDie();
}

/// <summary>The camera looks at the enemy, as closely as the clip of the state says.</summary>
public sealed class EnemyFocusState : EnemyViewState
{
    /// <summary>The turn of the camera towards the enemy, relative to the zoom.</summary>
    private const float TurnFactor = 1.8f;

    public BattleView? BattleView { get; set; }
    public BattleEnemyView? EnemyView { get; set; }

    public override void Update(Animator animator, AnimatorState state)
    {
        var view = ViewOf(animator);
        Look(view.ZoomAmount, view.RackFocusAmount);
    }

    public override void Leave(Animator animator, AnimatorState state) => Look(0, 0);

    private void Look(float zoom, float focus)
    {
        if (!BattleView.IsAlive() || !EnemyView.IsAlive()) return;
        BattleView.Dolly.ZoomOn(EnemyView.GetFocusWorld(), zoom, zoom * TurnFactor);
        BattleView.Dolly.RackFocus(focus);
        BattleView.FadeEnemyName(focus);
        BattleView.PlaceEnemyName(EnemyView);
    }
}

/// <summary>For an enemy that skips its entrance.</summary>
public sealed class EnemySkipIntroState : EnemyViewState
{
    public BattleView? BattleView { get; set; }

    public override void Enter(Animator animator, AnimatorState state)
    {
        BattleView.Live()?.EnemyLandCompletion(animator);
        animator.SetTrigger("SkipIntroDone");
    }

    public override void Leave(Animator animator, AnimatorState state) => animator.Speed = 1;
}
