using QV.Protocol.Debug;

namespace QV.Server;

public sealed class SetGlobalTime : Handler<SetGlobalTimeTravelRequest, SetGlobalTimeTravelResponse>
{
    /// <summary>The years that calendars and tokens can handle.</summary>
    private static readonly long Earliest = Milliseconds(2000), Latest = Milliseconds(2100);

    public override SetGlobalTimeTravelResponse Handle(SetGlobalTimeTravelRequest request, Player player)
    {
        if (request.Time != 0 && (request.Time < Earliest || request.Time > Latest)) throw new Refusal("the time has to be between 2000 and 2100");
        player.Game.Clock.Set(request.Time);
        return new();
    }

    private static long Milliseconds(int year) => new DateTimeOffset(year, 1, 1, 0, 0, 0, TimeSpan.Zero).ToUnixTimeMilliseconds();
}
