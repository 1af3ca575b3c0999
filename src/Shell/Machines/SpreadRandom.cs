namespace QV;

/// <summary>
/// Returns random numbers from 0 to 1 that avoid recent values. All state machines of a world share one instance.
/// </summary>
public sealed class SpreadRandom
{
    private const int BucketCount = 256;

    /// <summary>How strongly the neighbourhood of the last value is avoided.</summary>
    private const double Repulsion = 1024;

    private readonly double[] _bias = new double[BucketCount];

    /// <param name="decayNext">The factor by which older biases decay.</param>
    /// <param name="halfwidth">The number of neighbouring buckets on each side that are avoided too.</param>
    public float Next(Random random, double decayNext, int halfwidth)
    {
        int bucket;
        // The threshold is relaxed with each attempt, so that one of them succeeds.
        var threshold = 0.5;
        do
        {
            bucket = random.Next(BucketCount);
            threshold *= 2;
        }
        while (_bias[bucket] > threshold);

        for (var i = 0; i < BucketCount; i++)
        {
            _bias[i] *= decayNext;
            if (_bias[i] < 1) _bias[i] = 0;
        }
        for (var i = Math.Max(-halfwidth, -bucket); i <= halfwidth && bucket + i < BucketCount; i++)
            _bias[bucket + i] += Bias(i, halfwidth / 3d) * Repulsion;
        return (bucket + random.NextSingle()) / BucketCount;
    }

    private static double Bias(double x, double deviation) => Math.Exp(-0.5 * (x / deviation) * (x / deviation));
}
