using QV.Config;
using QV.Server;
using Vantorial.Engine;

namespace QV.Tests;

public sealed class FailedStartTests : StartTest
{
    [Fact]
    public void Without_a_server_one_can_try_again_until_it_is_there()
    {
        Server.Faults.Next(FaultKind.Refuse, "authenticate", times: 99);
        using var game = Sit(token: "patient");
        // Its attempts are seconds apart.
        for (var end = DateTime.UtcNow.AddSeconds(60); !game.Driver.Shows("RETRY") && DateTime.UtcNow < end; Thread.Sleep(5)) game.Pass(0.1);
        Server.Faults.Clear();
        game.Driver.Press("RETRY");
        game.Driver.Press("New");
    }

    [Fact]
    public void A_server_that_cant_even_start_is_told_like_one_that_is_away()
    {
        var isDiskFull = true;
        using var game = Sit(token: "crammed", address: new(() => isDiskFull ? throw new IOException("no space left on device") : Server.Address));
        game.Pass(1);
        game.Until(() => game.Driver.Shows("RETRY"), "the popup");
        isDiskFull = false;
        game.Driver.Press("RETRY");
        game.Driver.Press("New");
    }
}
