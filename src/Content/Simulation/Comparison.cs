using QV.Config;

namespace QV.Content;

/// <summary>
/// Compares heroes of one rarity, or gear. Each joins the same team of stand-ins, which have the average stats of that
/// rarity, a plain attack and no other skills. The enemies are of several regions, at the level at which the stand-ins
/// alone win half of the battles. "Missed" is what a team of the five real heroes loses if a stand-in replaces one.
/// </summary>
internal sealed class Comparison : IDisposable
{
    private const int Regions = 5, Level = 25, HighestLevel = 100, CalibrationBattles = 50, PointsOfPercent = 100;

    /// <summary>The largest difference to the middle, in points of percent, that counts as fair.</summary>
    private const int Fair = 12;

    private static readonly AffinityID[] Affinities = [AffinityID.Fire, AffinityID.Earth, AffinityID.Water, AffinityID.Light, AffinityID.Dark];

    private readonly Simulator _simulator;
    private readonly Book _book = Write();
    private readonly int _times;
    private readonly List<string> _missions;

    /// <param name="times">The battles against each opponent.</param>
    public Comparison(SimulatedPlayer simulated, int threads, int times)
    {
        (_simulator, _times) = (new(Write, simulated, threads), times);
        // The last two missions of a region: its usual enemies, and its boss.
        _missions = [.. Campaign.Regions.Take(Regions).SelectMany(region => _book.Data.RegionMissionIdsLookup[region].MissionIds.TakeLast(2))];
    }

    public void Dispose() => _simulator.Dispose();

    /// <param name="only">The number of stars; 0 for all.</param>
    public IEnumerable<string> Heroes(int only)
    {
        foreach (var stars in Rarities(_book.Data).Where(stars => only == 0 || stars == only))
        {
            var team = StandIns(stars);
            var opponents = Calibrate(team);
            var rows = new List<(string Id, double Rate, double Leading, double Missed, double Damage, double Healing)>();
            var cast = Affinities.Select(affinity => Cast(_book.Data, stars).First(hero => hero.AffinityId == affinity))
                .Select(hero => new SimulatedHero(hero.HeroId!, Level)).ToList();
            var strong = Calibrate(new(cast));
            var full = Play(new(cast), strong).WinRate();
            foreach (var hero in Cast(_book.Data, stars))
            {
                var place = Array.IndexOf(Affinities, hero.AffinityId);
                var simulated = new SimulatedHero(hero.HeroId!, Level);
                var joined = team with { Heroes = [.. team.Heroes.Select((other, index) => index == place ? simulated : other)] };
                var leading = team with { Heroes = [simulated, .. team.Heroes.Where((_, index) => index != place)] };
                if (place == 0) joined = joined with { Heroes = [.. joined.Heroes.Skip(1), simulated] };
                var results = Play(joined, opponents);
                var without = Play(new([.. cast.Select((other, index) => index == place ? team.Heroes[place] : other)]), strong).WinRate();
                rows.Add((hero.HeroId!, results.WinRate(), Play(leading, opponents).WinRate(), full - without,
                    Share(results, hero.HeroId!, result => result.Damage), Share(results, hero.HeroId!, result => result.Healing)));
            }
            var middle = Median(rows.Select(row => (row.Rate + row.Leading) / 2));
            yield return $"{stars} stars: {middle:0%} in the middle, {Play(team, opponents).WinRate():0%} for stand-ins alone";
            yield return $"  {"hero",-24} {"joins",6} {"leads",6} {"missed",6} {"damage",7} {"healing",8}";
            foreach (var (id, rate, leading, missed, damage, healing) in rows.OrderByDescending(row => row.Rate + row.Leading))
            {
                var note = Math.Abs((rate + leading) / 2 - middle) * PointsOfPercent > Fair ? "  outside" : "";
                yield return $"  {id,-24} {rate,6:0%} {leading,6:0%} {missed * PointsOfPercent,6:+0;-0} {damage,7:0%} {healing,8:0%}{note}";
            }
        }
    }

    public IEnumerable<string> Gear()
    {
        const int stars = 2;
        var team = StandIns(stars);
        var opponents = Calibrate(team);
        var plain = Play(team, opponents);
        yield return $"gear in a team of {stars} stars, which wins {plain.WinRate():0%} without it in {plain.Average(result => result.Turns):0.0} turns";
        foreach (var (id, relic) in _book.Data.Relics)
            if (relic.SkillIds.Count > 0)
            {
                var situations = _book.Data.GearSituations[relic.GearSituationId].SituationIds;
                yield return Row(id, team with { Relics = [id], RelicLevel = Level / 2, Situations = situations });
            }
        foreach (var id in _book.Data.Scrolls.Keys) yield return Row(id, team with { Scrolls = [id] });

        string Row(string id, SimulatedTeam equipped)
        {
            var results = Play(equipped, opponents);
            var points = (results.WinRate() - plain.WinRate()) * PointsOfPercent;
            return $"  {id,-24} {points,4:+0;-0} points, {results.Average(result => result.Turns),4:0.0} turns";
        }
    }

