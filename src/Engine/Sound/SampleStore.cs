namespace Vantorial.Engine;

/// <summary>The samples of a clip, some of which may still be on their way.</summary>
internal sealed class SampleStore(short[] samples)
{
    private volatile int _ready;

    public short[] Samples { get; } = samples;

    /// <summary>So many are there.</summary>
    public int Ready
    {
        get => _ready;
        set => _ready = value;
    }
}
