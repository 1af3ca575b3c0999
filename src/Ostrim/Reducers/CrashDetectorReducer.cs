namespace Quorvik.Ostrim;

/// <summary>
/// Keeps a marker file while the game runs. If it is still there at the next start, the game has crashed. The time of the file is the last time at which
/// the game was certainly running.
/// </summary>
internal sealed class CrashDetectorReducer(string folder, OstrimLog log) : IReducer
{
    private readonly string _marker = Path.Combine(folder, "crash_detector_file");

    public IEnumerable<ICommand> Reduce(State state, IAction action)
    {
        try
        {
            switch (action)
            {
                case InitializeAction:
                    var crash = File.Exists(_marker) ? new DateTimeOffset(File.GetLastWriteTimeUtc(_marker)).ToUnixTimeMilliseconds() : (long?)null;
                    Mark(state);
                    if (crash is not { } time) break;
                    log.Info("LastRunCrashed: at: {0}", time);
                    state.LastRunCrashed = true;
                    return [new DelayCommand(0, new SubmitCustomEventAction(new ErrorCrash(time)))];
                case AppPausedAction { IsPaused: true }: File.Delete(_marker); break;
                case AppPausedAction: Mark(state); break;
                case HeartbeatResponseAction when File.Exists(_marker): Mark(state); break;
            }
        }
        catch (Exception error) when (error is IOException or UnauthorizedAccessException)
        {
            log.Warn("The crash marker can't be changed: {0}", error.Message);
        }
        return [];
    }

    private void Mark(State state)
    {
        File.WriteAllBytes(_marker, []);
        File.SetLastWriteTimeUtc(_marker, DateTimeOffset.FromUnixTimeMilliseconds(state.CurrentServerTime).UtcDateTime);
    }
}
