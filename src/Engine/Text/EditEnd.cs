namespace Vantorial.Engine;

/// <summary>Why the player stopped editing a text.</summary>
public enum EditEnd { Enter, Escape, FocusLost }
