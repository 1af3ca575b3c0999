namespace Quorvik.Ostrim;

/// <summary>Asks each minute for the player's test buckets, and tells the game when they have changed.</summary>
internal sealed class TestBucketsReducer(OstrimLog log) : IReducer
{
    private const int Interval = 60_000;

    private string[] _testBuckets = [];
    private bool _hasRequestedThisSession;

    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        switch (action)
        {
            case StopAction: _hasRequestedThisSession = false; break;
            case SetUserIdAction or LaunchResponseAction when !_hasRequestedThisSession && state is
            { IsRunning: true, AttributionModel.UserId: not null, Configuration.TestBucketsCallback: not null }:
                _hasRequestedThisSession = true;
                yield return new DelayCommand(0, new SendTestBucketRequestAction());
                break;
            case SendTestBucketRequestAction when state.IsRunning:
                var (application, user) = (state.AttributionModel.ApplicationId ?? "", state.AttributionModel.UserId ?? "");
                yield return new HttpCommand($"{OstrimApi.TestBuckets}/{Uri.EscapeDataString(application)}/{Uri.EscapeDataString(user)}", null,
                    static response => new TestBucketResponseAction(response), action);
                break;
            case TestBucketResponseAction { Response: var response }:
                if (response.Read<TestBucketsResponsePayload>(log) is { Success: true, Payload: var payload } && !(payload ?? []).SequenceEqual(_testBuckets))
                    yield return new TestBucketsReceivedCallbackCommand(_testBuckets = payload ?? []);
                yield return new DelayCommand(Interval, new SendTestBucketRequestAction());
                break;
        }
    }

    private sealed record TestBucketsResponsePayload
    {
        public bool Success { get; init; }
        public string? ErrorCode { get; init; }
        public string? Message { get; init; }
        public string[]? Payload { get; init; }
        public string? StackTrace { get; init; }
    }
}
