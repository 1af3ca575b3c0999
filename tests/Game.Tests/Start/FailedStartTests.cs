using QV.Server;

namespace QV.Tests;

public sealed class FailedStartTests : StartTest
{
    [Fact]
    public void Without_a_server_the_start_can_be_retried()
    {
        Server.Faults.Inject(FaultKind.Unavailable, "authenticate", times: 99);
        using var game = StartGame(token: "patient");
        // The retries are seconds apart.
        for (var end = DateTime.UtcNow.AddSeconds(60); !game.Driver.Shows("RETRY") && DateTime.UtcNow < end; Thread.Sleep(5)) game.Pass(0.1);
        Server.Faults.Clear();
        game.Driver.Press("RETRY");
        game.Driver.Press("New");
    }

    [Fact]
    public void A_server_that_fails_to_start_is_reported_like_an_unreachable_one()
    {
        var isDiskFull = true;
        using var game = StartGame(token: "crammed", address: new(() => isDiskFull ? throw new IOException("no space left on device") : Server.Address));
        game.Pass(1);
        game.Until(() => game.Driver.Shows("RETRY"), "the popup");
        isDiskFull = false;
        game.Driver.Press("RETRY");
        game.Driver.Press("New");
    }
}
