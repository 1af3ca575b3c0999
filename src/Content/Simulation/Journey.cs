using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>
/// Simulates a player who plays the whole campaign and spends everything on the best team. Drops and defeats come exactly as
/// often as expected, so that two journeys differ only if the content or the habits do.
/// </summary>
/// <param name="times">How often each mission is simulated.</param>
internal sealed partial class Journey(Simulator simulator, Habits habits, int times)
{
    private const int TeamSize = 5, Helpers = 4, SecondsPerTurn = 14, SecondsAround = 40, SecondsPerHour = 3600, PointsOfPercent = 100;

    /// <summary>The first missions teach the game. Players who power up their heroes should rarely lose them.</summary>
    public const int Lessons = 9;

    /// <summary>The defeats after which the simulation lets the player pass.</summary>
    public const double MostRepetitions = 6;

    private readonly Book _book = Book.Write();

    /// <summary>Fractions of items that expected drops have left, and of repetitions.</summary>
    private readonly Dictionary<string, double> _parts = [];

    private double _seconds, _stamina;

    private Data Data => _book.Data;
    private Player Player { get; set; } = null!;

    /// <summary>The intended share of victories at the first attempt.</summary>
    private (double Least, double Most) GoalOf(string mission, int place) =>
        place < Lessons ? (0.85, 1) : _book.Rules.Missions[mission].Waves.Exists(wave => wave.Type == MissionWaveType.Boss) ? (0.4, 0.6) : (0.6, 0.85);

    public IEnumerable<JourneyStop> Play()
    {
        Data.Context = new Calendar(this);
        Data.Setup();
        Player = _book.Rules.NewPlayer;
        Player.Setup(Data);

        var previous = "";
        foreach (var (place, id) in Campaign.Regions.SelectMany(region => Data.RegionMissionIdsLookup[region].MissionIds).Index())
        {
            var mission = Data.Missions[id];
            _bought.Clear();
            BeginDay();
            Shop();
            var team = ChooseTeam(mission, trains: habits.PowersUpBelow >= 1);
            var enemy = _book.Rules.Missions[id].Waves[0].Enemies[0];
            var strength = enemy.Level + EnemyVariant.Parse(enemy.EnemyId).Shift;
            var results = simulator.Play(id, team, times);
            var (rate, turns) = (results.WinRate(), (int)Math.Round(results.Average(result => result.Turns)));
            var defeats = CountDefeats(mission, rate);
            // After a defeat, the player repeats the previous mission for its rewards, and tries again.
            for (var repetitions = Whole("repetitions", defeats); repetitions > 0; repetitions--)
            {
                Spend(mission, turns);
                if (previous != "") Win(Data.Missions[previous], turns);
            }
            Win(mission, turns);
            foreach (var reward in _book.Rules.Missions[id].FirstVictory) Grant(reward);
            _won.Add(id);
            previous = id;
            yield return new(id, mission.ParentId, enemy.Level, strength, rate, defeats)
            {
                Teams = team, Goal = GoalOf(id, place),
                Turns = results.Average(result => result.Turns), TeamLevel = team[0].Heroes.Average(hero => hero.Level), Rank = Rank,
                Gold = Amount(Currencies.Gold), Gems = Amount(Currencies.Gems), Cordials = Data.ExperiencePotions.Keys.Sum(Amount),
                Hours = _seconds / SecondsPerHour, Day = (Today - FirstDay).Days + 1, Stamina = _stamina,
                LostTo = results.Where(result => !result.IsWon).GroupBy(result => result.Enemy).MaxBy(group => group.Count())?.Key ?? "",
                Bought = [.. _bought],
            };
        }
    }

    /// <summary>Returns the expected number of defeats before the first victory. Careless players only power up their heroes after a defeat.</summary>
    private double CountDefeats(Mission mission, double firstRate)
    {
        if (firstRate == 1) return 0;
        var powersUpNow = habits.PowersUpBelow < 1 && firstRate < habits.PowersUpBelow;
        var laterRate = powersUpNow ? simulator.Play(mission.MissionId, ChooseTeam(mission, trains: true), times).WinRate() : firstRate;
        return Math.Min(MostRepetitions, (1 - firstRate) / Math.Max(laterRate, 0.01));
    }

    private int Rank => Data.PlayerLevelCurve.FindLastIndex(rank => rank.Xp <= Amount(Currencies.Experience)) + 1;

