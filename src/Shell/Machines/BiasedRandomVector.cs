using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Turns a vector by chance, between two turns. What was drawn a moment ago, and what lies near it, is avoided: sparks that
/// fly one after another fan out instead of clustering.
/// </summary>
public sealed class BiasedRandomVector : MachineAction
{
    /// <summary>Euler angles in degrees.</summary>
    [Set] public Value<Vector3> SectorMin { get; set; } = new Vector3(0, 0, -45);
    [Set] public Value<Vector3> SectorMax { get; set; } = new Vector3(0, 0, 45);

    [Set] public Value<Vector3> InVector { get; set; } = Vector3.UnitY;

    /// <summary>The variable that gets it.</summary>
    [Set] public required string StoreVector { get; set; }

    protected override bool Enter()
    {
        var t = Machine.World.Service<SpreadChance>().Next(Machine.World.Random, decayNext: 0.5, halfwidth: 32);
        var (from, to) = (Turns.FromEuler(SectorMin.Of(Machine)), Turns.FromEuler(SectorMax.Of(Machine)));
        Machine.Set(StoreVector, Vector3.Transform(InVector.Of(Machine), Quaternion.Lerp(from, to, t)));
        return true;
    }
}

/// <summary>Numbers from 0 to 1 that keep away from each other. All machines of a world draw from the same one.</summary>
public sealed class SpreadChance
{
    private const int BucketCount = 256;

    /// <summary>How strongly the middle of what was drawn last is avoided.</summary>
    private const double Repulsion = 1024;

    private readonly double[] _bias = new double[BucketCount];

    /// <param name="decayNext">What is left of each older bias.</param>
    /// <param name="halfwidth">So many buckets on both sides are avoided too.</param>
    public float Next(Random random, double decayNext, int halfwidth)
    {
        int bucket;
        // Each try is less choosy than the last, so that one of them succeeds.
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
