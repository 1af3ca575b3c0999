using QV.Wire;

namespace QV.Server;

internal interface IPlayerHandler
{
    Record Answer(Record ask, Player player);
}
