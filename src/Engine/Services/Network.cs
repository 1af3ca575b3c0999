namespace Vantorial.Engine;

/// <summary>Simulates network conditions. Tests replace it to delay or lose responses.</summary>
public class Network
{
    /// <summary>
    /// Returns the additional delay of a response in seconds of real time; infinity if it never arrives. Called just
    /// before the request is sent.
    /// </summary>
    public virtual double DelayOf(WebRequest request) => 0;
}
