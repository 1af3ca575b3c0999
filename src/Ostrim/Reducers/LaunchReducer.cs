namespace Quorvik.Ostrim;

/// <summary>Reports the start of a session. Once the service has accepted it, everything else begins.</summary>
internal sealed class LaunchReducer(OstrimLog log) : IReducer
{
    /// <summary>The launch waits for the advertising id, but not for long.</summary>
    private const int MaxRetries = 5, RetryDelay = 500;

    public IEnumerable<ICommand> Reduce(State state, IAction action) => action switch
    {
        SendLaunchAction { NumberOfRetries: var retries } when state.IsRunning => Send(state, action, retries),
        LaunchResponseAction { Response: var response } when state.IsRunning => Handle(state, response),
        _ => [],
    };

    private IEnumerable<ICommand> Send(State state, IAction action, int retries)
    {
        if (state.AttributionModel is not { AndroidIdForAdvertising: not null, DoNotTrack: not null })
        {
            if (retries < MaxRetries)
            {
                log.Warn("Not ready to send launch event, retry #{0}/{1} in {2}ms", retries + 1, MaxRetries, RetryDelay);
                return [new DelayCommand(RetryDelay, new SendLaunchAction(retries + 1))];
            }
            log.Warn("Could not get attribution data, launching anyway");
        }
        return [state.PostAttribution(OstrimApi.Launch, static response => new LaunchResponseAction(response), action)];
    }

    private IEnumerable<ICommand> Handle(State state, HttpResponse response)
    {
        state.Connected = response.IsSuccess;
        if (response.IsSuccess)
        {
            if (!state.Configuration.DisableHeartbeat) yield return new DelayCommand(0, new SendHeartbeatAction());
            if (state.CustomEventSendingState == CustomEventSendingState.NoneSentThisSession)
                yield return new DelayCommand(0, new SendCustomEventsAction("launch", IsFirst: true));
            if (state.Configuration.DeferredDeepLinkCallback is not null)
                yield return new DelayCommand(0, new GetDeepLinkAction(state.Configuration.DeferredDeepLinkTimeout));
        }
        else if (OstrimApi.IsRetryableStatusCode(response.StatusCode))
        {
            var delay = OstrimApi.DelayAfter(response.StatusCode);
            log.Warn("LaunchResponseAction: failed with response error: {0}, will try again in: {1}", response.StatusCode, delay);
            yield return new DelayCommand(delay, new SendLaunchAction());
        }
        else if (OstrimApi.IsStopStatusCode(response.StatusCode))
            log.Error("The Ostrim AppId or ApiKey are not valid. Please verify the AppId and ApiKey are the same as the ones on the Ostrim Console");
    }
}
