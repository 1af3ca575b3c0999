using QV.Config;
using QV.Profile;

namespace QV;

/// <summary>What a team brings into a battle: its strength, and whom its leaders, relics and scrolls help.</summary>
public sealed class BattleTeamIntelSceneModel(Player player, Team team) : SceneModel
{
    public Player Player => player;
    public Team Team => team;

    /// <summary>The hero of an ally, who counts as one of the team.</summary>
    public Profile.Hero? Helper { get; init; }

    public List<Scroll> Scrolls { get; init; } = [];
    public bool ShowScrollsSection { get; init; }

    /// <summary>If there is one, only gear that is of use there is listed.</summary>
    public ISituationProvider? SituationProvider { get; init; }

    public override Scene Scene => Scene.BattleTeamIntel;
    public override string Title => $"{LocalizedCardStrings.TEAM_INTEL}";
    public override BackgroundLayout BackgroundLayout => BackgroundLayout.CircleDarkTileLayout();
    public override ChromeLayout ChromeLayout => ChromeLayout.NavigationBar;
    public override NavigationBarLayout NavigationBarLayout => NavigationBarLayout.TitleOnly;
    public override string NavigationBarContext => "BATTLE_TEAM_INTEL";
}
