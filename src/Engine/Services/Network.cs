namespace Vantorial.Engine;

/// <summary>How long answers are on their way. A test puts one in its place that makes them late, or loses them.</summary>
public class Network
{
    /// <summary>
    /// Seconds of the world's real time, beside those that the server takes; infinite for an answer that never comes.
    /// Asked when the request is about to go out.
    /// </summary>
    public virtual double DelayOf(WebRequest request) => 0;
}
