namespace QV.Server;

/// <summary>What records find around them here: the clock, and nobody in particular who plays.</summary>
internal sealed class ServerCircumstances(ServerClock clock, Action<string> log) : Circumstances
{
    public override DateTime Now => clock.Now;

    public override void Error(string text) => log(text);
}
