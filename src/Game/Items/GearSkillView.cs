using QV.Config;

namespace QV;

/// <summary>A row with a skill of a relic or a scroll, or one that a relic gives to defenders.</summary>
public sealed class GearSkillView : TemplateAssetView<GearSkill>
{
    private static readonly string[] Texts = ["skill.display", "skill.description", "skill.power.description"];
    private const string Icon = "skill.icon";

    public override void PromiseImplicits(Action<TemplateSymbolType, string> addImplicit)
    {
        foreach (var name in Texts) addImplicit(TemplateSymbolType.String, name);
        addImplicit(TemplateSymbolType.AsyncSprite, Icon);
    }

    public override void DeliverImplicits(TemplateSymbols replacements)
    {
        var description = Model?.Skill.GetFormattedDescription(Model.Power) ?? "";
        foreach (var (name, text) in Texts.Zip([Model?.Skill.GetFormattedDisplay(Model.Power) ?? "", description, description])) replacements.Add(name, text);
        replacements.Add(Icon, Model?.Skill.IconAsset?.AssetId ?? "");
    }
}
