namespace Quorvik.Ostrim;

/// <summary>Tells the service that the game still runs.</summary>
internal sealed class HeartbeatReducer(OstrimLog log) : IReducer
{
    private const int Interval = 120_000, IntervalAfterError = 60_000;

    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        switch (action)
        {
            case SendHeartbeatAction when state.IsRunning:
                return [state.PostAttribution(OstrimApi.Heartbeat, static response => new HeartbeatResponseAction(response), action)];
            case HeartbeatResponseAction { Response.IsSuccess: true }: return [new DelayCommand(Interval, new SendHeartbeatAction())];
            case HeartbeatResponseAction { Response.StatusCode: var status }:
                log.Trace("Received error code: {0}, decreasing heartBeat delay to: {1}", status, IntervalAfterError);
                return [new DelayCommand(IntervalAfterError, new SendHeartbeatAction())];
            default: return [];
        }
    }
}
