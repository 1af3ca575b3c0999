namespace QV.Server;

/// <summary>The circumstances that records use on the server: the server's clock, and no current player.</summary>
internal sealed class ServerCircumstances(ServerClock clock, Action<string> log) : Circumstances
{
    public override DateTime Now => clock.Now;

    public override void Error(string text) => log(text);
}
