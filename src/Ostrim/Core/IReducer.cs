namespace Quorvik.Ostrim;

/// <summary>One ability of the SDK. It changes the state, and returns what is to be done on the main thread.</summary>
internal interface IReducer
{
    IEnumerable<ICommand> Reduce(State state, IAction action);
}
