using Vantorial.Engine;

namespace QV;

/// <summary>Describes a skill of the hero in the label beside it, with the values of the next level.</summary>
public sealed class HeroCardSkillGrowth : HeroCardElement
{
    [Set] public bool LeaderSkill { get; init; }

    public override void Setup(Profile.Hero? hero, Component source, HeroCardTexts texts, Color scrimColor)
    {
        var skill = LeaderSkill ? hero?.ConfigHero.LeaderSkill : hero?.ConfigHero.ActiveSkill;
        Object.Need<Label>().Text = hero is { IsDisplayUnknown: false } && skill is not null ? SkillGrowth.Describe(hero, skill) : "";
    }
}
