using System.Numerics;
using Vantorial.Engine;

namespace QV;

/// <summary>The team's health.</summary>
public sealed partial class TeamHealthBar : Component
{
    /// <summary>The end of the bar's fill, in the world: hearts fly there.</summary>
    public Vector3 HealthBarFront => Transform.Position;
}
