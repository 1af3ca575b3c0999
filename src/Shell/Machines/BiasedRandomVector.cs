using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>
/// Picks a random rotation between two limits and applies it to a vector. Values close to recent ones are avoided, so
/// that consecutive sparks spread out.
/// </summary>
public sealed class BiasedRandomVector : MachineAction
{
    /// <summary>Euler angles in degrees.</summary>
    [Set] public Value<Vector3> SectorMin { get; set; } = new Vector3(0, 0, -45);
    [Set] public Value<Vector3> SectorMax { get; set; } = new Vector3(0, 0, 45);

    [Set] public Value<Vector3> InVector { get; set; } = Vector3.UnitY;

    /// <summary>The variable that receives the result.</summary>
    [Set] public required string StoreVector { get; set; }

    protected override bool Enter()
    {
        var t = Machine.World.Service<SpreadRandom>().Next(Machine.World.Random, decayNext: 0.5, halfwidth: 32);
        var (from, to) = (Turns.FromEuler(SectorMin.Of(Machine)), Turns.FromEuler(SectorMax.Of(Machine)));
        Machine.Set(StoreVector, Vector3.Transform(InVector.Of(Machine), Quaternion.Lerp(from, to, t)));
        return true;
    }
}
