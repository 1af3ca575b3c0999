using Vantorial.Engine;

namespace QV;

/// <summary>A state of the animator that shows a card's place in the tap queue. It tells the card when it begins.</summary>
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

/// <summary>The number is there.</summary>
public sealed class BattleTeamHeroViewStateLoop : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Loop;
}

/// <summary>The number comes.</summary>
public sealed class BattleTeamHeroViewStateQueue : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Queue;
}

/// <summary>There is no number.</summary>
public sealed class BattleTeamHeroViewStateUnknown : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Unknown;
}

/// <summary>The number goes.</summary>
public sealed class BattleTeamHeroViewStateUnqueue : TapQueueState
{
    protected override BattleTeamHeroView.AnimationState State => BattleTeamHeroView.AnimationState.Unqueue;
}
