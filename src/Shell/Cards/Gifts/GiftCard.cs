using QV.Config;
using Vantorial.Engine;

namespace QV;

public sealed class GiftCard : ItemCard<GiftCardElement>
{
    /// <param name="isReceived">Whether the player received the gift from somebody.</param>
    public void Setup(Gift? gift, Component source, double amount, bool isReceived, bool showScrim)
    {
        foreach (var element in Elements) element.Setup(gift, source, amount, isReceived, showScrim ? Grey : Color.White);
    }
}
