using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>
/// A screen that opens a pack. It opens at the press, and waits for the purchase. What it has shown is kept while the
/// player visits another screen.
/// </summary>
/// <param name="lootBoxInfo">The loot box before the purchase.</param>
/// <param name="origin">The screen on which the player bought the pack, for analytics.</param>
public abstract class GachaResultsModel(GachaOffer offer, OffersBuyResult purchase, LootBoxInfo? lootBoxInfo, string origin) : SceneModel
{
    private ChromeLayout _layout;

    public GachaOffer GachaOffer => offer;
    public OffersBuyResult OffersBuyResult { get; private set; } = purchase;
    public LootBoxInfo? LootBoxInfo { get; private set; } = lootBoxInfo;

    /// <summary>The contents of the pack, after the purchase.</summary>
    public IReadOnlyList<GachaPrize> Prizes { get; private set; } = [];

    /// <summary>Whether the player has seen the contents, or has skipped them.</summary>
    public bool IsRevealed { get; private set; }

    /// <summary>Whether the pack was bought on this screen.</summary>
    public bool IsRespin { get; private set; }

    /// <summary>
    /// The player's loot boxes. The results of a pack show them as its purchase has left them, since an empty one of a guild can be full again soon.
    /// </summary>
    public static OrderedMap<string, LootBoxInfo>? ShownLootBoxes =>
        (SceneManager.Instance.CurrentSceneModel as GachaResultsModel)?.OffersBuyResult.LootBoxes ?? ProfileManager.Player?.LootBoxes;

    /// <summary>The message about the loot box that is due after the purchase, or null.</summary>
    public string? LootBoxPrompt =>
        offer.GetLootBoxPrompt(LootBoxInfo, OffersBuyResult.LootBoxes?.GetValueOrDefault(offer.LootBoxId ?? "")) is { Length: > 0 } message
            ? message
            : null;

    /// <summary>The bars around the contents, after the reveal.</summary>
    public virtual ChromeLayout RevealedLayout => ChromeLayout.GamerHudBar | ChromeLayout.NavigationBar;

    public override string Title => $"{offer.Name}";
    public override string Music => MusicTrack.Shop;
    public override Interruptions Interruptions => IsRevealed ? Interruptions.Rewards : Interruptions.None;
    public override ChromeLayout ChromeLayout => _layout;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => $"GACHA_RESULTS_{offer.GachaOfferId}";
    public override string AnalyticsDetails => offer.GachaOfferId;

    /// <summary>Starts anew, with another purchase of the same pack.</summary>
    public void ResetWithNewBuyResult(OffersBuyResult next, LootBoxInfo? formerBox)
    {
        (OffersBuyResult, LootBoxInfo, Prizes) = (next, formerBox, []);
        (IsRevealed, IsRespin) = (false, true);
    }

    /// <summary>Takes the contents from the purchase, and reports it.</summary>
    public void TakePrizes()
    {
        Prizes = GachaPrize.Of(offer, OffersBuyResult.Pack!);
        Analytics.Instance.PurchaseGachaOffer(offer.GachaOfferId, OffersBuyResult.Pack!, origin, IsRespin);
    }

    /// <summary>From now on, the bars are shown, and other modals may open.</summary>
    public void EndReveal()
    {
        IsRevealed = true;
        SetLayout(RevealedLayout);
    }

    public void SetLayout(ChromeLayout layout)
    {
        if (layout == _layout) return;
        _layout = layout;
        SceneManager.Instance.UpdateSceneLayout(this);
        if (layout.HasFlag(ChromeLayout.NavigationBar)) ChromeManager.Instance.SetNavigationBarVisible(NavigationBarContext);
    }
}
