using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>
/// Simulates a player who plays the whole campaign and spends everything on the best team. The player is an average one:
/// drops and defeats come exactly as often as expected, so that two journeys differ only if the content does.
/// </summary>
/// <param name="fits">Whether to play missions that are too easy or too hard at the strength at which they have the intended difficulty.</param>
internal sealed partial class Journey(Simulator simulator, int times, bool fits)
{
    private const int TeamSize = 5, SecondsPerTurn = 14, SecondsAround = 40, PointsOfPercent = 100;

    /// <summary>The first missions teach the game. Nobody should lose them.</summary>
    private const int Lessons = 5;

    private const double MostRepetitions = 6;

    private readonly Book _book = Book.Write();

    /// <summary>Fractions of items that expected drops have left, and of repetitions.</summary>
    private readonly Dictionary<string, double> _parts = [];

    private double _seconds, _stamina;

    private Data Data => _book.Data;
    private Player Player { get; set; } = null!;

    /// <summary>The intended share of victories at the first attempt.</summary>
    private (double Least, double Most) GoalOf(string mission, int place) =>
        place < Lessons ? (0.85, 1) : _book.Rules.Missions[mission].Waves.Exists(wave => wave.Type == MissionWaveType.Boss) ? (0.4, 0.6) : (0.6, 0.85);

    public IEnumerable<string> Play()
    {
        Data.Context = new Calendar(this);
        Data.Setup();
        Player = _book.Rules.NewPlayer;
        Player.Setup(Data);

        yield return $"{"mission",-22} {"level",5} {"strength",8} {"first try",9} {"turns",5} {"team",5} {"rank",4} {"gold",7} {"gems",5} {"hours",5} {"stamina",7}  lost to";
        var (previous, outside) = ("", new List<string>());
        foreach (var (place, id) in Campaign.Regions.SelectMany(region => Data.RegionMissionIdsLookup[region].MissionIds).Index())
        {
            var mission = Data.Missions[id];
            _bought.Clear();
            Shop();
            var team = ChooseTeam(mission);
            var (least, most) = GoalOf(id, place);
            var enemy = _book.Rules.Missions[id].Waves[0].Enemies[0];
            var strength = enemy.Level + EnemyVariant.Parse(enemy.EnemyId).Shift;
            var (shift, results) = (0, simulator.Play(id, team, times));
            if (fits && (results.WinRate() < least || results.WinRate() > most))
            {
                shift = simulator.FindLevelShift(id, team, (least + most) / 2, times, -strength / 2 - 1, strength / 2 + 4);
                results = simulator.Play(id, team, times, shift);
            }
            var (rate, turns) = (results.WinRate(), (int)Math.Round(results.Average(result => result.Turns)));
            // After a defeat, the player repeats the previous mission for its rewards, and tries again.
            for (var repetitions = Whole("repetitions", Math.Min(MostRepetitions, 1 / Math.Max(rate, 0.01) - 1)); repetitions > 0; repetitions--)
            {
                Spend(mission, turns);
                if (previous != "") Win(Data.Missions[previous], turns);
            }
            Win(mission, turns);
            foreach (var reward in _book.Rules.Missions[id].FirstVictory) Grant(reward);
            previous = id;
            var verdict = rate < least ? "too hard" : rate > most ? "too easy" : place < Lessons ? "lesson" : "";
            if (verdict.StartsWith("too", StringComparison.Ordinal)) outside.Add($"{id} ({rate:0%}, {verdict})");
            yield return $"{id,-22} {enemy.Level,5} {strength + shift,8} {rate,9:0%} {results.Average(result => result.Turns),5:0.0} {team.Heroes.Average(hero => hero.Level),5:0.0} {Rank,4} "
                + $"{Amount(Currencies.Gold),7} {Amount(Currencies.Gems),5} {_seconds / 3600,5:0.0} {_stamina,7:0}  {results.Where(result => !result.IsWon).GroupBy(result => result.Enemy).MaxBy(group => group.Count())?.Key} {verdict}{(_bought.Count > 0 ? $"  bought {string.Join(", ", _bought.GroupBy(offer => offer).Select(offer => $"{offer.Count()} {offer.Key}"))}" : "")}";
        }
        yield return "";
        yield return $"Missions should be won in 60 to 85 % of first attempts, bosses in 40 to 60 %. The first {Lessons} missions teach the game, and are easier.";
        yield return outside.Count == 0 ? "All missions are within these limits." : $"Outside: {string.Join(", ", outside)}";
    }

    private int Rank => Data.PlayerLevelCurve.FindLastIndex(rank => rank.Xp <= Amount(Currencies.Experience)) + 1;

    /// <summary>
    /// Spends everything on the most promising hero of each affinity. Then takes the heroes who are the strongest now, the
    /// newest gear, and the best helper.
    /// </summary>
    private SimulatedTeam ChooseTeam(Mission mission)
    {
        var groups = Player.Heroes!.Values.GroupBy(hero => hero.ConfigHero.AffinityId).ToList();
        var promising = groups.ConvertAll(group => group.MaxBy(hero => (hero.AttackMax, hero.Level))!);
        foreach (var hero in promising) Evolve(hero);
        while (promising.OrderBy(hero => hero.Level).Any(PowerUp)) { }
        var team = groups.ConvertAll(group => group.MaxBy(hero => hero.Attack)!).OrderByDescending(hero => hero.Attack).Take(TeamSize).ToList();
        return new([.. team.Select(hero => new SimulatedHero(hero.ConfigHeroId, hero.Level + 1))])
        {
            Relics = [.. Player.Relics!.Values.Select(relic => relic.ConfigRelicId).Distinct().TakeLast(Data.PlayerLevelCurve[Rank - 1].MaxRelicsPerTeam)],
            Helper = mission.SoloMission ? null : FindHelper(),
        };
    }

    private SimulatedHero FindHelper()
    {
        var leaders = _book.Rules.Bots.Select(bot => bot.Heroes![bot.LeaderHeroId!]).OrderBy(leader => leader.Level).ToList();
        var level = Player.Heroes!.Values.Max(hero => hero.Level) + _book.Rules.HelperLevelLead;
        var best = leaders.FindLast(leader => leader.Level <= level) ?? leaders[0];
        return new(best.ConfigHeroId, best.Level + 1);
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
            if (Whole(drop.Reward.Id, drop.Reward.Amount * drop.Percent / (double)PointsOfPercent) is > 0 and var amount) Grant(new(drop.Reward.Id, drop.Reward.Type, amount));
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
