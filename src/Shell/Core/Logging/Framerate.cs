namespace QV;

/// <summary>Measures the frame rate and its variance.</summary>
public sealed class Framerate : Singleton<Framerate>, Vantorial.Engine.ILateUpdate
{
    private readonly float[] _samples = new float[60];
    private int _index;
    private double _last;
    private float? _average, _stdDev;

    /// <summary>
    /// The average of the samples since the ring buffer was last full; 0 before the first frame has ended.
    /// </summary>
    public float Average => _average ??= Samples.IsEmpty ? 0 : Sum(static (sample, _) => sample, 0) / Samples.Length;

    public float StdDev =>
        _stdDev ??= Samples.IsEmpty ? 0 : MathF.Sqrt(Sum(static (sample, average) => (average - sample) * (average - sample), Average) / Samples.Length);

    /// <summary>Whether the ring buffer is full, so that the results don't depend on a few frames.</summary>
    public bool HasAllSamples => _index == _samples.Length;

    private ReadOnlySpan<float> Samples => _samples.AsSpan(0, _index);

    public void LateUpdate()
    {
        if (_index == _samples.Length) _index = 0;
        var now = World.Clock.RealTime;
        _samples[_index++] = (float)(1 / Math.Max(now - _last, 1e-6));
        _last = now;
        _average = _stdDev = null;
    }

    protected override void OnCreated() => _last = World.Clock.RealTime;

    private float Sum(Func<float, float, float> part, float average)
    {
        var sum = 0f;
        foreach (var sample in Samples) sum += part(sample, average);
        return sum;
    }
}
