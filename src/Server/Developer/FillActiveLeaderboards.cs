using QV.Wire;

namespace QV.Server;

/// <summary>Enters the player on all leaderboards. Rivals fill their leagues and divisions by themselves.</summary>
public abstract class FillActiveLeaderboards<TRequest, TResponse> : Handler<TRequest, TResponse>
    where TRequest : Record, IRequest<TResponse>, new()
    where TResponse : Record, new()
{
    public override TResponse Handle(TRequest request, Player player)
    {
        player.ScoreBattle(points: 1, player.Game.Now);
        return new();
    }
}