    /// <summary>
    /// Spends everything on the most promising hero of each affinity. Then takes the heroes who are the strongest now, the
    /// newest gear, and one of the best helpers.
    /// </summary>
    /// <param name="trains">Whether the player evolves heroes and powers them up first.</param>
    /// <returns>The team, with each of the helpers.</returns>
    private SimulatedTeam[] ChooseTeam(Mission mission, bool trains)
    {
        var groups = Player.Heroes!.Values.GroupBy(hero => hero.ConfigHero.AffinityId).ToList();
        if (trains)
        {
            var promising = groups.ConvertAll(group => group.MaxBy(hero => (hero.AttackMax, hero.Level))!);
            foreach (var hero in promising) Evolve(hero);
            while (promising.OrderBy(hero => hero.Level).Any(PowerUp)) { }
        }
        var team = groups.ConvertAll(group => group.MaxBy(hero => hero.Attack)!).OrderByDescending(hero => hero.Attack).Take(TeamSize).ToList();
        var alone = new SimulatedTeam([.. team.Select(static hero => new SimulatedHero(hero.ConfigHeroId, hero.Level + 1))])
        {
            Relics = [.. Player.Relics!.Values.Select(static relic => relic.ConfigRelicId).Distinct()
                .TakeLast(Data.PlayerLevelCurve[Rank - 1].MaxRelicsPerTeam)],
        };
        return mission.SoloMission ? [alone] : [.. FindHelpers().Select(helper => alone with { Helper = helper })];
    }

    /// <summary>The strongest strangers who may help. Which of them are there is different each time.</summary>
    private IEnumerable<SimulatedHero> FindHelpers()
    {
        var level = Player.Heroes!.Values.Max(static hero => hero.Level) + _book.Rules.HelperLevelLead;
        return _book.Rules.Bots.Select(static bot => bot.Heroes![bot.LeaderHeroId!]).OrderBy(leader => leader.Level > level)
            .ThenBy(leader => Math.Abs(level - leader.Level))
            .Take(Helpers).Select(static leader => new SimulatedHero(leader.ConfigHeroId, leader.Level + 1));
    }

    private bool PowerUp(Profile.Hero hero)
    {
        var potion = Currencies.PotionOf(hero.ConfigHero.AffinityId);
        if (Amount(potion) == 0 || hero.Level >= hero.ConfigHero.LevelMax) return false;
        var gain = PowerupStats.ForHero(hero, [potion], [], Data);
        if (Amount(Currencies.Gold) < gain.GoldAmount) return false;
        (hero.Xp, hero.Level) = (gain.Xp, gain.Level);
        Add(potion, -1);
        Add(Currencies.Gold, -gain.GoldAmount);
        return true;
    }

    private void Evolve(Profile.Hero hero)
    {
        if (Data.HeroEvolutionRecipes.GetValueOrDefault(hero.ConfigHeroId) is not [{ CraftingRecipeId: { } id }, ..]) return;
        var recipe = Data.CraftingRecipes[id];
        var prices = recipe.IngredientIds.Zip(recipe.IngredientAmounts).Where(price => price.First != hero.ConfigHeroId).ToList();
        if (prices.Exists(price => Amount(price.First) < price.Second)) return;
        foreach (var (what, amount) in prices) Add(what, -amount);
        hero.ConfigHeroId = recipe.PrimaryResultId!;
        hero.Setup(Data, Player);
    }

    private void Spend(Mission mission, int turns)
    {
        _stamina += mission.CurrencyCost;
        _seconds += turns * SecondsPerTurn + SecondsAround;
    }

    private void Win(Mission mission, int turns)
    {
        Spend(mission, turns);
        var rules = _book.Rules.Missions[mission.MissionId];
        Add(Currencies.Gold, rules.Gold);
        Add(Currencies.Experience, mission.PlayerXpGained);
        foreach (var drop in rules.Drops)
            if (Whole(drop.Reward.Id, drop.Reward.Amount * drop.Percent / (double)PointsOfPercent) is > 0 and var amount)
                Grant(new(drop.Reward.Id, drop.Reward.Type, amount));
    }

    /// <summary>Adds an expected amount to what is left of earlier ones, and returns the whole part.</summary>
    private int Whole(string id, double expected)
    {
        var sum = _parts.GetValueOrDefault(id) + expected;
        _parts[id] = sum - Math.Floor(sum);
        return (int)sum;
    }

    private void Grant(Reward reward)
    {
        if (reward.Type == LootItemType.Hero)
        {
            var hero = new Profile.Hero($"{reward.Id}_{Player.Heroes!.Count}", reward.Id, 0, 0, DateTimeUTC.Epoc, 0);
            hero.Setup(Data, Player);
            Player.Heroes[hero.HeroId] = hero;
        }
        else if (reward.Type == LootItemType.Relic) Player.Relics![reward.Id] = new(reward.Id, reward.Id, 0, 0, DateTimeUTC.Epoc);
        else Add(reward.Id, reward.Amount);
    }

    private long Amount(string item) => Player.Currencies?.GetValueOrDefault(item)?.Amount ?? 0;

    /// <summary>Adds an amount of a currency. Other items are counted in the same way.</summary>
    private void Add(string item, long amount)
    {
        var balances = Player.Currencies ??= [];
        if (!balances.TryGetValue(item, out var balance)) balances[item] = balance = new(item, 0, 0, int.MaxValue);
        balance.Amount += amount;
    }
}
