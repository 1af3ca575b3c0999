using System.Globalization;
using Vantorial.Engine;

namespace QV.Content.Commands;

/// <summary>Simulates battles, to balance missions, heroes and gear.</summary>
public sealed class Simulate : ICommand
{
    private const int Times = 200, Level = 10, Threads = 3;

    public string Name => "simulate";

    public string Help => "plays the whole campaign (--fit finds the right strength for missions that are too easy or too hard), "
        + "or plays it as several kinds of players (simulate players [KIND]); compares all heroes (simulate heroes [--stars N]) or gear (simulate gear); "
        + "or plays one mission many times: simulate MISSION [--team ID,ID,…] [--level N]. Options: [--eye 0…1] [--matches N] [--times N] [--threads N]";

    public int Run(string[] arguments)
    {
        var options = arguments.Index().Where(item => item.Item.StartsWith("--", StringComparison.Ordinal) && item.Index + 1 < arguments.Length)
            .ToDictionary(item => item.Item[2..], item => arguments[item.Index + 1]);
        var simulated = new SimulatedPlayer(
            double.Parse(options.GetValueOrDefault("eye", $"{SimulatedPlayer.Average.BestMoveChance}"), CultureInfo.InvariantCulture),
            Number("matches", SimulatedPlayer.Average.MatchesPerTurn));
        var (times, threads) = (Number("times", Times), Number("threads", Threads));
        switch (arguments)
        {
            case ["heroes" or "gear", ..]:
                using (var comparison = new Comparison(simulated, threads, Number("times", Times / 4)))
                    Print(arguments[0] == "heroes" ? comparison.Heroes(Number("stars", 0)) : comparison.Gear());
                return 0;
            case ["players", var kind, ..] when Array.Find(Habits.All, habits => habits.Name == kind) is { } habits:
                using (var simulator = new Simulator(Book.Write, habits.Skill, threads))
                    Print(JourneyReport.Missions(new Journey(simulator, habits, times).Play()));
                return 0;
            case ["players", ..]:
                foreach (var player in Habits.All)
                    using (var simulator = new Simulator(Book.Write, player.Skill, threads))
                        Print(JourneyReport.Regions(player, new Journey(simulator, player, times).Play()));
                return 0;
            case [var mission, ..] when !mission.StartsWith("--", StringComparison.Ordinal):
                var book = Book.Write();
                if (!book.Rules.Missions.ContainsKey(mission))
                {
                    Console.Error.WriteLine($"there is no mission {mission}{Guess.For(mission, book.Rules.Missions.Keys)}");
                    return 1;
                }
                var heroes = options.TryGetValue("team", out var team) ? team.Split(',') : book.Rules.NewPlayer.Heroes!.Keys.AsEnumerable();
                using (var simulator = new Simulator(Book.Write, simulated, threads))
                    Print(Describe(mission, simulator.Play(mission, [new([.. heroes.Select(id => new SimulatedHero(id, Number("level", Level)))])], times)));
                return 0;
            default:
                using (var simulator = new Simulator(Book.Write, simulated, threads))
                    Print(arguments.Contains("--fit")
                        ? new MissionFit(simulator, times).Play()
                        : JourneyReport.Missions(new Journey(simulator, new("", simulated), times).Play()));
                return 0;
        }

        int Number(string option, int standard) => options.TryGetValue(option, out var text) ? int.Parse(text, CultureInfo.InvariantCulture) : standard;
    }

    private static void Print(IEnumerable<string> lines)
    {
        foreach (var line in lines) Console.WriteLine(line);
    }

    private static IEnumerable<string> Describe(string mission, TrialResult[] results)
    {
        yield return $"{mission}: {results.WinRate():0%} won, {results.Average(result => result.Turns):0.0} turns";
        var damage = results.SelectMany(result => result.Damage).GroupBy(hero => hero.Key)
            .Select(hero => (Id: hero.Key, Sum: hero.Sum(part => part.Value))).OrderByDescending(hero => hero.Sum).ToList();
        foreach (var (id, sum) in damage) yield return $"  {id,-24} {sum / damage.Sum(hero => hero.Sum),4:0%} of the damage";
        foreach (var lost in results.Where(result => !result.IsWon).GroupBy(result => result.Enemy).OrderByDescending(group => group.Count()))
            yield return $"  lost to {lost.Key}: {lost.Count()}";
    }
}
