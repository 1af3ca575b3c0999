using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a lost team another try. The price depends on the number of continues so far, as on the client.</summary>
public sealed class ContinueMission : Handler<ContinueMissionRequest, ContinueMissionResponse>
{
    public override ContinueMissionResponse Answer(ContinueMissionRequest ask, Player player)
    {
        if (player.Notes.Mission is not { } open || open.Start.MissionInstanceId != ask.MissionInstanceId) throw new Refusal(ErrorReason.RequestSpecific, "that battle is over");
        var settings = player.Realm.Config.Settings;
        player.Charge(settings.InvestedContinueCurrencyId, settings.InvestedContinueCurrencyAmount);
        open.Continues++;
        return new();
    }
}
