using System.Numerics;

namespace Vantorial.Engine;

/// <summary>A finger on the screen, in pixels.</summary>
public readonly record struct Touch(int FingerId, Vector2 Position, TouchPhase Phase);
