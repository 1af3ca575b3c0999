namespace QV;

/// <summary>How a map moves to a mission.</summary>
public enum FocusPosition { Nothing, ScrollToCurrent, GoToCurrent }
