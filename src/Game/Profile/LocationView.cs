using QV.Config;

namespace QV;

/// <summary>Shows the place where a player is at home.</summary>
public sealed class LocationView : TemplateAssetView<Location>
{
    private static readonly ViewSymbols<Location?> Symbols = new()
    {
        { "location.display", static location => $"{location?.Display}" },
        { TemplateSymbolType.AsyncSprite, "location.assetid", static location => location?.ImageAssetId },
    };

    public override void Setup(Location? model, AssetLoader? loader, IReadOnlyList<string> withTemplates)
    {
        AnalyticsInfo = model?.LocationId ?? "";
        base.Setup(model, loader, withTemplates);
    }

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);
}
