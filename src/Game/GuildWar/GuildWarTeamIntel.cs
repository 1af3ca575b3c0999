using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>Lists the strength of the attacking team, and the effects of its leader, relics and scrolls.</summary>
public sealed class GuildWarTeamIntel : Component
{
    private const string Row = "team/buffed", Note = "team/note";

    [Set] public required TeamStats Stats { get; init; }

    // The parents of the rows.
    [Set] public required SceneObject Leaders { get; init; }
    [Set] public required SceneObject Relics { get; init; }
    [Set] public required SceneObject Scrolls { get; init; }

    public void Setup(Team team, List<Scroll> scrolls, ISituationProvider situation)
    {
        var player = ProfileManager.Player;
        var heroes = team.GetEquippedHeroes(player.Heroes ?? []);
        List<Profile.Hero> leaders = team.GetLeaderHero(player.Heroes ?? []) is { } leader ? [leader] : [];
        var relics = team.GetEquippedRelics(player.Relics ?? []).FindAll(relic => relic.ConfigRelic.AppliesTo(situation));
        Stats.LoadWithTeam(team, player, scrolls, helper: null);
        Fill(Leaders, leaders, (row, hero) => row.Setup(hero, heroes), BattleTeamIntelSceneController.TEAM_INTEL_NO_LEADER);
        Fill(Relics, relics, (row, relic) => row.Setup(relic, heroes), BattleTeamIntelSceneController.NoteWithoutRelics(team));
        Fill(Scrolls, scrolls, (row, scroll) => row.Setup(scroll, heroes), BattleTeamIntelSceneController.TEAM_INTEL_NO_SCROLL);
    }

    /// <summary>Replaces the rows of a section.</summary>
    /// <param name="note">Shown if there are none.</param>
    internal static void Fill<T>(SceneObject parent, List<T> items, Action<TeamBuffedView, T> setup, LocalizedString note)
    {
        foreach (var old in parent.Children.ToArray()) old.Destroy();
        foreach (var item in items) setup(parent.Make(Row).Need<TeamBuffedView>(), item);
        if (items.Count == 0) parent.Make(Note).NeedBelow<Label>().Text = $"{note}";
    }
}
