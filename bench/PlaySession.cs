using System.Diagnostics;
using QV;
using QV.Protocol.Debug;
using Vantorial.Engine;

namespace Vantorial.Bench;

/// <summary>
/// The memory of the game while somebody plays it at real speed. Prints a line each minute. Goal: no more memory after an hour than after five minutes.
/// </summary>
internal static class PlaySession
{
    /// <param name="minutes">How long to play.</param>
    /// <param name="seed">The same seed makes similar decisions, but the machine's speed changes the game.</param>
    public static void Run(double minutes, int seed)
    {
        var home = Directory.CreateTempSubdirectory("vantorial-play-");
        Environment.SetEnvironmentVariable("XDG_DATA_HOME", home.FullName);
        try
        {
            using var game = new OffscreenGame(Path.Combine(home.FullName, "players.db"));
            var unlocked = ThriftServer.Instance.Send(new UnlockAllMissionsRequest());
            game.Until(() => unlocked.Done, "all missions");
            var player = new RandomPlayer(game, new(seed));
            var (start, reported) = (Stopwatch.GetTimestamp(), -1);
            while (Stopwatch.GetElapsedTime(start).TotalMinutes is var played && played < minutes)
            {
                if (reported < (int)played) Report(reported = (int)played, game, player);
                player.Act();
            }
            Report((int)minutes, game, player);
        }
        finally { home.Delete(recursive: true); }
    }

    private static void Report(int minute, OffscreenGame game, RandomPlayer player)
    {
        var parts = MemoryParts.Read().Select(static part => $"{part.Name} {part.Megabytes:0}");
        var live = GC.GetGCMemoryInfo(GCKind.Any).HeapSizeBytes >> 20;
        game.World.Renderer.Gpu!.GetResourceCacheUsage(out var textures, out var textureBytes);
        var objects = game.World.Scenes.Sum(static scene => Count(scene.Root));
        Console.WriteLine(string.Join(", ",
            $"{minute,3} min: {Environment.WorkingSet >> 20} MB ({string.Join(", ", parts)})", $"managed and used {live} MB",
            $"{textures} textures {textureBytes >> 20} MB", $"{game.World.Scenes.Count} scenes", $"{objects} objects",
            $"{game.World.Service<Assets>().Loaded.Count()} assets", $"{player.Screens} screens", $"{player.Battles} battles", $"{player.Errors} errors",
            $"now on {SceneManager.Instance.CurrentScene}"));

        static int Count(SceneObject root) => 1 + root.Children.Sum(Count);
    }
}
