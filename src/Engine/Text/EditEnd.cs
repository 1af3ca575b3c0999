namespace Vantorial.Engine;

/// <summary>Why a player is done with a text.</summary>
public enum EditEnd { Enter, Escape, FocusLost }
