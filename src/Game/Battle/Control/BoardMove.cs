using System.Numerics;

namespace QV;

/// <summary>The start and end of the drag of a matching move, in world units.</summary>
public sealed record BoardMove(Vector3 StartPosWorld, Vector3 FinishPosWorld);
