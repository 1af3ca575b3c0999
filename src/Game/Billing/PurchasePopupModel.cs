using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The window in which the player buys a product, or finds those that were paid earlier. It must never be taken for the
/// store of a platform: in each state it says that nothing is charged.
/// </summary>
public sealed class PurchasePopupModel : SceneModel
{
    /// <summary>The shortest time that the till rings, in seconds.</summary>
    private const double RingTime = 0.5;

    private double _pressedAt;
    private bool _isClosed;

    /// <summary>In cents.</summary>
    public int Price { get; }

    /// <summary>The cents that the player may still spend. Null without a limit.</summary>
    public int? Allowance { get; }

    public IReadOnlyList<OfferLook> Articles { get; }
    public PurchaseState State { get; private set; }

    /// <summary>Whether a failed purchase may have been made after all, since there was no response.</summary>
    public bool MayBeOrdered { get; private set; }

    /// <summary>Null until the player has answered.</summary>
    public PurchaseChoice? Choice { get; private set; }

    public override Scene Scene => Scene.PurchasePopup;
    public override string AnalyticsDetails { get; }

    /// <param name="vendorProductId">What the player wants to buy.</param>
    public PurchasePopupModel(string vendorProductId, int price, int? allowance)
    {
        (Price, Allowance, AnalyticsDetails) = (price, allowance, vendorProductId);
        Articles = [LookOf(vendorProductId)];
    }

    /// <param name="restored">What was paid earlier.</param>
    public PurchasePopupModel(IEnumerable<VendorPurchase> restored)
    {
        (State, AnalyticsDetails) = (PurchaseState.Restored, "restored");
        Articles = [.. restored.Select(static bought => LookOf(bought.ItemId))];
    }

    /// <summary>Opens the window, if it isn't open, and waits for the answer.</summary>
    public IEnumerator AskPlayer()
    {
        Choice = null;
        if (!PopupManager.Instance.Holds(this)) PopupManager.Instance.LoadPopup(this);
        while (Choice is null && PopupManager.Instance.Holds(this)) yield return null;
        Choice ??= PurchaseChoice.Cancel;
    }

    /// <summary>Waits until the till has rung.</summary>
    public IEnumerator Ring()
    {
        while (World.Current.Clock.RealTime < _pressedAt + RingTime) yield return null;
    }

    public void Answer(PurchaseChoice choice)
    {
        if (Choice is not null) return;
        (Choice, _pressedAt) = (choice, World.Current.Clock.RealTime);
        if (choice is PurchaseChoice.Buy or PurchaseChoice.BuyLate) State = PurchaseState.Pending;
    }

    public void Fail(bool mayBeOrdered) => (State, MayBeOrdered) = (PurchaseState.Failed, mayBeOrdered);

    public void Close()
    {
        _isClosed = true;
        CloseIfDone();
    }

    /// <summary>
    /// Closes the window if it isn't needed any more, or if another popup waits while the order is being made: it may be about
    /// the connection.
    /// </summary>
    public void CloseIfDone()
    {
        if (PopupManager.Instance.PopupController?.SceneModel == this
            && (_isClosed || (State == PurchaseState.Pending && PopupManager.Instance.PopupQueueCount > 0))) PopupManager.Instance.PopPopup();
    }

    private static OfferLook LookOf(string vendorProductId) =>
        Config.IAPProduct.IAPProductFromPlatformId(ConfigManager.Data, vendorProductId) is { } product ? OfferLook.OfProduct(product)
            : new(vendorProductId, "", "", null);
}
