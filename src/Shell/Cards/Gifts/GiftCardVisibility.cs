using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object only to the receiver, or only to the sender, of a gift.</summary>
public sealed class GiftCardVisibility : GiftCardElement
{
    [Set] public bool VisibleReceiver { get; init; }
    [Set] public bool VisibleSender { get; init; }

    public override void Setup(Gift? gift, Component source, double amount, bool isReceived, Color scrimColor) =>
        Object.Active = isReceived ? VisibleReceiver : VisibleSender;
}
