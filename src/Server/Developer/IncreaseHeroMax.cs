using QV.Protocol.Debug;

namespace QV.Server;

/// <summary>Raises the hero capacity by one step, without its price.</summary>
public sealed class IncreaseHeroMax : Handler<IncreaseHeroMaxRequest, IncreaseHeroMaxResponse>
{
    public override IncreaseHeroMaxResponse Handle(IncreaseHeroMaxRequest request, Player player)
    {
        RaiseHeroCapacity.Raise(player);
        return new();
    }
}
