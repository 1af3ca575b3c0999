using System.Numerics;

namespace Vantorial.Engine;

public enum TouchPhase { Began, Moved, Ended }

/// <summary>A finger on the screen, in pixels.</summary>
public readonly record struct Touch(int FingerId, Vector2 Position, TouchPhase Phase);
