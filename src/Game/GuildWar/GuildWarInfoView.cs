using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>A configured view of a season of guild wars, as the player's guild sees it.</summary>
public sealed class GuildWarInfoView : TemplateAssetView<GuildWarInfo>
{
    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var (type, name, _) in Symbols(null)) addImplicit(type, $"guildwar.{name}");
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        foreach (var (_, name, value) in Symbols(Model)) replacements.Add($"guildwar.{name}", value);
    }

    private static IEnumerable<(TemplateSymbolType Type, string Name, string Value)> Symbols(GuildWarInfo? info) =>
        [(TemplateSymbolType.String, "display", $"{info?.ConfigActivity?.Display}"), .. GuildWarSymbols.Of(info)];
}
