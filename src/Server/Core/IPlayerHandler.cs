using QV.Wire;

namespace QV.Server;

internal interface IPlayerHandler
{
    Record Handle(Record request, Player player);
}
