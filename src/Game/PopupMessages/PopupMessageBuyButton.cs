using QV.Config;

namespace QV;

/// <summary>The base of buttons that buy an offer from a message. The message closes after the purchase.</summary>
public abstract class PopupMessageBuyButton : PopupMessageButton
{
    /// <summary>Returns the first step of the offer that isn't sold out, or null.</summary>
    protected abstract IOffer? OfferOf(string subject);

    protected override void Press(string subject)
    {
        if (OfferOf(subject) is { } offer) OffersManager.Instance.Buy(offer, button: this, thanks: true);
    }
}
