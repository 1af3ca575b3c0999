using System.Numerics;

namespace QV;

/// <summary>Where the drag of a move that made a match began and ended, in world units.</summary>
public sealed record BoardMove(Vector3 StartPosWorld, Vector3 FinishPosWorld);
