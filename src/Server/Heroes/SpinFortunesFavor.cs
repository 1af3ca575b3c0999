using QV.Protocol;

namespace QV.Server;

/// <summary>Draws again for the bonus of the last large power-up. VIPs have one free draw.</summary>
public sealed class SpinFortunesFavor : Handler<SpinFortunesFavorRequest, SpinFortunesFavorResponse>
{
    public override SpinFortunesFavorResponse Answer(SpinFortunesFavorRequest ask, Player player)
    {
        if (player.Notes.Fortune is not { } fortune || fortune.SpinId != ask.SpinId || !Fortunes.HasMore(fortune)) throw new Refusal(ErrorReason.RequestSpecific, "there is nothing more to draw");
        if (ask.VideoSpin == true) throw new Refusal(ErrorReason.RequestSpecific, "there are no films to watch");
        if (ask.VipSpin == true)
        {
            if (fortune.HadFreeDraw || player.Profile.VipInfo?.IsStatusActive != true) throw new Refusal(ErrorReason.RequestSpecific, "there is no free draw");
            fortune.HadFreeDraw = true;
        }
        else player.Charge(player.Realm.Config.Settings.HardCurrencyId, Fortunes.PriceOf(fortune));
        return new(Fortunes.Draw(player));
    }
}
