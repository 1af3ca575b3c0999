namespace Quorvik.Ostrim;

/// <summary>The offset from the device's clock to the server's: the mean of the last measurements.</summary>
internal sealed class ServerTimeKeeper
{
    private const int MaxSamples = 4;

    private readonly Queue<long> _samples = new();

    /// <summary>In milliseconds. Null before the first answer of the service.</summary>
    public long? Offset => _samples.Count == 0 ? null : _samples.Sum() / _samples.Count;

    public void Add(long offset)
    {
        if (_samples.Count == MaxSamples) _samples.Dequeue();
        _samples.Enqueue(offset);
    }
}
