namespace Vantorial.Engine;

public enum TouchPhase { Began, Moved, Ended }
