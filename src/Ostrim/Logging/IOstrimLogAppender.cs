namespace Quorvik.Ostrim;

/// <summary>Receives the lines of the SDK's log, on any thread.</summary>
public interface IOstrimLogAppender
{
    void Append(OstrimLogEvent entry);
}
