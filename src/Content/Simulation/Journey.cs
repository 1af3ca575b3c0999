using QV.Config;
using QV.Profile;

namespace QV.Content;

/// <summary>Simulates a player who plays the whole campaign and spends everything on the best team, and prints the results.</summary>
/// <param name="fits">Whether to search the enemy level at which each mission has the intended difficulty.</param>
internal sealed class Journey(Book book, SimulatedPlayer simulated, bool fits)
{
    /// <summary>The intended chance to win a mission, or one with a boss, at the first attempt.</summary>
    private const double Goal = 0.72, BossGoal = 0.5;

    private const int Samples = 24, MostAttempts = 12, TeamSize = 5, SecondsPerTurn = 14, SecondsAround = 40, PointsOfPercent = 100;

    private readonly Random _luck = new(1);
    private double _seconds, _stamina;
    private int _seed = 1;

    private Data Data => book.Data;
    private Player Player => MissionTrials.Player;

    public IEnumerable<string> Play()
    {
        using var trials = new MissionTrials(book, book.Rules.NewPlayer, simulated);
        yield return $"{"mission",-22} {"first try",9} {"turns",5} {"tries",5} {"team",6} {"rank",4} {"gold",8} {"gems",5} {"hours",5} {"stamina",7} {(fits ? "level" : "")}  lost to";
        var previous = "";
        foreach (var mission in Campaign.Regions.SelectMany(region => Data.RegionMissionIdsLookup[region].MissionIds).Select(id => Data.Missions[id]))
        {
            ChooseTeam();
            var first = Enumerable.Range(0, Samples).Select(_ => trials.Play(mission.MissionId, _seed++)).ToList();
            var (rate, attempts) = (first.Count(result => result.IsWon) / (double)Samples, 1);
            var level = fits ? $"{FindLevel(mission.MissionId, trials)}" : "";
            // After a defeat, the player repeats the previous mission for its rewards, and tries again.
            for (var result = first[0]; !result.IsWon && attempts < MostAttempts; result = trials.Play(mission.MissionId, _seed++), attempts++)
            {
                Spend(mission, result.Turns);
                if (previous != "") Win(Data.Missions[previous], result.Turns);
                ChooseTeam();
            }
            Win(mission, first[0].Turns);
            foreach (var reward in book.Rules.Missions[mission.MissionId].FirstVictory) Grant(reward);
            previous = mission.MissionId;
            yield return $"{mission.MissionId,-22} {rate * PointsOfPercent,8:0}% {first.Average(result => result.Turns),5:0.0} {attempts,5} {Team().Average(hero => hero.Level + 1),6:0.0} {Rank,4} "
                + $"{Amount(Currencies.Gold),8} {Amount(Currencies.Gems),5} {_seconds / 3600,5:0.0} {_stamina,7:0} {level}  {first.Where(result => !result.IsWon).GroupBy(result => result.Enemy).MaxBy(group => group.Count())?.Key}";
        }
    }

    /// <summary>Finds the enemy level at which this team wins with the intended chance, by bisection.</summary>
    private int FindLevel(string id, MissionTrials trials)
    {
        var rules = book.Rules.Missions[id];
        var own = rules.Waves.SelectMany(wave => wave.Enemies).Select(enemy => (Enemy: enemy, enemy.Level)).ToList();
        var (goal, now) = (rules.Waves.Exists(wave => wave.Type == MissionWaveType.Boss) ? BossGoal : Goal, own.Min(enemy => enemy.Level));
        var (easy, hard) = (1, 3 * now + 10);
        while (hard - easy > 1)
        {
            var level = (easy + hard) / 2;
            foreach (var (enemy, former) in own) enemy.Level = Math.Max(1, former - now + level);
            if (Enumerable.Range(0, Samples).Count(_ => trials.Play(id, _seed++).IsWon) >= goal * Samples) easy = level;
            else hard = level;
        }
        foreach (var (enemy, former) in own) enemy.Level = former;
        return easy;
    }

    private IEnumerable<Profile.Hero> Team() => Player.TeamGroups![0].Teams[0].HeroIds.Select(id => Player.Heroes!.GetValueOrDefault(id)).OfType<Profile.Hero>();

    private int Rank => Data.PlayerLevelCurve.FindLastIndex(rank => rank.Xp <= Amount(Currencies.Experience)) + 1;

    /// <summary>Sets the team to the five strongest heroes with different affinities, and spends all potions on them.</summary>
    private void ChooseTeam()
    {
        var team = Player.Heroes!.Values.GroupBy(hero => hero.ConfigHero.AffinityId).Select(group => group.MaxBy(hero => hero.AttackMax + hero.Level)!)
            .OrderByDescending(hero => hero.AttackMax).Take(TeamSize).ToList();
        Player.TeamGroups![0].Teams[0].HeroIds = [.. team.Select(hero => hero.HeroId)];
        for (var isDone = false; !isDone;)
        {
            isDone = true;
            foreach (var hero in team.OrderBy(hero => hero.Level))
            {
                var potion = Currencies.PotionOf(hero.ConfigHero.AffinityId);
                if (Amount(potion) == 0 || hero.Level >= hero.ConfigHero.LevelMax) continue;
                if (_seed < 30) Console.WriteLine($"{hero.ConfigHeroId} {hero.Level} {hero.ConfigHero.LevelMax} {potion} {Amount(potion)}");
                var gain = HeroPowerUp.Of(hero, [potion], [], Data);
                if (Amount(Currencies.Gold) < gain.Gold) continue;
                (hero.Xp, hero.Level) = (gain.Xp, gain.Level);
                Add(potion, -1);
                Add(Currencies.Gold, -gain.Gold);
                isDone = false;
                break;
            }
        }
    }

    private void Spend(Mission mission, int turns)
    {
        _stamina += mission.CurrencyCost;
        _seconds += turns * SecondsPerTurn + SecondsAround;
    }

    private void Win(Mission mission, int turns)
    {
        Spend(mission, turns);
        var rules = book.Rules.Missions[mission.MissionId];
        Add(Currencies.Gold, rules.Gold);
        Add(Currencies.Experience, mission.PlayerXpGained);
        foreach (var drop in rules.Drops)
            if (_luck.Next(PointsOfPercent) < drop.Percent) Grant(drop.Reward);
    }

    private void Grant(Reward reward)
    {
        if (reward.Type == LootItemType.Currency) Add(reward.Id, reward.Amount);
        else if (reward.Type == LootItemType.Hero)
        {
            var hero = new Profile.Hero($"{reward.Id}_{Player.Heroes!.Count}", reward.Id, 0, 0, DateTimeUTC.Epoc, 0);
            hero.Setup(Data, Player);
            Player.Heroes[hero.HeroId] = hero;
        }
    }

    private long Amount(string currency) => Player.Currencies?.GetValueOrDefault(currency)?.Amount ?? 0;

    private void Add(string currency, long amount)
    {
        var balances = Player.Currencies ??= [];
        if (!balances.TryGetValue(currency, out var balance)) balances[currency] = balance = new(currency, 0, 0, int.MaxValue);
        balance.Amount += amount;
    }
}
