using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a continue to a defeated team.</summary>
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
