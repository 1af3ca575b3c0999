using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The one place where the game stops for the network. Whoever has used up its attempts takes a ticket and waits until
/// it may go on; all tickets share one popup, and one press of its button lets them all go.
/// </summary>
public sealed class NetworkStatusManager : Singleton<NetworkStatusManager>, IUpdate
{
    private const string NETWORK_TEST_UNDETERMINED = "Undetermined", NETWORK_TEST_OK = "OK";

    /// <summary>From so many attempts on, the popup offers help.</summary>
    private const int CustomerSupportAttempts = 9;

    /// <summary>For so long after a press nobody is asked again.</summary>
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
    private string _lastNetTestMessage = NETWORK_TEST_UNDETERMINED;

    /// <summary>Lets its holder try again, once and for all.</summary>
    public sealed class RetryTicket(int attemptCount)
    {
        public int AttemptCount => attemptCount;
        public bool CanRetry { get; private set; }

        public void Go() => CanRetry = true;
    }

    public bool HasPendingErrors => _tickets.Count > 0;

    /// <param name="attemptCount">How often its holder has tried so far.</param>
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

    /// <summary>A restart closes all popups. Who still waits, a bundle perhaps, tries again.</summary>
    public void Restart()
    {
        ClearAllTicketsAndReset();
        _popupIsOpen = null;
    }

    /// <summary>Something has come through, so what the last test said is of no interest any more.</summary>
    public void DownloadDidComplete()
    {
        if (HasPendingErrors) return;
        if (_networkTest is not null) _networkTestShouldAbort = true;
        else _lastNetTestMessage = NETWORK_TEST_UNDETERMINED;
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

    /// <summary>Its result tells analytics, with the next popup, whether it was the network or our server.</summary>
    public IEnumerator PerformNetworkTest()
    {
        if (_networkTest is not null) yield break;
        World.Log.Info("Network Test Started");
        var test = _networkTest = WebRequest.Get(ServerAddress.Current.Ping).Send();
        while (!test.Done && !_networkTestShouldAbort) yield return null;
        _lastNetTestMessage = !test.Done || _networkTestShouldAbort ? NETWORK_TEST_UNDETERMINED
            : test.Error is { } error ? $"Error_{error}" : NETWORK_TEST_OK;
        World.Log.Info($"Network Test Finished {_lastNetTestMessage} {(_networkTestShouldAbort ? "Aborted" : "")}");
        DisposeWebRequest(test);
        _networkTest = null;
        _networkTestShouldAbort = false;
    }

    /// <summary>In the next frame: in this one somebody may still read it. What runs is broken off.</summary>
    public void DisposeWebRequest(WebRequest request) => StartRoutine(DisposeAfterDone(request));

    private static IEnumerator DisposeAfterDone(WebRequest request)
    {
        yield return null;
        request.Dispose();
    }
}
