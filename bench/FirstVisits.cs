using System.Globalization;
using Vantorial.Engine;

namespace Vantorial.Bench;

/// <summary>
/// Opens each screen, modal and popup for the first time in a new process, and looks for the longest frame. Goal: none over 25 ms. Each run has an
/// empty cache of pictures, like a new player. Of several runs, the median counts.
/// </summary>
internal static class FirstVisits
{
    /// <summary>The argument of the processes that visit everything once.</summary>
    public const string Once = "visits-once";

    private const double Goal = 25;
    private const int Runs = 3;

    /// <param name="others">The benchmarks of other versions of the game, which run by turns with this one.</param>
    public static void Run(string[] others)
    {
        string[] programs = [Environment.GetCommandLineArgs()[0], .. others];
        var frames = programs.Select(static _ => new SortedDictionary<string, List<double>>(StringComparer.Ordinal)).ToList();
        for (var run = 0; run < Runs; run++)
            foreach (var (program, found) in programs.Zip(frames))
                foreach (var (name, longest) in BenchProcess.Run(program, Once))
                {
                    if (!found.TryGetValue(name, out var all)) found[name] = all = [];
                    all.Add(longest);
                }
        foreach (var name in frames[0].Keys.OrderByDescending(name => Median(frames[0][name])))
        {
            var medians = frames.Select(found => found.TryGetValue(name, out var all) ? $"{Median(all),7:0.0} ms" : "      -");
            Console.WriteLine($"{name,-45} {string.Join("  ", medians)}");
        }
        foreach (var (program, found) in programs.Zip(frames))
            Console.WriteLine($"{found.Values.Count(static all => Median(all) > Goal)} of {found.Count} visits with a frame over {Goal} ms: {program}");
    }

    /// <summary>Visits everything and prints the longest frames in milliseconds. Also describes all frames over the goal.</summary>
    /// <param name="names">Parts of the controllers' names. Empty for all.</param>
    public static void Visit(string[] names)
    {
        using var game = new OffscreenGame();
        foreach (var type in OffscreenGame.Controllers)
        {
            if (names.Length > 0 && !names.Any(name => type.Name.Contains(name, StringComparison.Ordinal))) continue;
            try
            {
                var frames = game.Visit(type);
                Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{type.Name}={frames.Max(static frame => frame.Total):0.0}"));
                foreach (var frame in frames.Where(static frame => frame.Total > Goal)) Console.Error.WriteLine($"  {frame}");
            }
            catch (Exception error) when (error is InvalidOperationException or TimeoutException)
            {
                Console.Error.WriteLine($"{type.Name}: {error.Message}");
                game.Restart();
            }
        }
    }

    private static double Median(List<double> values) => values.Order().ElementAt(values.Count / 2);
}
