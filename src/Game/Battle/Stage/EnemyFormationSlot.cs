using System.Numerics;

namespace QV;

/// <summary>A slot of an enemy formation.</summary>
/// <param name="PositionAngle">
/// X (to the right) and Z (away from the viewer) are the ground position in steps of the formation times 30, Y is 0, and
/// W is the turn about the vertical axis in degrees.
/// </param>
public readonly record struct EnemyFormationSlot(Vector4 PositionAngle);
