using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>A configured view of the heroes and relics that defend a player.</summary>
public sealed class DefenderTeamInfoView : TemplateAssetView<DefenderTeamInfo>
{
    private const string PowerLevel = "defenders.powerLevel";

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => addImplicit(TemplateSymbolType.String, PowerLevel);

    public override void DeliverImplicits(TemplateSymbols replacements) => replacements.Add(PowerLevel, Util.Format("{0:N0}", Model?.PowerLevel ?? 0));
}
