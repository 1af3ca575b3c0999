using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>The stats of a team: health, power, recovery, and the attack of each affinity.</summary>
public sealed class TeamStats : Component, IStaticLocalizer
{
    private static readonly LocalizedString TEAM_STATS_TOTAL_HP_FORMAT = LocalizedString.Create("TEAM_STATS_TOTAL_HP_FORMAT", "HP {0:N0}");

    [Set] public required Label TeamHealthPoints { get; init; }
    [Set] public required Label TeamPower { get; init; }
    [Set] public required AffinityOutlet DarkOutlet { get; init; }
    [Set] public required AffinityOutlet EarthOutlet { get; init; }
    [Set] public required AffinityOutlet FireOutlet { get; init; }
    [Set] public required AffinityOutlet RecoveryOutlet { get; init; }
    [Set] public required AffinityOutlet LightOutlet { get; init; }
    [Set] public required AffinityOutlet WaterOutlet { get; init; }

    public void LoadWithTeam(Team team, Player player, List<Scroll>? scrolls, Profile.Hero? helper, bool hidePower = false) =>
        LoadWithHeroes(team.GetEquippedHeroes(player.Heroes ?? []), helper, team.GetEquippedRelics(player.Relics ?? []), scrolls, team.DefenderTeam, hidePower);

    /// <param name="hidePower">For a team that the player doesn't have yet.</param>
    /// <param name="defenderTeam">Whether its power is that in defence, where the helper, relics and scrolls don't count.</param>
    public void LoadWithHeroes(List<Profile.Hero> heroes, Profile.Hero? helper, List<Profile.Relic>? relics, List<Scroll>? scrolls, bool defenderTeam, bool hidePower)
    {
        List<Profile.Hero> all = helper is null ? heroes : [.. heroes, helper];
        var power = defenderTeam
            ? heroes.Sum(hero => hero.DefensivePower(relics ?? []))
            : all.Sum(static hero => hero.Power) + (relics?.Sum(static relic => (double)relic.DisplayPower) ?? 0) + (scrolls?.Sum(static scroll => (double)scroll.DisplayPower) ?? 0);
        TeamHealthPoints.Text = hidePower ? "" : TEAM_STATS_TOTAL_HP_FORMAT.Format(all.Sum(static hero => hero.Health));
        TeamPower.Text = hidePower ? "" : LocalizedCardStrings.POWER_FORMAT.Format(power);
        DarkOutlet.Show(AffinityID.Dark, AttackOf(AffinityID.Dark));
        EarthOutlet.Show(AffinityID.Earth, AttackOf(AffinityID.Earth));
        FireOutlet.Show(AffinityID.Fire, AttackOf(AffinityID.Fire));
        RecoveryOutlet.Show(AffinityID.Health, all.Sum(static hero => hero.Recovery));
        LightOutlet.Show(AffinityID.Light, AttackOf(AffinityID.Light));
        WaterOutlet.Show(AffinityID.Water, AttackOf(AffinityID.Water));

        long AttackOf(AffinityID affinity) => all.Where(hero => hero.ConfigHero.AffinityId == affinity).Sum(static hero => hero.Attack);
    }
}
