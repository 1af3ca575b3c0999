using QV.Config;

namespace QV;

/// <summary>A view of a mission: its place on a map, the header of its preparation screen, or its popover.</summary>
public sealed class TemplateMissionView : TemplateAssetView<Mission>
{
    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.Mission, "mission.id");
        addImplicit(TemplateSymbolType.World, "world.id");
        addImplicit(TemplateSymbolType.SceneLocation, "world.scenelocation");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var world = Model?.Region?.WorldId ?? "";
        replacements.Add("mission.id", Model?.MissionId ?? "");
        replacements.Add("world.id", world);
        replacements.Add("world.scenelocation", world == "" ? "" : $"World/{world}");
    }
}
