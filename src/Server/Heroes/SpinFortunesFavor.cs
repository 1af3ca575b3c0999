using QV.Protocol;

namespace QV.Server;

/// <summary>Draws again for the bonus of the last large power-up. One draw is free: for VIPs at once, for others after a video.</summary>
public sealed class SpinFortunesFavor : Handler<SpinFortunesFavorRequest, SpinFortunesFavorResponse>
{
    public override SpinFortunesFavorResponse Handle(SpinFortunesFavorRequest request, Player player)
    {
        if (player.Notes.Fortune is not { } fortune || fortune.SpinId != request.SpinId
            || FortunesFavor.Describe(player, fortune, fortune.Best) is not { NextSpinAvailable: true } spin)
            throw new Refusal("there is nothing more to draw");
        if (request.VipSpin == true || request.VideoSpin == true)
        {
            if (!(request.VipSpin == true ? spin.ShouldEnableVipFreeDraw(player.Profile) : spin.ShouldEnableFreeDraw(player.Game.Config)))
                throw new Refusal("there is no free draw");
            fortune.HadFreeDraw = true;
        }
        else player.Charge(spin.NextSpinCurrencyId!, spin.NextSpinCurrencyAmount);
        return new(FortunesFavor.Draw(player));
    }
}
