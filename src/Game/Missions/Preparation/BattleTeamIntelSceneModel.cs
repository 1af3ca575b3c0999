using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>A team's strength, and the heroes that benefit from its leaders, relics and scrolls.</summary>
public class BattleTeamIntelSceneModel(Player player, Team team) : SceneModel
{
    public Player Player => player;
    public Team Team => team;

    /// <summary>The ally's hero, who counts as a team member.</summary>
    public Profile.Hero? Helper { get; init; }

    public List<Scroll> Scrolls { get; init; } = [];
    public bool ShowScrollsSection { get; init; }

    /// <summary>The skills of the opponent, and who in the team counters them. Empty if there is no single opponent.</summary>
    public IReadOnlyList<EnemySkill> EnemySkills { get; init; } = [];

    /// <summary>If set, only gear that has an effect there is listed.</summary>
    public ISituationProvider? SituationProvider { get; init; }

    public override Scene Scene => Scene.BattleTeamIntel;
    public override string Title => $"{LocalizedCardStrings.TEAM_INTEL}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override string NavigationBarContext => "BATTLE_TEAM_INTEL";
}
