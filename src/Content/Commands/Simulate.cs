using System.Globalization;
using Vantorial.Engine;

namespace QV.Content.Commands;

/// <summary>Simulates missions, to balance missions and heroes.</summary>
public sealed class Simulate : ICommand
{
    private const int Times = 200, Level = 10;

    public string Name => "simulate";
    public string Help => "plays the whole campaign (--fit finds the right level for each mission); or one mission many times: simulate MISSION [--team ID,ID,…] [--level N] [--eye 0…1] [--matches N] [--times N]";

    public int Run(string[] arguments)
    {
        var options = arguments.Index().Where(item => item.Item.StartsWith("--", StringComparison.Ordinal) && item.Index + 1 < arguments.Length)
            .ToDictionary(item => item.Item[2..], item => arguments[item.Index + 1]);
        var simulated = new SimulatedPlayer(
            double.Parse(options.GetValueOrDefault("eye", $"{SimulatedPlayer.Average.BestMoveChance}"), CultureInfo.InvariantCulture), int.Parse(options.GetValueOrDefault("matches", $"{SimulatedPlayer.Average.MatchesPerTurn}")));
        var book = Book.Write();
        book.Data.Setup();
        if (arguments is not [var mission, ..] || mission.StartsWith("--", StringComparison.Ordinal))
        {
            foreach (var line in new Journey(book, simulated, arguments.Contains("--fit")).Play()) Console.WriteLine(line);
            return 0;
        }
        if (!book.Rules.Missions.ContainsKey(mission))
        {
            Console.Error.WriteLine($"there is no mission {mission}{Guess.For(mission, book.Rules.Missions.Keys)}");
            return 1;
        }
        Play(book, mission, simulated, options);
        return 0;
    }

    private static void Play(Book book, string mission, SimulatedPlayer simulated, Dictionary<string, string> options)
    {
        var level = int.Parse(options.GetValueOrDefault("level", $"{Level}"));
        var player = book.Rules.NewPlayer;
        if (options.TryGetValue("team", out var team)) Players.WithTeam(player, level, team.Split(','));
        foreach (var hero in player.Heroes!.Values) hero.Level = level - 1;
        using var trials = new MissionTrials(book, player, simulated);
        var results = Enumerable.Range(1, int.Parse(options.GetValueOrDefault("times", $"{Times}"))).Select(seed => trials.Play(mission, seed)).ToList();

        Console.WriteLine($"{mission}: {results.Count(result => result.IsWon) / (double)results.Count:0%} won, {results.Average(result => result.Turns):0.0} turns");
        var damage = results.SelectMany(result => result.Damage).GroupBy(hero => hero.Key).Select(hero => (Id: hero.Key, Sum: hero.Sum(part => part.Value))).OrderByDescending(hero => hero.Sum).ToList();
        foreach (var (id, sum) in damage) Console.WriteLine($"  {id,-24} {sum / damage.Sum(hero => hero.Sum),4:0%} of the damage");
        foreach (var lost in results.Where(result => !result.IsWon).GroupBy(result => result.Enemy).OrderByDescending(group => group.Count())) Console.WriteLine($"  lost to {lost.Key}: {lost.Count()}");
    }
}
