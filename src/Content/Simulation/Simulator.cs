using System.Collections.Concurrent;

namespace QV.Content;

/// <summary>Plays missions on several threads. Each has a copy of the content.</summary>
/// <param name="write">Creates the content.</param>
internal sealed class Simulator(Func<Book> write, SimulatedPlayer simulated, int threads) : IDisposable
{
    private const int FewTimes = 12;
    private const double Unclear = 0.3;

    private readonly ConcurrentBag<MissionTrials> _idle = [];

    public void Dispose()
    {
        foreach (var trials in _idle) trials.Dispose();
    }

    /// <summary>Returns the results in the order of the trials.</summary>
    public TrialResult[] Play(IReadOnlyList<Trial> trials)
    {
        var results = new TrialResult[trials.Count];
        var next = -1;
        Parallel.For(0, Math.Min(threads, trials.Count), new ParallelOptions { MaxDegreeOfParallelism = threads }, _ =>
        {
            if (!_idle.TryTake(out var player)) player = Create();
            for (int at; (at = Interlocked.Increment(ref next)) < trials.Count;) results[at] = player.Play(trials[at]);
            _idle.Add(player);
        });
        return results;
    }

    /// <summary>Plays a mission several times, equally often with each team.</summary>
    public TrialResult[] Play(string missionId, IReadOnlyList<SimulatedTeam> teams, int times, int levelShift = 0) =>
        Play([.. Enumerable.Range(0, times).Select(seed => new Trial(missionId, teams[seed * teams.Count / times], seed + 1, levelShift))]);

    /// <summary>Returns the highest shift of the enemies' level at which these teams still win this often.</summary>
    public int FindLevelShift(string missionId, IReadOnlyList<SimulatedTeam> teams, double goal, int times, int easiest, int hardest)
    {
        while (hardest - easiest > 1)
        {
            var middle = (easiest + hardest) / 2;
            // A few battles are enough far from the goal.
            var rate = Play(missionId, teams, FewTimes, middle).WinRate();
            if (Math.Abs(rate - goal) < Unclear) rate = Play(missionId, teams, times, middle).WinRate();
            if (rate >= goal) easiest = middle;
            else hardest = middle;
        }
        return easiest;
    }

    private MissionTrials Create()
    {
        var book = write();
        book.Data.Setup();
        return new(book, simulated);
    }
}

internal static class TrialResults
{
    public static double WinRate(this IReadOnlyCollection<TrialResult> results) => results.Count(result => result.IsWon) / (double)results.Count;
}
