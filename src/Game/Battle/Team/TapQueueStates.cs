using Vantorial.Engine;

namespace QV;

/// <summary>A state of the animator that shows a card's place in the tap queue. It notifies the card when it is entered.</summary>
public abstract class TapQueueState : StateBehaviour
{
    protected abstract BattleTeamHeroView.AnimationState State { get; }

    public override void Enter(Animator animator, AnimatorState state) => animator.Object.GetAbove<BattleTeamHeroView>()?.OnEnter(State);
}

/// <summary>The skill fires.</summary>
public sealed class BattleTeamHeroViewStateFire : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Fire;
}

/// <summary>The number is visible.</summary>
public sealed class BattleTeamHeroViewStateLoop : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Loop;
}

/// <summary>The number appears.</summary>
public sealed class BattleTeamHeroViewStateQueue : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Queue;
}

/// <summary>There is no number.</summary>
public sealed class BattleTeamHeroViewStateUnknown : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Unknown;
}

/// <summary>The number disappears.</summary>
public sealed class BattleTeamHeroViewStateUnqueue : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Unqueue;
}
