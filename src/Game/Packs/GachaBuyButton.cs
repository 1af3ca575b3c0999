using System.Collections;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Sells a pack on its own screens, with the <see cref="OfferBuyButton"/> beside it. While the screen is open, it follows
/// the event of the pack, its stock, the player's balance, and new releases, which can change the price.
/// </summary>
public sealed class GachaBuyButton : Component
{
    private const float CheckSeconds = 0.5f;
    private const int ChecksPerPoll = 60;

    private Routine? _watch;
    private State? _shown;

    /// <summary>Whether the button disappears while it can't be pressed.</summary>
    [Set] public bool HidesUnusable { get; init; }

    /// <summary>Raised when the player can buy the pack, or can't any more.</summary>
    public event Action? Changed;

    public bool IsUsable { get; private set; }

    private OfferBuyButton Price => Object.Need<OfferBuyButton>();

    /// <param name="host">Runs the updates, since this object can be hidden.</param>
    /// <param name="caption">Shown before the price, or alone if there is none.</param>
    public void Setup(GachaOffer offer, string caption, Component host)
    {
        _watch?.Stop();
        _shown = null;
        _watch = host.StartRoutine(Watch(offer, caption));
    }

    /// <summary>Returns the phase of the event in which the pack is sold. Null if there is no such event now.</summary>
    public static EventInfo? EventOf(GachaOffer offer) =>
        offer.Gate2 is { } gate ? ConfigManager.Data.GetEventInfo(gate, unionPhases: false) : EventInfo.NonEvent;

    private IEnumerator Watch(GachaOffer offer, string caption)
    {
        for (var checks = 1; ; checks++)
        {
            offer = ConfigManager.Data.GachaOffers.GetValueOrDefault(offer.GachaOfferId) ?? offer;
            var state = StateOf(offer);
            if (state != _shown) Show(offer, caption, state);
            _shown = state;
            yield return Wait.Unscaled(CheckSeconds);
            // Only the server knows when the player may draw again.
            if (state.IsLocked && checks % ChecksPerPoll == 0) PollingManager.Instance.GetPollingModule<SocialPoll>()!.ForcePoll();
        }
    }

    private State StateOf(GachaOffer offer) => new(
        ConfigManager.Rev, EventOf(offer)?.Phase, offer.IsGuildLootBox() && !offer.IsLootBoxActive(),
        // After a restock, the first step is sold again instead of later ones.
        offer.IsValidAndEnabled && OfferStock.IsReached(ConfigManager.Data.GachaOffers.Values, offer.GachaOfferId, ProfileManager.Player)
            && (!offer.IsLootBox() || offer.IsLootBoxSupplySufficient())
            // A button that stays visible explains after a press why the pack isn't sold any more.
            && (!HidesUnusable || offer.IsIAP || ConfigManager.Data.IsSold(offer, ProfileManager.Player)),
        offer.IsIAP || offer.AffordableInventory > 0 || HasStore(offer.CurrencyId));

    /// <summary>Whether the button leads to a store for what the player lacks.</summary>
    private bool HasStore(string currency) =>
        ConfigManager.Data.Settings is var settings && (currency == settings.HardCurrencyId || (!HidesUnusable && currency == settings.StaminaCurrencyId));

    private void Show(GachaOffer offer, string caption, State state)
    {
        Price.Caption.Text = caption;
        Price.Setup(offer);
        // Here, the caption replaces a price of 0. The price of the platform's store arrives later.
        if (state is { IsOpen: true, IsInStock: true } && !offer.IsIAP && offer.CurrencyCost == 0)
        {
            Price.PriceText.Text = caption;
            Price.CurrencyImage.Object.Active = Price.Caption.Object.Active = false;
        }
        IsUsable = state is { IsOpen: true, IsInStock: true, IsPayable: true };
        if (!IsUsable) Price.Close();
        if (HidesUnusable) Object.Active = IsUsable;
        Changed?.Invoke();
    }

    /// <param name="Phase">Null between two repetitions of the event.</param>
    /// <param name="IsLocked">Whether the player has drawn enough from the guild's box for this week, or has just emptied it.</param>
    private readonly record struct State(int Release, EventPhase? Phase, bool IsLocked, bool IsInStock, bool IsPayable)
    {
        public bool IsOpen => Phase is EventPhase.NonEvent or EventPhase.Main;
    }
}
