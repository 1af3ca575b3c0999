using System.Globalization;
using QV;

namespace Vantorial.Bench;

/// <summary>
/// The memory in the main menu, after each round through all places of the game, and what it consists of then. Goals: under 700 MB with software
/// rendering, no growth from the second round on, and under 400 MB without textures, the driver and its code, which a graphics processor doesn't
/// need there.
/// </summary>
internal static class MemoryUse
{
    /// <summary>The argument of the processes that are measured.</summary>
    public const string Once = "memory-once";

    private const int Rounds = 4, RestFrames = 400;

    /// <param name="others">The benchmarks of other versions of the game.</param>
    public static void Run(string[] others)
    {
        foreach (var program in (string[])[Environment.GetCommandLineArgs()[0], .. others])
            Console.WriteLine($"{string.Join(", ", BenchProcess.Run(program, Once).Select(static figure => $"{figure.Key} {figure.Value:0} MB"))}: {program}");
    }

    /// <summary>Visits everything several times, and prints the resident memory in megabytes.</summary>
    public static void Visit()
    {
        using var game = new OffscreenGame();
        Report("menu");
        for (var round = 1; round <= Rounds; round++)
        {
            foreach (var place in NavigationUtil.Names.Order(StringComparer.Ordinal))
            {
                if (NavigationUtil.ModelForSceneLocation(place) is not { IsModal: false } model) continue;
                SceneManager.Instance.PushScene(model);
                game.Settle();
            }
            Report($"round{round}");
        }
        if (OperatingSystem.IsLinux())
        {
            foreach (var (part, megabytes) in MemoryParts.Read()) Print(part, megabytes);
            game.World.Renderer.Gpu!.GetResourceCacheUsage(out _, out var textures);
            Print("textures", textures >> 20);
        }

        void Report(string name)
        {
            game.GoHome();
            // Mapped pictures return their memory after some seconds.
            for (var frame = 0; frame < RestFrames; frame++) game.Frame();
            Print(name, Environment.WorkingSet >> 20);
        }

        static void Print(string name, double megabytes) => Console.WriteLine(string.Create(CultureInfo.InvariantCulture, $"{name}={megabytes}"));
    }
}
