using QV.Config;

namespace QV;

/// <summary>A view of a mission: its place on a map, the head of its preparation, or its popover.</summary>
public sealed class TemplateMissionView : TemplateAssetView<Mission>
{
    private Mission? _info;

    public override void Setup(Mission? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        _info = model;
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.Mission, "mission.id");
        addImplicit(TemplateSymbolType.World, "world.id");
        addImplicit(TemplateSymbolType.SceneLocation, "world.scenelocation");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var world = _info?.Region?.WorldId ?? "";
        replacements.Add("mission.id", _info?.MissionId ?? "");
        replacements.Add("world.id", world);
        replacements.Add("world.scenelocation", world == "" ? "" : $"World/{world}");
    }
}
