namespace QV;

/// <summary>How a map gets to a mission.</summary>
public enum FocusPosition { Nothing, ScrollToCurrent, GoToCurrent }
