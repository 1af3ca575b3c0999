using QV.Config;

namespace QV;

/// <summary>A view of a mission: its place on a map, the header of its preparation screen, or its popover.</summary>
public sealed class TemplateMissionView : TemplateAssetView<Mission>
{
    private static readonly ViewSymbols<Mission?> Symbols = new()
    {
        { TemplateSymbolType.Mission, "mission.id", static mission => mission?.MissionId },
        { TemplateSymbolType.World, "world.id", static mission => mission?.Region?.WorldId },
        { TemplateSymbolType.SceneLocation, "world.scenelocation", static mission =>
            mission?.Region is { WorldId: not "" and var world } ? $"World/{world}" : "" },
    };

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);
}
