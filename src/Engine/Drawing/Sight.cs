namespace Vantorial.Engine;

/// <summary>Whether an object is in front of the camera: not at all, completely, or partly.</summary>
internal enum Sight { None, Whole, Cut }
