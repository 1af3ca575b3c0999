using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// An effect that belongs to an enemy. The state machine beside it gets the enemy's events, and can control how the
/// enemy attacks.
/// </summary>
public sealed class MonsterFXView : Component
{
    private Machine _machine = null!;
    private MachineVariable<SceneObject?>? _card;

    /// <summary>Null outside of battles.</summary>
    public BattleEnemyAnimatorView? AnimatorView
    {
        get;
        set
        {
            field = value;
            if (value.IsAlive()) Card = value.CardObj;
        }
    }

    /// <summary>The machine's variable of that name.</summary>
    public SceneObject? Card
    {
        get => _card?.Value;
        set
        {
            if (_card is not null && _card.Value != value) _card.Value = value;
        }
    }

    public void Send(string eventName) => _machine.Send(eventName);

    public void EventAttack()
    {
        BattleAudio.Play(BoardSoundEffects.EnemyHeroAttack);
        Send("Attack");
    }

    public void EventGotHit()
    {
        BattleAudio.Play(BoardSoundEffects.EnemyHeroAttacked);
        Send("GotHit");
    }

    public void BurnComplete() => Send("BurnComplete");

    // --- For the machine

    public void SnapshotParticles(SceneObject root) => AnimatorView.Live()?.SnapshotToParticles(root, "EnemyHeroMaterial");

    public void PlayAnimation(string name) => AnimatorView.Live()?.PlayAnimation(name);

    public void FireProjectile() => AnimatorView.Live()?.FireProjectile();

    public void CompleteAttack(float delay) => AnimatorView.Live()?.CompleteAttack(delay);

    protected override void OnCreated()
    {
        _machine = Object.Need<Machine>();
        _machine.BindMachineVar(ref _card, "card");
    }
}