    /// <summary>Returns the missions with the shift of their level at which the team wins half of them.</summary>
    private List<(string Mission, int Shift)> Calibrate(SimulatedTeam team) =>
        _missions.ConvertAll(mission =>
        {
            var level = _book.Rules.Missions[mission].Waves[0].Enemies[0].Level;
            return (mission, _simulator.FindLevelShift(mission, [team], 0.5, CalibrationBattles, -level, HighestLevel - level));
        });

    private TrialResult[] Play(SimulatedTeam team, List<(string Mission, int Shift)> opponents) =>
        _simulator.Play([.. opponents.SelectMany(opponent =>
            Enumerable.Range(1, _times).Select(seed => new Trial(opponent.Mission, team, seed, opponent.Shift)))]);

    private static double Share(TrialResult[] results, string hero, Func<TrialResult, IReadOnlyDictionary<string, double>> amounts) =>
        results.Sum(result => amounts(result).GetValueOrDefault(hero)) / Math.Max(1, results.Sum(result => amounts(result).Values.Sum()));

    private static double Median(IEnumerable<double> values)
    {
        var sorted = values.Order().ToList();
        return (sorted[(sorted.Count - 1) / 2] + sorted[sorted.Count / 2]) / 2;
    }

    // --- Stand-ins

    private static SimulatedTeam StandIns(int stars) => new([.. Affinities.Select(affinity => new SimulatedHero(IdOf(stars, affinity), Level))]);

    private static int StrikeOf(int stars) => 4 + 3 * stars;

    private static string IdOf(int stars, AffinityID affinity) => $"stand_in_{stars}_{affinity}";

    private static List<int> Rarities(Data data) => [.. data.Heroes.Values.Where(IsFirstForm).Select(hero => hero.RarityId).Distinct().Order()];

    private static List<Hero> Cast(Data data, int stars) =>
        [.. data.Heroes.Values.Where(hero => IsFirstForm(hero) && hero.RarityId == stars && !hero.HeroId!.StartsWith("stand_in", StringComparison.Ordinal))];

    /// <summary>Evolved forms have the skills of the first form, and equal factors for their stats.</summary>
    private static bool IsFirstForm(Hero hero) => !hero.HideInUi && hero.AwakeningAlternateHeroIds.Count == 0;

    private static Book Write()
    {
        var book = Book.Write();
        var data = book.Data;
        foreach (var stars in Rarities(data))
        {
            var cast = Cast(data, stars);
            var skill = $"stand_in_{stars}";
            data.Skills[skill] = Members.Complete(new Skill
            {
                IconAssetId = data.Skills[cast[0].ActiveSkillId].IconAssetId, Types = [SkillTypeIds.Strike],
                SkillTriggers = Shorthand.Triggers("HeroTap, ChargePercentGreaterEqual(1)"),
                SkillEffects = [Effects.Strike($"{StrikeOf(stars)}")], Initializers = [Shorthand.Effect("SetHeroStat(CPG, value=1 / 12)")],
            });
            foreach (var affinity in Affinities)
            {
                var id = IdOf(stars, affinity);
                var like = cast.First(hero => hero.AffinityId == affinity);
                data.HeroAssets[id] = data.HeroAssets[like.HeroId!];
                data.Assets[id] = data.Assets[like.HeroId!];
                data.Heroes[id] = Members.Complete(new Hero
                {
                    HeroId = id, AffinityId = affinity, RarityId = stars, HeroLevelCurveId = like.HeroLevelCurveId, AwakeningCurveId = like.AwakeningCurveId,
                    HeroPvpTypeId = like.HeroPvpTypeId, GenerationId = like.GenerationId, SellCurrencyId = like.SellCurrencyId,
                    LeaderSkillId = data.Heroes.Values.First().LeaderSkillId, ActiveSkillId = skill,
                    AttackBase = Mean(hero => hero.AttackBase), HealthBase = Mean(hero => hero.HealthBase), RecoveryBase = Mean(hero => hero.RecoveryBase),
                    AttackGrowth = cast.Average(hero => hero.AttackGrowth), HealthGrowth = cast.Average(hero => hero.HealthGrowth),
                    RecoveryGrowth = cast.Average(hero => hero.RecoveryGrowth),
                });
            }

            int Mean(Func<Hero, int> stat) => (int)cast.Average(stat);
        }
        return book;
    }
}
