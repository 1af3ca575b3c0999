using Vantorial.Engine;

namespace QV;

/// <summary>Shows its object for known heroes, or for unknown ones.</summary>
public class HeroCardStats : HeroCardElement
{
    [Set] public bool Invert { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor) =>
        Object.Active = hero is null or { IsDisplayUnknown: true } ? Invert : !Invert;
}
