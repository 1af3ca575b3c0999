using QV.Protocol;

namespace QV.Server;

/// <summary>Sells a lost team another try. The price depends on the number of continues so far, as on the client.</summary>
public sealed class ContinueMission : Handler<ContinueMissionRequest, ContinueMissionResponse>
{
    public override ContinueMissionResponse Answer(ContinueMissionRequest ask, Player player)
    {
        if (player.Notes.Mission is not { } open || open.Start.MissionInstanceId != ask.MissionInstanceId) throw new Refusal(ErrorReason.RequestSpecific, "that battle is over");
        var settings = player.Realm.Config.Settings;
        if (!player.Pay(settings.InvestedContinueCurrencyId, settings.InvestedContinueCurrencyAmount)) throw new Refusal(ErrorReason.RequestSpecific, "another try costs more than there is");
        open.Continues++;
        return new();
    }
}
