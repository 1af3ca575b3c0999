using System.Numerics;

namespace QV;

/// <summary>Whatever flies from one place to another: attacks tell it where.</summary>
public interface IPointToPoint
{
    void SetStartEnd(Vector3 start, Vector3 end);
}
