namespace QV.Tests;

/// <summary>A base class for tests that play battles on the battle screen.</summary>
public abstract class BattleScreenTest : ScreenTest
{
    protected static BattleController Battle => BattleController.Instance!;

    /// <summary>Lowers the health of all enemies, and wins the battle.</summary>
    protected void WinBattle()
    {
        foreach (var enemy in Battle.Battle.Waves.SelectMany(wave => wave.Enemies)) enemy.CurrentHealthPoints = 1;
        while (Battle is { } running && running.ActiveStateName != "End") PlayTurn();
        Settle();
    }

    protected void PlayTurn()
    {
        var board = Battle.BoardRenderController!;
        var moves = new List<PossibleMove>();
        Game.Driver.Until(() =>
        {
            Driver.Pass(0.3);
            return BattleController.Instance is null || Battle.ActiveStateName == "End" || (board.UserInteractionEnabled && Battle.IsWaitingForMatch);
        }, "the turn");
        if (BattleController.Instance is null || Battle.ActiveStateName == "End") return;
        board.SwapController.FindMoves(moves);
        Assert.True(board.MakeMove(moves[0].Start, moves[0].Start + moves[0].Dir.Offset()));
        Driver.Pass(0.1);
    }

    protected void WaitFor(string state) => Game.Driver.Until(() =>
    {
        Driver.Pass(0.3);
        return Battle.ActiveStateName == state;
    }, state);
}
