using QV.Config;
using QV.Profile;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// The stats of a team: health, power, recovery, and the attack of each affinity. When they change, the numbers count up or down. Each part can be
/// left out.
/// </summary>
public sealed class TeamStats : Component, IUpdate, IStaticLocalizer
{
    private const float CountSeconds = 0.2f;

    private static readonly LocalizedString TEAM_STATS_TOTAL_HP_FORMAT = LocalizedString.Create("TEAM_STATS_TOTAL_HP_FORMAT", "HP {0:N0}");

    /// <summary>Health stands for recovery.</summary>
    private (AffinityOutlet Outlet, AffinityID Affinity)[] _outlets = [];

    private bool _hidePower;

    /// <summary>Health, power, and one value for each outlet.</summary>
    private double[]? _former, _current;

    private float _elapsed = CountSeconds;

    [Set] public Label? TeamHealthPoints { get; init; }
    [Set] public Label? TeamPower { get; init; }

    /// <summary>The team's name.</summary>
    [Set] public Label? TeamDisplay { get; init; }

    [Set] public AffinityOutlet? DarkOutlet { get; init; }
    [Set] public AffinityOutlet? EarthOutlet { get; init; }
    [Set] public AffinityOutlet? FireOutlet { get; init; }
    [Set] public AffinityOutlet? RecoveryOutlet { get; init; }
    [Set] public AffinityOutlet? LightOutlet { get; init; }
    [Set] public AffinityOutlet? WaterOutlet { get; init; }

    public void LoadWithTeam(Team team, Player player, List<Scroll>? scrolls, Profile.Hero? helper, bool hidePower = false)
    {
        LoadWithHeroes(team.GetEquippedHeroes(player.Heroes ?? []), helper, team.GetEquippedRelics(player.Relics ?? []), scrolls, team.DefenderTeam, hidePower);
        if (TeamDisplay.IsAlive()) TeamDisplay.Text = team.Display;
    }

    /// <summary>Returns the power of a team alone.</summary>
    public static double PowerOf(Team team, Player player)
    {
        if (!team.DefenderTeam) return team.ComputeTeamPower(player, scrollsList: null);
        var relics = team.GetEquippedRelics(player.Relics ?? []);
        return team.GetEquippedHeroes(player.Heroes ?? []).Sum(hero => hero.DefensivePower(relics));
    }

    /// <param name="hidePower">For a team that the player doesn't have yet.</param>
    /// <param name="defenderTeam">Whether its power is that in defence, where the helper, relics and scrolls don't count.</param>
    public void LoadWithHeroes(List<Profile.Hero> heroes, Profile.Hero? helper, List<Profile.Relic>? relics, List<Scroll>? scrolls,
        bool defenderTeam, bool hidePower)
    {
        List<Profile.Hero> all = helper is null ? heroes : [.. heroes, helper];
        var power = PowerOf(heroes, helper, relics, scrolls, defenderTeam);
        if (_current is null)
            foreach (var (outlet, affinity) in _outlets) outlet.Setup(affinity);
        // Counts on from the numbers that are shown.
        _former = _current is null ? null : [.. _current.Select((_, index) => NumberAt(index))];
        _hidePower = hidePower;
        _current =
        [
            all.Sum(static hero => hero.Health), power,
            .. _outlets.Select(part => (double)(part.Affinity == AffinityID.Health
                ? all.Sum(static hero => hero.Recovery)
                : all.Where(hero => hero.ConfigHero.AffinityId == part.Affinity).Sum(static hero => hero.Attack))),
        ];
        _elapsed = _former is null ? CountSeconds : 0;
        if (TeamDisplay.IsAlive()) TeamDisplay.Text = "";
        ShowNumbers();
    }

    public void Update()
    {
        if (_elapsed >= CountSeconds) return;
        _elapsed += Clock.Delta;
        ShowNumbers();
    }

    protected override void OnCreated()
    {
        (AffinityOutlet? Outlet, AffinityID Affinity)[] all =
        [
            (DarkOutlet, AffinityID.Dark), (EarthOutlet, AffinityID.Earth), (FireOutlet, AffinityID.Fire),
            (RecoveryOutlet, AffinityID.Health), (LightOutlet, AffinityID.Light), (WaterOutlet, AffinityID.Water),
        ];
        _outlets = [.. all.Where(static part => part.Outlet.IsAlive()).Select(static part => (part.Outlet!, part.Affinity))];
    }

    private static double PowerOf(List<Profile.Hero> heroes, Profile.Hero? helper, List<Profile.Relic>? relics, List<Scroll>? scrolls, bool defenderTeam) =>
        defenderTeam
            ? heroes.Sum(hero => hero.DefensivePower(relics ?? []))
            : heroes.Sum(static hero => hero.Power) + (helper?.Power ?? 0) + (relics?.Sum(static relic => (double)relic.DisplayPower) ?? 0)
                + (scrolls?.Sum(static scroll => (double)scroll.DisplayPower) ?? 0);

    private void ShowNumbers()
    {
        if (TeamHealthPoints.IsAlive()) TeamHealthPoints.Text = _hidePower ? "" : TEAM_STATS_TOTAL_HP_FORMAT.Format(NumberAt(0));
        if (TeamPower.IsAlive()) TeamPower.Text = _hidePower ? "" : LocalizedCardStrings.POWER_FORMAT.Format(NumberAt(1));
        for (var i = 0; i < _outlets.Length; i++) _outlets[i].Outlet.Attack.Text = Util.Format("{0:N0}", NumberAt(2 + i));
    }

    private double NumberAt(int index) => _elapsed >= CountSeconds ? _current![index] : double.Lerp(_former![index], _current![index], _elapsed / CountSeconds);
}
