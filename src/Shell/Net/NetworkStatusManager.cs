using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Lets the player decide about retries after network failures. Callers that have used up their attempts request a
/// ticket and wait until it allows a retry. All tickets share one popup, and pressing its button releases all of
/// them.
/// </summary>
public sealed class NetworkStatusManager : Singleton<NetworkStatusManager>, IUpdate
{
    private const string NetworkTestUndetermined = "Undetermined", NetworkTestOk = "OK";

    /// <summary>The number of attempts after which the popup offers support.</summary>
    private const int CustomerSupportAttempts = 9;

    /// <summary>Seconds after a press during which retries are allowed without asking again.</summary>
    private const double RetryGracePeriodSeconds = 6;

    public static readonly LocalizedString NETWORKSTATUS_CONNECTIONERROR_TITLE =
        LocalizedString.Create("NETWORKSTATUS_CONNECTIONERROR_TITLE", "Trouble Connecting To Server");

    public static readonly LocalizedString NETWORKSTATUS_CONNECTIONERROR_DETAILS = LocalizedString.Create("NETWORKSTATUS_CONNECTIONERROR_DETAILS",
        "Please check that your device is connected to the internet and then return to Vantorial to retry.");

    private readonly List<RetryTicket> _tickets = [];
    private Func<bool>? _popupIsOpen;
    private double _nextRetryTime;
    private WebRequest? _networkTest;
    private bool _networkTestShouldAbort;
    private string _lastNetTestMessage = NetworkTestUndetermined;

    /// <summary>Allows its holder to retry, once.</summary>
    public sealed class RetryTicket(int attemptCount)
    {
        public int AttemptCount => attemptCount;
        public bool CanRetry { get; private set; }

        public void Go() => CanRetry = true;
    }

    public bool HasPendingErrors => _tickets.Count > 0;

    /// <param name="attemptCount">The number of attempts so far.</param>
    public RetryTicket RequestRetryTicket(int attemptCount)
    {
        var ticket = new RetryTicket(attemptCount);
        if (Clock.RealTime <= _nextRetryTime) ticket.Go();
        else _tickets.Add(ticket);
        return ticket;
    }

    public void ClearTicket(RetryTicket? ticket)
    {
        if (ticket is null) return;
        _tickets.Remove(ticket);
        ticket.Go();
    }

    public void ClearAllTicketsAndReset()
    {
        foreach (var ticket in _tickets) ticket.Go();
        _tickets.Clear();
    }

    /// <summary>A restart closes all popups, so all waiting requests, such as bundle downloads, may retry.</summary>
    public void Restart()
    {
        ClearAllTicketsAndReset();
        _popupIsOpen = null;
    }

    /// <summary>Discards the result of the last network test, since a download has succeeded.</summary>
    public void DownloadDidComplete()
    {
        if (HasPendingErrors) return;
        if (_networkTest is not null) _networkTestShouldAbort = true;
        else _lastNetTestMessage = NetworkTestUndetermined;
    }

    public void Update()
    {
        if (_tickets.Count == 0 || (_popupIsOpen?.Invoke() ?? false)) return;
        PresentRetryPopup(_tickets[0]);
        if (ServerAddress.Current.IsKnown) StartRoutine(PerformNetworkTest());
    }

    public void PresentRetryPopup(RetryTicket ticket)
    {
        var reachability = World.Service<Device>().IsOnline ? "ReachableViaLocalAreaNetwork" : "NotReachable";
        _popupIsOpen = TransportScreens.Current.NetworkRecoverable(ticket.AttemptCount >= CustomerSupportAttempts,
            NETWORKSTATUS_CONNECTIONERROR_TITLE!, NETWORKSTATUS_CONNECTIONERROR_DETAILS!, $"{reachability}_{_lastNetTestMessage}", () =>
            {
                ClearAllTicketsAndReset();
                _nextRetryTime = Clock.RealTime + RetryGracePeriodSeconds;
                _popupIsOpen = null;
            });
    }

    /// <summary>
    /// Tests the connection, so that the next popup can report to analytics whether the network or the server failed.
    /// </summary>
    public IEnumerator PerformNetworkTest()
    {
        if (_networkTest is not null) yield break;
        World.Log.Info("Network Test Started");
        var test = _networkTest = WebRequest.Get(ServerAddress.Current.Ping).Send();
        while (!test.Done && !_networkTestShouldAbort) yield return null;
        _lastNetTestMessage = !test.Done || _networkTestShouldAbort ? NetworkTestUndetermined
            : test.Error is { } error ? $"Error_{error}" : NetworkTestOk;
        World.Log.Info($"Network Test Finished {_lastNetTestMessage} {(_networkTestShouldAbort ? "Aborted" : "")}");
        DisposeWebRequest(test);
        _networkTest = null;
        _networkTestShouldAbort = false;
    }

    /// <summary>
    /// Disposes the request next frame, since callers may still read its result in this one. Aborts it if it is
    /// running.
    /// </summary>
    public void DisposeWebRequest(WebRequest request) => StartRoutine(DisposeAfterDone(request));

    private static IEnumerator DisposeAfterDone(WebRequest request)
    {
        yield return null;
        request.Dispose();
    }
}
