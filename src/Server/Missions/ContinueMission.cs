using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a lost team another try. The price depends on the number of continues so far, as on the client.</summary>
public sealed class ContinueMission : Handler<ContinueMissionRequest, ContinueMissionResponse>
{
    public override ContinueMissionResponse Handle(ContinueMissionRequest request, Player player)
    {
        if (player.Notes.Mission is not { } open || open.Start.MissionInstanceId != request.MissionInstanceId) throw new Refusal("that battle is over");
        var settings = player.Game.Config.Settings;
        player.Charge(settings.InvestedContinueCurrencyId, settings.InvestedContinueCurrencyAmount);
        open.Continues++;
        return new();
    }
}
