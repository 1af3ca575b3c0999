namespace Quorvik.Ostrim;

public enum LogLevel { Trace, Debug, Info, Warn, Error, Fatal }
