using Vantorial.Engine;

namespace QV;

/// <summary>The hero's place in the queue of those whose skills the player has tapped.</summary>
public partial class BattleTeamHeroView
{
    private const string TriggerFire = "Fire", TriggerQueue = "Queue", TriggerUnqueue = "Unqueue";

    /// <summary>The state of the number's animator.</summary>
    public enum AnimationState
    {
        Unknown = 0,
        Fire = 1,
        Loop = 2,
        Queue = 3,
        Unqueue = 4,
    }

    /// <summary>Changes only when the animator enters a state.</summary>
    public AnimationState State { get; private set; }

    public void EnqueueToTapQueue(int number)
    {
        if (State is AnimationState.Fire or AnimationState.Loop) return;
        SetTapQueueNumber(number);
        TapQueueTextAnimator.Live()?.SetTrigger(TriggerQueue);
    }

    public void SetTapQueueNumber(int number)
    {
        if (TapQueueText.IsAlive()) TapQueueText.Text = $"{number}";
        SetQueued(true);
    }

    public void DequeueFromTapQueue()
    {
        if (State == AnimationState.Fire) return;
        TapQueueTextAnimator.Live()?.SetTrigger(TriggerUnqueue);
        SetQueued(false);
    }

    public void ClearTapQueueNumber()
    {
        if (TapQueueText.IsAlive()) TapQueueText.Text = "";
        SetQueued(false);
    }

    /// <summary>Called when the skill fires.</summary>
    public void AttackFromTapQueue()
    {
        TapQueueTextAnimator.Live()?.SetTrigger(TriggerFire);
        SetQueued(false);
    }

    internal void OnEnter(AnimationState state)
    {
        State = state;
        if (state != AnimationState.Fire) return;
        TapQueueTextAnimator.Live()?.ResetTrigger(TriggerQueue);
        TapQueueTextAnimator.Live()?.ResetTrigger(TriggerUnqueue);
    }

    private void SetQueued(bool queued)
    {
        Queued = queued;
        SetupBattleCard();
    }
}
