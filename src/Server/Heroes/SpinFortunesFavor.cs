using QV.Protocol;

namespace QV.Server;

/// <summary>Draws again for the bonus of the last large power-up. VIPs have one free draw.</summary>
public sealed class SpinFortunesFavor : Handler<SpinFortunesFavorRequest, SpinFortunesFavorResponse>
{
    public override SpinFortunesFavorResponse Handle(SpinFortunesFavorRequest request, Player player)
    {
        if (player.Notes.Fortune is not { } fortune || fortune.SpinId != request.SpinId || Fortunes.Describe(player, fortune, fortune.Best) is not { NextSpinAvailable: true } spin)
            throw new Refusal(ErrorReason.RequestSpecific, "there is nothing more to draw");
        if (request.VideoSpin == true) throw new Refusal(ErrorReason.RequestSpecific, "there are no films to watch");
        if (request.VipSpin == true)
        {
            if (!spin.ShouldEnableVipFreeDraw(player.Profile)) throw new Refusal(ErrorReason.RequestSpecific, "there is no free draw");
            fortune.HadFreeDraw = true;
        }
        else player.Charge(spin.NextSpinCurrencyId!, spin.NextSpinCurrencyAmount);
        return new(Fortunes.Draw(player));
    }
}
