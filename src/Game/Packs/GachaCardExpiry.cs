using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Tells when the event of a pack begins or ends, or that it is over.</summary>
public sealed class GachaCardExpiry : GachaCardElement, IStaticLocalizer
{
    private static readonly LocalizedString GACHA_CARD_EXPIRY_STARTS_DESCRIPTION =
        LocalizedString.Create("GACHA_CARD_EXPIRY_STARTS_DESCRIPTION", "STARTS IN");
    private static readonly LocalizedString GACHA_CARD_EXPIRY_ENDS_DESCRIPTION = LocalizedString.Create("GACHA_CARD_EXPIRY_ENDS_DESCRIPTION", "ENDS IN");
    private static readonly LocalizedString GACHA_CARD_EXPIRY_EXPIRED_DESCRIPTION =
        LocalizedString.Create("GACHA_CARD_EXPIRY_EXPIRED_DESCRIPTION", "EXPIRED");

    [Set] public required Label DescriptionText { get; init; }
    [Set] public required CountdownTimerDisplay CountdownTimerText { get; init; }

    public override void Setup(GachaOffer? gachaOffer)
    {
        var info = gachaOffer is null ? null : GachaBuyButton.EventOf(gachaOffer);
        DescriptionText.Text = info?.Phase switch
        {
            EventPhase.Preview => $"{GACHA_CARD_EXPIRY_STARTS_DESCRIPTION}",
            EventPhase.Main => $"{GACHA_CARD_EXPIRY_ENDS_DESCRIPTION}",
            EventPhase.Recap => $"{GACHA_CARD_EXPIRY_EXPIRED_DESCRIPTION}",
            _ => "",
        };
        if (info is { Phase: EventPhase.Preview or EventPhase.Main }) CountdownTimerText.SetupWithTargetDateTime(info.EndTime);
        else CountdownTimerText.Reset();
    }
}
