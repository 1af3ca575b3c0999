using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows icons of the scroll's effects, as many as fit.</summary>
public sealed class ScrollCardEffects : ScrollCardElement
{
    public override void Setup(Scroll? scroll, Component source, long amount, Color scrimColor) =>
        CardUtil.ShowIcons(Object, scroll is null ? [] : [.. scroll.SkillsUi.Select(skill => skill.IconAsset)], scrimColor);

    public override void Reset() => CardUtil.ShowIcons(Object, [], Color.White);
}
