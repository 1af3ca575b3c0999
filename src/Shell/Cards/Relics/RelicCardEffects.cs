using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows icons of the relic's effects, as many as fit.</summary>
public sealed class RelicCardEffects : RelicCardElement
{
    public override void Setup(Profile.Relic? relic, Component source, Color scrimColor) =>
        CardUtil.ShowIcons(Object,
            relic is null ? [] : [.. relic.ConfigRelic.SkillsUi.Select(skill => skill.IconAsset),
                .. relic.ConfigRelic.DefenderSkillsUi.Select(skill => skill.IconAsset)], scrimColor);

    public override void Reset() => CardUtil.ShowIcons(Object, [], Color.White);
}
