using System.Diagnostics;
using System.Globalization;

namespace Vantorial.Bench;

/// <summary>Runs a measurement in a process of its own, with its own data folder, so that nothing is warm.</summary>
internal static class BenchProcess
{
    /// <param name="program">The library with the benchmarks.</param>
    /// <returns>The lines of the form "name=number" that the process has printed.</returns>
    public static Dictionary<string, double> Run(string program, params string[] arguments)
    {
        var home = Directory.CreateTempSubdirectory("vantorial-bench-");
        try
        {
            var start = new ProcessStartInfo("dotnet", [program, .. arguments]) { RedirectStandardOutput = true };
            start.Environment["XDG_DATA_HOME"] = home.FullName;
            using var process = Process.Start(start)!;
            var output = process.StandardOutput.ReadToEnd();
            process.WaitForExit();
            if (process.ExitCode != 0) throw new InvalidOperationException($"{program} ended with code {process.ExitCode}: {output}");
            var figures = new Dictionary<string, double>();
            foreach (var parts in output.Split('\n').Select(static line => line.Split('=')))
                if (parts.Length == 2 && double.TryParse(parts[1], CultureInfo.InvariantCulture, out var figure)) figures[parts[0]] = figure;
            return figures;
        }
        finally { home.Delete(recursive: true); }
    }
}
