using QV.Config;

namespace QV;

/// <summary>Shows the place where a player is at home.</summary>
public sealed class LocationView : TemplateAssetView<Location>
{
    public override void Setup(Location? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.LocationId ?? "";
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        addImplicit(TemplateSymbolType.String, "location.display");
        addImplicit(TemplateSymbolType.AsyncSprite, "location.assetid");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        replacements.Add("location.display", $"{Model?.Display}");
        replacements.Add("location.assetid", Model?.ImageAssetId ?? "");
    }
}
