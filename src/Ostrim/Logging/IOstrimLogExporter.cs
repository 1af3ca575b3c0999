namespace Quorvik.Ostrim;

/// <summary>Keeps lines of the log for <see cref="IOstrimSdk.ExportLogs"/>. A game's own <see cref="IOstrimLogAppender"/> can implement it.</summary>
public interface IOstrimLogExporter
{
    /// <summary>Returns the lines, oldest first, and keeps them.</summary>
    string[] ExportLogs();
}
