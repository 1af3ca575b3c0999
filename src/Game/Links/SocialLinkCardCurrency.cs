using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the reward for the first visit until it is paid.</summary>
public sealed class SocialLinkCardCurrency : SocialLinkCardElement
{
    public override void Setup(SocialLink? socialLink, Component source)
    {
        var pays = socialLink is { CurrencyId: not "", CurrencyAmount: > 0 } && !SocialLinkManager.HasClaimed(socialLink);
        var (text, image) = (Object.GetBelow<Label>(inactiveToo: true), Object.GetBelow<AsyncImage>(inactiveToo: true));
        if (text.IsAlive())
        {
            text.Enabled = pays;
            if (pays) text.Text = Util.Format("+{0}", socialLink!.CurrencyAmount);
        }
        if (image.IsAlive()) image.Setup(pays ? ConfigManager.Data.Currencies.GetValueOrDefault(socialLink!.CurrencyId)?.Asset : null);
        if (Get<LineGroup>() is { } group) group.Enabled = pays;
    }
}
