using QV.Config;

namespace QV;

/// <summary>A row with a skill of a relic or a scroll, or one that a relic gives to defenders.</summary>
public sealed class GearSkillView : TemplateAssetView<GearSkill>
{
    private static readonly ViewSymbols<GearSkill?> Symbols = new()
    {
        { "skill.display", static skill => skill?.Skill.GetFormattedDisplay(skill.Power) },
        { "skill.description", DescriptionOf },
        { "skill.power.description", DescriptionOf },
        { TemplateSymbolType.AsyncSprite, "skill.icon", static skill => skill?.Skill.IconAsset?.AssetId },
    };

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit) => Symbols.Promise(addImplicit);
    public override void DeliverImplicits(TemplateSymbols replacements) => Symbols.Deliver(replacements, Model);

    private static string? DescriptionOf(GearSkill? skill) => skill?.Skill.GetFormattedDescription(skill.Power);
}
