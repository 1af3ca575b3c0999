namespace Quorvik.Ostrim;

internal sealed class ConversionValueReducer(StoredPrefs prefs) : IReducer
{
    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        if (action is ConversionValueUpdateAction { ConversionValue: var value } && value != state.ConversionValue?.Value)
            prefs.ConversionValue = state.ConversionValue = new(value, $"{state.CurrentServerTime}");
        return [];
    }
}
