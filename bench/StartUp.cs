using System.Diagnostics;
using BenchmarkDotNet.Attributes;
using QV.Config;
using QV.Profile;
using QV.Server;

namespace Vantorial.Bench;

/// <summary>The time from the command line to the first screenshot, and to a usable main menu. Goals: under one and under two seconds.</summary>
public class StartUp
{
    private static readonly string Program = Path.Combine(AppContext.BaseDirectory, "Vantorial.dll");

    private readonly string _picture = Path.Combine(Path.GetTempPath(), "vantorial-first-picture.png");
    private readonly string _home = Directory.CreateTempSubdirectory("vantorial-start-").FullName;

    /// <summary>Runs the game for the first time, accepts the terms and finishes the tutorial.</summary>
    [GlobalSetup(Target = nameof(MainMenu))]
    public void PlayOnce()
    {
        const string name = "GamerId: ";
        var line = PlayUntil(name);
        var id = line[(line.IndexOf(name, StringComparison.Ordinal) + name.Length)..].Split(',')[0];
        using var server = GameServer.Start(new() { Players = Path.Combine(_home, "Vantorial", "players.db") });
        server.Change(state =>
        {
            var player = state.Find(id)!;
            player.Grant(new Reward("xp", LootItemType.Currency, 1));
            (player.Stats.TermsOfServiceVersion, player.Stats.PrivacyPolicyVersion, player.Profile.TutorialStates) = (1, 1, []);
        });
    }

    [Benchmark]
    public void FirstPicture()
    {
        using var game = Process.Start("dotnet", [Program, "--frames", "1", "--picture", _picture]);
        game.WaitForExit();
        if (game.ExitCode != 0) throw new InvalidOperationException("the program shows nothing");
    }

    [Benchmark]
    public string MainMenu() => PlayUntil("MainMenu appeared");

    [GlobalCleanup]
    public void Clean()
    {
        File.Delete(_picture);
        Directory.Delete(_home, recursive: true);
    }

    /// <summary>Runs the game in an invisible window until it logs the given text.</summary>
    private string PlayUntil(string text)
    {
        var start = new ProcessStartInfo("dotnet", [Program]) { RedirectStandardOutput = true };
        (start.Environment["XDG_DATA_HOME"], start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = (_home, "dummy", "dummy");
        using var game = Process.Start(start)!;
        string? line;
        do line = game.StandardOutput.ReadLine();
        while (line?.Contains(text, StringComparison.Ordinal) == false);
        game.Kill();
        game.WaitForExit();
        return line ?? throw new InvalidOperationException($"the game has ended without \"{text}\"");
    }
}
