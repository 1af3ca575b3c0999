using System.Collections;
using Vantorial.Engine;

namespace QV;

/// <summary>The row of hero cards.</summary>
public sealed partial class BattleTeamView : Component
{
    /// <summary>The camera that sees the cards.</summary>
    [Set] public Camera? TeamCamera { get; set; }

    public TeamHealthBar? HealthBar { get; private set; }

    /// <summary>The hero's card, or null.</summary>
    public BattleTeamHeroView? GetTeamHeroView(BattleTeamHero? hero) => null;

    /// <summary>Shows on the hero's card what the matches have made of its attack.</summary>
    public IEnumerator DisplayHeroMultiplierChange(BattleTeamHero hero) => RoutineUtil.Nothing();

    /// <summary>The card of the leader, or null.</summary>
    public BattleTeamHeroView? GetLeaderView(bool fallbackToAny = false) => null;

    public void CreateSkillFX(BattleHeroSkill skill) { }

    public void RetireSkillFX(BattleHeroSkill skill) { }
}
