namespace Vantorial.Engine;

/// <summary>Whether something lies before the viewer.</summary>
internal enum Sight { None, Whole, Cut }
