namespace Quorvik.Ostrim;

/// <summary>Nothing is sent before the start and after a stop.</summary>
internal sealed class StartStopReducer(OstrimLog log) : IReducer
{
    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        switch (action)
        {
            case StartAction when state.IsRunning: log.Warn("Start ignored because OstrimSDK is already running"); break;
            case StartAction:
                state.IsRunning = true;
                return [new DelayCommand(0, new SendLaunchAction())];
            // Several requests may be refused at once.
            case StopAction when !state.IsRunning: log.Info("Stop ignored because OstrimSDK is not running"); break;
            case StopAction:
                log.Info("SDK Stopped");
                (state.IsRunning, state.Connected, state.CustomEventSendingState) = (false, false, CustomEventSendingState.NoneSentThisSession);
                state.Session++;
                break;
        }
        return [];
    }
}
