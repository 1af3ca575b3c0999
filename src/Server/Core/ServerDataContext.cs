namespace QV.Server;

/// <summary>The context that records use on the server: the server's clock, and no current player.</summary>
internal sealed class ServerDataContext(ServerClock clock, Action<string> log) : DataContext
{
    public override DateTime Now => clock.Now;

    public override void Error(string text) => log(text);
}
