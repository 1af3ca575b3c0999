namespace Quorvik.Ostrim;

/// <summary>Reports purchases. Each one is stored until the service has accepted or refused it.</summary>
internal sealed class PurchaseReducer(string folder, OstrimLog log) : IReducer
{
    private readonly PurchasesQueueFile _queue = new(Path.Combine(folder, "purchaseEventsBuffer"), log);
    private bool _hasDequeuedThisSession;

    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        switch (action)
        {
            case PurchaseAction { PurchaseDetails: var details }: return Record(state, details);
            case SendPurchaseAction { Request: var request } when state.IsRunning:
                return [state.Post(OstrimApi.Revenue, request, static response => new PurchaseResponseAction(response), action)];
            case PurchaseResponseAction { Response: { OriginalAction: SendPurchaseAction sent } response }: return Handle(response, sent);
            case SetUserIdAction or LaunchResponseAction when CanDequeue(state): return [new DelayCommand(0, new DequeuePurchasesAction())];
            case DequeuePurchasesAction when CanDequeue(state):
                _hasDequeuedThisSession = true;
                return _queue.ReadAll().ConvertAll<ICommand>(request => new DelayCommand(0, new SendPurchaseAction(Complete(state, request))));
            case StopAction: _hasDequeuedThisSession = false; break;
            case ClearDataFileAction: _queue.Clear(); break;
        }
        return [];
    }

    private bool CanDequeue(State state) =>
        !_hasDequeuedThisSession && state is { IsRunning: true, AttributionModel.UserId: not null, ClientToServerTimeOffset: not null };

    private IEnumerable<ICommand> Record(State state, PurchaseDetails details)
    {
        var request = new PostPurchaseRequest
        {
            AppId = state.Configuration.ApplicationId,
            UserId = state.AttributionModel.UserId,
            PurchaseDetails = details with { PurchaseTime = state.CurrentServerTime },
            HasServerTimeOffset = state.ClientToServerTimeOffset is not null,
        };
        _queue.QueuePurchase(request);
        if (request is { HasServerTimeOffset: true, UserId: not null }) return [new DelayCommand(0, new SendPurchaseAction(request))];
        log.Info("The purchase waits for the server's time and the user");
        return [];
    }

    /// <summary>Adds what wasn't known at the time of the purchase.</summary>
    private static PostPurchaseRequest Complete(State state, PostPurchaseRequest request)
    {
        var details = request.PurchaseDetails;
        return request with
        {
            UserId = request.UserId ?? state.AttributionModel.UserId,
            PurchaseDetails = request.HasServerTimeOffset
                ? details
                : details with { PurchaseTime = details.PurchaseTime + (state.ClientToServerTimeOffset ?? 0) },
        };
    }

    private IEnumerable<ICommand> Handle(HttpResponse response, SendPurchaseAction sent)
    {
        // The service has refused the key, not the purchase: it can be sent with the right one.
        if (OstrimApi.IsStopStatusCode(response.StatusCode)) return [];
        if (response.IsSuccess || OstrimApi.IsUnretryableErrorStatusCode(response.StatusCode))
        {
            if (!response.IsSuccess)
                log.Error("PurchaseResponseAction: Server returned permanent error: {0}, removing purchase from file", response.StatusCode);
            _queue.RemovePurchaseFromQueue(sent.Request);
            return [];
        }
        var delay = OstrimApi.DelayAfter(response.StatusCode);
        log.Warn("PurchaseResponseAction: failed with statusCode: {0}, retrying in: {1}", response.StatusCode, delay);
        return [new DelayCommand(delay, sent)];
    }
}
