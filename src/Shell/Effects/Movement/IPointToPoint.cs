using System.Numerics;

namespace QV;

/// <summary>An effect that moves between two positions, which the attack sets.</summary>
public interface IPointToPoint
{
    void SetStartEnd(Vector3 start, Vector3 end);
}
