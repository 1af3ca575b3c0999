using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object for heroes that have awakened.</summary>
public sealed class HeroCardAwakenFlag : HeroCardElement
{
    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        Object.Active = hero is { IsDisplayUnknown: false, AwakeningLevel: > 0 };
}
