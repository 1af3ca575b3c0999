namespace Quorvik.Ostrim;

internal sealed class ParserException(string reason) : Exception($"Parse error: {reason}.");
