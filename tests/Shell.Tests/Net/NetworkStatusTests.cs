using Vantorial.Engine;

namespace QV.Tests;

public sealed class NetworkStatusTests : TestWorld
{
    private readonly Popups _popups = new();

    private static NetworkStatusManager Network => NetworkStatusManager.Instance;

    public NetworkStatusTests()
    {
        World.Provide<TransportScreens>(_popups);
        // No server listens at this port.
        World.Provide(new ServerAddress(new Uri("http://127.0.0.1:1/")));
    }

    [Fact]
    public void One_press_allows_all_retries_and_further_ones_for_6_seconds()
    {
        Frames(1, 1);
        var waiting = new[] { 8, 9, 3 }.Select(Network.RequestRetryTicket).ToArray();
        Frames(3);
        Assert.True(Network.HasPendingErrors);
        Assert.Equal([false], _popups.Shown);
        _popups.Press();
        Assert.All(waiting, ticket => Assert.True(ticket.CanRetry));

        Frames(59, 0.1);
        Assert.True(Network.RequestRetryTicket(9).CanRetry);
        Frames(2, 0.1);
        Assert.False(Network.RequestRetryTicket(9).CanRetry);
        Frames();
        Assert.Equal([false, true], _popups.Shown);
    }

    [Fact]
    public void The_retry_popup_reopens_if_it_was_closed_while_requests_wait()
    {
        Frames(1, 1);
        Network.RequestRetryTicket(1);
        Frames(2);
        _popups.IsOpen = false;
        Frames();
        Assert.Equal(2, _popups.Shown.Count);
    }

    private sealed class Popups : TransportScreens
    {
        private Action? _press;

        public bool IsOpen { get; set; }

        /// <summary>For each popup, whether it offered support.</summary>
        public List<bool> Shown { get; } = [];

        public void Press()
        {
            IsOpen = false;
            _press!();
        }

        public override Func<bool> NetworkRecoverable(bool showCustomerSupportButton, string title, string message, string analyticsDetails, Action callback)
        {
            Shown.Add(showCustomerSupportButton);
            (_press, IsOpen) = (callback, true);
            return () => IsOpen;
        }
    }
}
