using System.Globalization;
using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Fills the label beside it: "{display}", "{currency}" for the price, and "{details}".</summary>
public sealed class DungeonQuestMissionText : DungeonQuestMissionElement
{
    private NamedFormat _format = null!;

    public override void Setup(Mission mission, Component source) => _format.Fill(nameof(DungeonQuestMissionText), () =>
        [$"{mission.Display}", mission.CurrencyCost.ToString("N0", CultureInfo.CurrentCulture), mission.Details?.ToString() ?? ""]);

    protected override void OnCreated() => _format = new(Object.Need<Label>(), ["display", "currency", "details"]);
}
