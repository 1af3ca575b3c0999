namespace Vantorial.Engine;

public enum LogLevel { Info, Warning, Error }
