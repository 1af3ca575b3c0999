using System.Diagnostics;
using BenchmarkDotNet.Attributes;

namespace Vantorial.Bench;

/// <summary>From the command to the first picture: under one second, or looking at one's work becomes a chore.</summary>
public class StartUp
{
    private readonly string _picture = Path.Combine(Path.GetTempPath(), "vantorial-first-picture.png");

    [Benchmark]
    public void FirstPicture()
    {
        var program = Path.Combine(AppContext.BaseDirectory, "Vantorial.dll");
        using var game = Process.Start("dotnet", [program, "--frames", "1", "--picture", _picture]);
        game.WaitForExit();
        if (game.ExitCode != 0) throw new InvalidOperationException("the program shows nothing");
    }

    [GlobalCleanup]
    public void Clean() => File.Delete(_picture);
}
