namespace Vantorial.Engine;

/// <summary>The decoded samples of a clip, which may still be incomplete.</summary>
internal sealed class SampleStore(short[] samples)
{
    private volatile int _ready;

    public short[] Samples { get; } = samples;

    /// <summary>The number of samples decoded so far.</summary>
    public int Ready
    {
        get => _ready;
        set => _ready = value;
    }
}
