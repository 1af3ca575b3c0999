namespace QV;

public sealed partial class BattleController
{
    /// <summary>Tells the views that the charge of the hero's active skill has changed. Nothing waits for them.</summary>
    public void UpdateSkillsCharge(BattleTeamHero hero)
    {
        if (hero.ActiveSkill is { } skill) StartRoutineFast(NotifyObservers(observer => observer.TeamHeroSkillChargeChanged(skill)));
    }
}
