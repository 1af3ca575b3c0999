using System.Collections;
using System.Numerics;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>The buttons below the contents of a pack: one continues, the other opens the same pack again.</summary>
public sealed class GachaRevealButtons : Component
{
    private const float SlideSeconds = 0.3f;

    private TemplateAssetView? _footer;
    private IReadOnlyList<string> _footerTemplates = [];
    private AssetLoader? _loader;
    private bool _mayBuy;
    private Routine? _pause;
    private Vector2 _place;
    private double _arrival;

    [Set] public required GachaBuyButton BuyButton { get; init; }

    // The two looks of the same button: alone, and beside the other one.
    [Set] public required DarkenButton LightContinue { get; init; }
    [Set] public required DarkenButton DarkContinue { get; init; }

    /// <summary>The height of the footer of a loot box, above the buttons.</summary>
    public float FooterHeight => _footer.IsAlive() ? _footer.Rect.Height : 0;

    /// <summary>Whether they are in their place. The contents of the pack are in view by then.</summary>
    public bool HaveArrived => Clock.Time >= _arrival;

    private Vector2 Away => _place - new Vector2(0, Rect.Height + FooterHeight + 20);

    /// <summary>Shows a view of the configuration above the buttons. Call it before <see cref="Setup"/>.</summary>
    public void SetupFooter(ObjectTemplate footer, IReadOnlyList<string> templateIds, AssetLoader loader)
    {
        (_footerTemplates, _loader, _footer) = (templateIds, loader, footer.Make(Object).Need<TemplateAssetView>());
        _footer.Rect.AnchoredPosition = new(0, _footer.Rect.Height);
    }

    /// <param name="host">Runs the updates of the price.</param>
    public void Setup(GachaOffer offer, Component host, Action onContinue)
    {
        LightContinue.Setup(_ => onContinue());
        DarkContinue.Setup(_ => onContinue());
        BuyButton.Changed += Show;
        var caption = offer.IsIAP ? LocalizedStoreStrings.GACHA_RESULTS_OPEN_PACK : LocalizedStoreStrings.GACHA_RESULTS_OPEN_AGAIN;
        BuyButton.Setup(offer, $"{caption}".ToCapitals(), host);
        _place = Rect.AnchoredPosition;
        Rect.AnchoredPosition = Away;
        Object.Active = false;
    }

    /// <param name="mayBuy">False if a message about the loot box comes first.</param>
    public void Appear(bool mayBuy)
    {
        (_mayBuy, Object.Active, _arrival) = (mayBuy, true, Clock.Time + SlideSeconds);
        // It tells what is left after this purchase.
        _footer.Live()?.Setup(_loader, _footerTemplates);
        _pause = StartRoutine(Pause());
        Show();
        // They may still be leaving if the player skips the next pack at once, and would be hidden.
        Rect.CancelTweens();
        Rect.MoveTo(_place, SlideSeconds, Ease.Out);
    }

    /// <summary>They can't be pressed any more while they leave.</summary>
    public void Disappear()
    {
        _pause?.Stop();
        foreach (var button in new[] { LightContinue, DarkContinue, BuyButton.Object.Need<DarkenButton>() }) button.Disabled = true;
        Rect.MoveTo(Away, SlideSeconds, Ease.In, then: () => Object.Active = false);
    }

    private void Show()
    {
        var canBuy = _mayBuy && BuyButton.IsUsable;
        BuyButton.Object.Active = DarkContinue.Object.Active = canBuy;
        LightContinue.Object.Active = !canBuy;
        LightContinue.Disabled = DarkContinue.Disabled = false;
        if (canBuy) BuyButton.Object.Need<DarkenButton>().Disabled = _pause is not null;
    }

    /// <summary>The next pack can't be bought while the player may still be tapping to see the contents of this one.</summary>
    private IEnumerator Pause()
    {
        yield return BlockableEventSystem.Instance.UntilRest();
        _pause = null;
        Show();
    }
}
