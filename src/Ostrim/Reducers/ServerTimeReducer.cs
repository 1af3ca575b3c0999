namespace Quorvik.Ostrim;

internal sealed class ServerTimeReducer : IReducer
{
    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        if (action is TimeUpdateAction { ClientToServerTimeOffset: var offset }) state.ServerTimeKeeper.Add(offset);
        return [];
    }
}
