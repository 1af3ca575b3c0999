using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The stats of a team: health, power, and the attack of each affinity.</summary>
public sealed class TeamStats : Component
{
    private static readonly LocalizedString TEAM_STATS_TOTAL_HP_FORMAT = LocalizedString.Create("TEAM_STATS_TOTAL_HP_FORMAT", "HP {0:N0}");

    /// <summary>In the order of the labels.</summary>
    private static readonly AffinityID[] Columns = [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark, AffinityID.Health];

    [Set] public required Label TeamHealthPoints { get; init; }
    [Set] public required Label TeamPower { get; init; }

    /// <summary>The attack by affinity, and the healing by hearts.</summary>
    [Set] public required List<Label> Numbers { get; init; }

    public void LoadWithTeam(Team team, Player player, List<Scroll>? scrolls, Profile.Hero? helper, bool hidePower = false) =>
        LoadWithHeroes(team.GetEquippedHeroes(player.Heroes ?? []), helper, team.GetEquippedRelics(player.Relics ?? []), scrolls, team.DefenderTeam, hidePower);

    /// <param name="defenderTeam">Whether its power is that in defence, where the helper, relics and scrolls don't count.</param>
    public void LoadWithHeroes(List<Profile.Hero> heroes, Profile.Hero? helper, List<Profile.Relic>? relics, List<Scroll>? scrolls, bool defenderTeam, bool hidePower)
    {
        List<Profile.Hero> all = helper is null ? heroes : [.. heroes, helper];
        var power = defenderTeam
            ? heroes.Sum(hero => hero.DefensivePower(relics ?? []))
            : all.Sum(static hero => hero.Power) + (relics?.Sum(static relic => (double)relic.DisplayPower) ?? 0) + (scrolls?.Sum(static scroll => (double)scroll.DisplayPower) ?? 0);
        TeamHealthPoints.Text = TEAM_STATS_TOTAL_HP_FORMAT.Format(all.Sum(static hero => hero.Health));
        TeamPower.Text = hidePower ? "" : LocalizedCardStrings.POWER_FORMAT.Format(power);
        foreach (var (label, affinity) in Numbers.Zip(Columns))
            label.Text = Util.Format("{0:N0}", affinity == AffinityID.Health ? all.Sum(static hero => hero.Recovery) : all.Where(hero => hero.ConfigHero.AffinityId == affinity).Sum(static hero => hero.Attack));
    }
}
