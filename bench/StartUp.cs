using System.Diagnostics;
using Vantorial.Desktop;

namespace Vantorial.Bench;

/// <summary>
/// Starts the game until the main menu appears. Goal: 1.2 s. Other versions can run by turns with this one, so that the load of the machine
/// affects them alike. The processor time hardly depends on the load, but doesn't include waiting.
/// </summary>
internal static class StartUp
{
    /// <summary>The argument of the process that creates a player who has finished the tutorial.</summary>
    public const string PlayOnce = "start-prepare";

    private const int Runs = 7;
    private const string Menu = "MainMenu appeared";

    /// <param name="others">The benchmarks of other versions. The game is beside them.</param>
    public static void Run(string[] others)
    {
        string[] programs = [Environment.GetCommandLineArgs()[0], .. others];
        var homes = programs.Select(static _ => Directory.CreateTempSubdirectory("vantorial-start-")).ToList();
        var starts = programs.Select(static _ => new List<(double Seconds, double Processor)>()).ToList();
        foreach (var (program, home) in programs.Zip(homes)) CreatePlayer(program, home.FullName);
        // The first start fills the caches.
        for (var run = -1; run < Runs; run++)
            for (var i = 0; i < programs.Length; i++)
            {
                var start = Measure(GameBeside(programs[i]), homes[i].FullName);
                if (run >= 0) starts[i].Add(start);
            }
        foreach (var home in homes) home.Delete(recursive: true);
        foreach (var (program, all) in programs.Zip(starts))
        {
            var (seconds, processor) = (Median(all, static start => start.Seconds), Median(all, static start => start.Processor));
            Console.WriteLine($"{seconds:0.00} s, {processor:0.00} s of processor time: {program}");
        }
    }

    /// <summary>
    /// Records the methods that the start has to compile, so that Release builds contain them. Repeat it after larger changes: missing methods
    /// are compiled during the start, and those that no longer exist are ignored.
    /// </summary>
    public static void Record(string file)
    {
        var (program, home) = (Environment.GetCommandLineArgs()[0], Directory.CreateTempSubdirectory("vantorial-start-"));
        CreatePlayer(program, home.FullName);
        Measure(GameBeside(program), home.FullName);
        Environment.SetEnvironmentVariable("DOTNET_STARTUP_HOOKS", Path.GetFullPath(program));
        // Otherwise, methods of the previous record would be missing.
        Environment.SetEnvironmentVariable("DOTNET_ReadyToRunExcludeList", Path.GetFileNameWithoutExtension(GameBeside(program)));
        Environment.SetEnvironmentVariable(MethodRecorder.File, Path.GetFullPath(file));
        using var game = Start(GameBeside(program), home.FullName);
        ReadUntil(game, Menu);
        // Unlike Process.Kill, it lets the game end by itself.
        using (var end = Process.Start("kill", $"{game.Id}")) end.WaitForExit();
        game.StandardOutput.ReadToEnd();
        game.WaitForExit();
        home.Delete(recursive: true);
    }

    /// <summary>Creates the player. The game finds the data in its folder.</summary>
    public static void Prepare()
    {
        using var game = new OffscreenGame(Path.Combine(DesktopDevice.Folder, "players.db"));
    }

    private static void CreatePlayer(string program, string home)
    {
        using var process = Start(program, home, PlayOnce);
        // A process whose output nobody reads stops when the pipe is full.
        var output = process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        // Without the player, the game would never reach the main menu.
        if (process.ExitCode != 0) throw new InvalidOperationException($"{program} ended with code {process.ExitCode}: {output}");
    }

    private static (double Seconds, double Processor) Measure(string program, string home)
    {
        var begin = Stopwatch.GetTimestamp();
        using var game = Start(program, home);
        ReadUntil(game, Menu);
        var result = (Stopwatch.GetElapsedTime(begin).TotalSeconds, game.TotalProcessorTime.TotalSeconds);
        game.Kill();
        game.WaitForExit();
        return result;
    }

    /// <summary>Runs the program in a window that needs no display.</summary>
    private static Process Start(string program, string home, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [program, .. arguments]) { RedirectStandardOutput = true };
        (start.Environment["XDG_DATA_HOME"], start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = (home, "offscreen", "dummy");
        return Process.Start(start)!;
    }

    private static string GameBeside(string benchmarks) => Path.Combine(Path.GetDirectoryName(Path.GetFullPath(benchmarks))!, "Vantorial.dll");

    private static string ReadUntil(Process game, string text)
    {
        while (game.StandardOutput.ReadLine() is { } line)
            if (line.Contains(text, StringComparison.Ordinal)) return line;
        throw new InvalidOperationException($"the game has ended without \"{text}\"");
    }

    private static double Median<T>(List<T> all, Func<T, double> figure) => all.Select(figure).Order().ElementAt(all.Count / 2);
}
