using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it with the values of a mission, such as "{display} for {currencyCost}".</summary>
public sealed class MissionText : MissionElement
{
    private static readonly string[] Names = ["display", "currencyDisplay", "currencyCost", "raidTicketDisplay", "raidTicketAmount", "details"];

    private NamedFormat? _format;

    public override void Setup(Mission mission, Component source)
    {
        _format ??= new(Object.Need<Label>(), Names);
        _format.Fill(nameof(MissionText), () =>
            [mission.Display.ToString(), NameOf(mission.CurrencyId), mission.CurrencyCost, NameOf(mission.RaidTicketId), mission.RaidTicketAmount,
                mission.Details?.ToString() ?? ""]);
    }

    private static string NameOf(string? currency) =>
        string.IsNullOrEmpty(currency) ? "" : Data.Currencies.GetValueOrDefault(currency)?.Display.ToString() ?? "";
}
