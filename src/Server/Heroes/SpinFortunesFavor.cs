using QV.Protocol;

namespace QV.Server;

/// <summary>Draws again for the bonus of the last large power-up. VIPs have one free draw.</summary>
public sealed class SpinFortunesFavor : Handler<SpinFortunesFavorRequest, SpinFortunesFavorResponse>
{
    public override SpinFortunesFavorResponse Handle(SpinFortunesFavorRequest request, Player player)
    {
        if (player.Notes.Fortune is not { } fortune || fortune.SpinId != request.SpinId || FortunesFavor.Describe(player, fortune, fortune.Best) is not { NextSpinAvailable: true } spin)
            throw new Refusal("there is nothing more to draw");
        if (request.VideoSpin == true) throw new Refusal("this server has no videos");
        if (request.VipSpin == true)
        {
            if (!spin.ShouldEnableVipFreeDraw(player.Profile)) throw new Refusal("there is no free draw");
            fortune.HadFreeDraw = true;
        }
        else player.Charge(spin.NextSpinCurrencyId!, spin.NextSpinCurrencyAmount);
        return new(FortunesFavor.Draw(player));
    }
}
