using Vantorial.Engine;

namespace QV;

public enum BattleControllerDelayType
{
    PlayerTurn = 0,
    EnemyAttack = 1,
}

/// <summary>Delays the earliest time of the player's turn, or of the enemies' attack.</summary>
public sealed class DelayBattleController : MachineAction
{
    [Set] public Value<float> Seconds { get; set; }
    [Set] public BattleControllerDelayType Type { get; set; }

    protected override bool Enter()
    {
        var controller = BattleController.Instance.Live() ?? throw new InvalidOperationException("there is no battle to delay");
        if (Type == BattleControllerDelayType.PlayerTurn) controller.DelayPlayerTurn(Seconds.Of(Machine));
        else controller.DelayEnemyAttack(Seconds.Of(Machine));
        return true;
    }
}
