namespace Quorvik.Ostrim;

/// <summary>Has lines of the log. Those of a game's own appender are exported too if it implements this.</summary>
public interface IOstrimLogExporter
{
    /// <summary>Returns the lines, oldest first, and keeps them.</summary>
    string[] ExportLogs();
}
