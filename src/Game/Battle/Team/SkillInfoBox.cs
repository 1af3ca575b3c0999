using QV.Config;
using Vantorial.Engine;

namespace QV;

/// <summary>Shows the description of a hero and its skills.</summary>
public sealed class SkillInfoBox : Component
{
    /// <summary>The height of the box with one and with two skills.</summary>
    private const float Height = 90, FullHeight = 134;

    private static readonly LocalizedString LEVEL = LocalizedString.Create("BATTLE_SKILL_INFO_LEVEL", "Lv");

    [Set] public required Group Group { get; init; }
    [Set] public required HeroCard HeroCard { get; init; }
    [Set] public required RelicCard RelicCard { get; init; }

    /// <summary>Only leaders and helpers show their leader skill.</summary>
    [Set] public required SceneObject[] LeaderSkillInfo { get; init; }

    /// <summary>The details of a hero. Hidden for gambits.</summary>
    [Set] public required SceneObject HeroInfo { get; init; }

    [Set] public required Label Display { get; init; }
    [Set] public required Label Level { get; init; }
    [Set] public required Label Attack { get; init; }
    [Set] public required Label Health { get; init; }
    [Set] public required SkillUi ActiveSkill { get; init; }
    [Set] public required SkillUi LeaderSkill { get; init; }

    public void Setup(BattleTeamHero hero)
    {
        var gambit = hero as BattleTeamGambit;
        HeroCard.Object.Active = HeroInfo.Active = gambit is null;
        RelicCard.Object.Active = gambit is not null;
        Display.Text = hero.Display;
        ShowSkill(ActiveSkill, hero, hero.ActiveSkill?.Skill);
        var showsLeader = gambit is null && (hero.IsLeader || hero.IsHelper) && hero.ConfigHero is { LeaderSkill.HideInUi: not true };
        foreach (var part in LeaderSkillInfo) part.Active = showsLeader;
        Object.Rect.SetSize(Axis.Vertical, showsLeader ? FullHeight : Height);
        if (showsLeader) ShowSkill(LeaderSkill, hero, hero.ConfigHero!.LeaderSkill);

        if (gambit?.ProfileRelic is { } relic)
        {
            RelicCard.Setup(relic, RelicCard, showScrim: false);
            // Its numbers depend on the power of the relic.
            ActiveSkill.Object.NeedBelow<SkillUiDescription>(inactiveToo: true).Object.Need<Label>().Text = hero.ActiveSkill?.Description ?? "";
            Level.Text = "";
        }
        else if (hero.ProfileHero is { } profileHero)
        {
            HeroCard.Setup(profileHero, HeroCard, showScrim: false, showSkin: true);
            Level.Text = Util.Format("{0} {1}", $"{LEVEL}", profileHero.LevelDisplay);
            Attack.Text = Util.Format("{0:N0}", hero.AttackPoints);
            Health.Text = Util.Format("{0:N0}", hero.HealthPoints);
        }
    }

    /// <summary>The texts have the numbers of this hero.</summary>
    private void ShowSkill(SkillUi view, BattleTeamHero hero, Skill? skill)
    {
        view.Object.Active = skill is { HideInUi: not true };
        using (ConfigManager.Data.SharedExpressionContext.Push(hero)) view.Setup(skill, this);
    }
}
